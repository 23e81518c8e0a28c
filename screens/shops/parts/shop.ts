import type { Merchant } from '../../../member-frame/data/merchants';
import { shortDateWithYear } from '../../../utils/dates';
import { Gone, messageOf } from '../../../utils/failure';
import { number, present } from '../../../utils/json';
import type { RouteParams } from '../../../utils/routes';
import { serverTime } from '../../../utils/time';

/** An id from the app or from a link, under either of its names; none when it is no number. */
export function idIn(params: RouteParams, ...names: string[]): number | undefined {
  return number(present(...names.map((name) => params[name]))) || undefined;
}

const GONE = new Set([
  'offer_not_found',
  'item_not_found',
  'merchant_not_found',
  'merchant_not_listed',
  'merchant_suspended',
]);

/** Tells a page that its shop, item or offer is gone, so that it doesn't go on showing the price. */
export const orGone = <T>(read: Promise<T>): Promise<T> =>
  read.catch((error: unknown) => {
    const code = messageOf(error);
    throw GONE.has(code) ? new Gone(code) : error;
  });

/** "5 Mar 2026", or nothing for what is no date. */
export function checkedOn({ verifiedOn }: Pick<Merchant, 'verifiedOn'>): string | undefined {
  const at = serverTime(verifiedOn);
  return Number.isNaN(at) ? verifiedOn : shortDateWithYear(at);
}

/** "+254 712 345 678"; any other form stays as the shop wrote it. */
export function spacedPhone(phone: string): string {
  const found = /^\+254(\d{3})(\d{3})(\d{3})$/.exec(phone.replace(/\s/g, ''));
  return found ? `+254 ${found.slice(1).join(' ')}` : phone;
}
