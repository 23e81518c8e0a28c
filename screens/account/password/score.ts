/** In characters, as text fields count them. */
export const MIN_LENGTH = 6;

/**
 * Anchored at the start only, so anything that merely begins with a listed word counts as common
 * too: "Password99x" is long enough and mixed, but scores 2 and is rated "Fair".
 */
const COMMON = /^(password|qwerty|letmein|welcome|brivano|abc123|111111|123456)/i;

export function scorePassword(password: string) {
  const isLongEnough = password.length >= MIN_LENGTH;
  const isMixed = /[a-z]/i.test(password) && /\d/.test(password);
  const isUncommon = password !== '' && !COMMON.test(password.trim());
  const score = [isLongEnough, isMixed, isUncommon].filter(Boolean).length;
  const rating = score === 3 ? 'Strong' : score === 2 ? 'Fair' : 'Weak';
  return {
    isLongEnough,
    isMixed,
    isUncommon,
    score,
    label: password === '' ? '' : rating,
  } as const;
}
