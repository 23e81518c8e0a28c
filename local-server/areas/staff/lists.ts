import type { Filters } from '@/local-server/kernel/filters';
import { textParam } from '@/local-server/kernel/params';
import { Refusal } from '@/local-server/kernel/routes';
import type { Wire } from '@/utils/json';

/** Staff find the rest by searching. */
export const MAX_ROWS = 200;

/** Returns the first rows that match the chosen filter, and how many match in total. */
export function firstMatches<T>(
  rows: T[],
  filters: Filters<T>,
  params: Wire,
  compare: (a: T, b: T) => number,
): { total: number; rows: T[] } {
  const status = textParam(params, 'status', 20) || 'all';
  const filter = Object.hasOwn(filters, status) ? filters[status] : undefined;
  if (!filter) throw new Refusal('invalid_params', 'There is no such filter.');
  const matches = rows.filter(filter).sort(compare);
  return { total: matches.length, rows: matches.slice(0, MAX_ROWS) };
}
