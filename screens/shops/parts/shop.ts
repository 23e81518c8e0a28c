import type { Merchant } from '@/member-frame/data/merchants';
import { shortDateWithYear } from '@/utils/dates';
import { Gone, messageOf } from '@/utils/failure';
import { firstPresent, number } from '@/utils/json';
import type { RouteParams } from '@/utils/routes';
import { serverTime } from '@/utils/time';

/**
 * Returns an id from the page's params, under any of the given names. Undefined if it isn't a
 * number.
 */
export function idIn(params: RouteParams, ...names: string[]): number | undefined {
  return number(firstPresent(...names.map((name) => params[name]))) || undefined;
}

const GONE_CODES = new Set([
  'offer_not_found',
  'item_not_found',
  'merchant_not_found',
  'merchant_not_listed',
  'merchant_suspended',
]);

/**
 * Throws `Gone` if the shop, item or offer no longer exists, so that the page stops showing its
 * cached price.
 */
export const orGone = <T>(read: Promise<T>): Promise<T> =>
  read.catch((error: unknown) => {
    const code = messageOf(error);
    throw GONE_CODES.has(code) ? new Gone(code) : error;
  });

/** Returns a date such as "5 Mar 2026", or the text as it was sent if it isn't a date. */
export const checkedDateOf = ({ verifiedOn }: Pick<Merchant, 'verifiedOn'>): string | undefined =>
  shortDateWithYear(serverTime(verifiedOn)) || verifiedOn;

/** Returns a number such as "+254 712 345 678". Other formats stay as the shop wrote them. */
export function spacedPhone(phone: string): string {
  const match = /^\+254(\d{3})(\d{3})(\d{3})$/.exec(phone.replace(/\s/g, ''));
  return match ? `+254 ${match.slice(1).join(' ')}` : phone;
}
