/**
 * A Kenyan mobile number as "254" and nine digits, from any of the ways in which members type it
 * ("0712 345 678", "712345678", "+254712345678"); none when it is no such number.
 */
export function kenyanPhone(typed: string): string | undefined {
  const digits = typed.replace(/[\s().-]/g, '').replace(/^(\+|00)/, '');
  const found = /^(?:254)?0?([17]\d{8})$/.exec(digits);
  return found ? `254${found[1]}` : undefined;
}

/**
 * The nine digits after "+254", however the number was typed. With one too many the last nine would
 * be somebody else's number.
 */
export function nineDigits(phone: string): string | undefined {
  return /^(?:(?:00)?254)?0?(\d{9})$/.exec(phone.replace(/\D/g, ''))?.[1];
}

/** A Kenyan number as members write it, "0712 345 678"; any other text stays as it is. */
export function localPhone(phone: string): string {
  const [, ...groups] = /^(?:254|0)?(\d{3})(\d{3})(\d{3})$/.exec(phone.replace(/\D/g, '')) ?? [];
  return groups.length > 0 ? `0${groups.join(' ')}` : phone;
}

/** Enough of a Kenyan number to know it by: "0712 *** 678". */
export const maskedPhone = (phone: string): string =>
  phone && `0${phone.slice(3, 6)} *** ${phone.slice(-3)}`;

/** The number in a text that was pasted with words around it: "My number is 0712 345 678". */
export function numberIn(pasted: string): string {
  if (!/[^\d\s+().-]/.test(pasted)) return pasted;
  const found = pasted.match(/\+?\(?\d[\d\s().-]*/g) ?? [];
  const digits = (text: string) => text.replace(/\D/g, '').length;
  return found.reduce((best, one) => (digits(one) > digits(best) ? one : best), '').trim();
}
