/** In characters, as text fields count them. */
export const SHORTEST = 6;

const COMMON = /^(password|qwerty|letmein|welcome|brivano|abc123|111111|123456)/i;

export function scorePassword(password: string) {
  const longEnough = password.length >= SHORTEST;
  const mixed = /[a-z]/i.test(password) && /\d/.test(password);
  const notCommon = password !== '' && !COMMON.test(password.trim());
  const score = [longEnough, mixed, notCommon].filter(Boolean).length;
  const rating = score === 3 ? 'Strong' : score === 2 ? 'Fair' : 'Weak';
  return { longEnough, mixed, notCommon, score, label: password === '' ? '' : rating } as const;
}
