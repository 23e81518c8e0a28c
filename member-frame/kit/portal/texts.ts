import { isSameDay, shortDate, timeOfDay } from '@/utils/dates';
import { serverNow, serverTime } from '@/utils/time';

/** Returns a server time in short: "Today · 14:05" or "5 Mar · 14:05". */
export function dayAndTime(time: string | null | undefined): string {
  const ms = serverTime(time);
  if (Number.isNaN(ms)) return '';
  const day = isSameDay(ms, serverNow()) ? 'Today' : shortDate(ms);
  return `${day} · ${timeOfDay(ms)}`;
}

/** Returns how much of a listing is left: "12 kg in stock · low". */
export function stockText(state: string, quantity: number, unit = ''): string {
  if (state === 'untracked') return 'Stock not tracked';
  if (state === 'out') return 'Out of stock';
  const amount = unit ? `${quantity} ${unit}` : `${quantity}`;
  return `${amount} in stock${state === 'low' ? ' · low' : ''}`;
}
