/**
 * Returns a Kenyan mobile number as "254" and nine digits, however the member typed it ("0712 345
 * 678", "712345678", "+254712345678"). Returns `undefined` for anything else.
 */
export function kenyanPhone(phone: string): string | undefined {
  const digits = phone.replace(/[\s().-]/g, '').replace(/^(\+|00)/, '');
  const match = /^(?:254)?0?([17]\d{8})$/.exec(digits);
  return match ? `254${match[1]}` : undefined;
}

/**
 * Returns the nine digits after "+254", however the number was typed. Returns `undefined` if there
 * are more or fewer, as the last nine of a longer number could be somebody else's.
 */
export function nineDigits(phone: string): string | undefined {
  return /^(?:(?:00)?254)?0?(\d{9})$/.exec(phone.replace(/\D/g, ''))?.[1];
}

/**
 * Returns a Kenyan number as members write it, "0712 345 678". Returns any other text unchanged.
 */
export function localPhone(phone: string): string {
  const [, ...groups] = /^(?:254|0)?(\d{3})(\d{3})(\d{3})$/.exec(phone.replace(/\D/g, '')) ?? [];
  return groups.length > 0 ? `0${groups.join(' ')}` : phone;
}

/** Returns a Kenyan number with hidden digits, which its owner still recognises: "0712 *** 678". */
export const maskedPhone = (phone: string): string =>
  phone && `0${phone.slice(3, 6)} *** ${phone.slice(-3)}`;

/** Returns the phone number in a pasted text, such as "My number is 0712 345 678". */
export function numberIn(pastedText: string): string {
  if (!/[^\d\s+().-]/.test(pastedText)) return pastedText;
  const numbers = pastedText.match(/\+?\(?\d[\d\s().-]*/g) ?? [];
  const digitCount = (text: string) => text.replace(/\D/g, '').length;
  return numbers
    .reduce((best, one) => (digitCount(one) > digitCount(best) ? one : best), '')
    .trim();
}
