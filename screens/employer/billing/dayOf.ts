import { shortDateWithYear } from '@/utils/dates';
import { serverTime } from '@/utils/time';

/** Writes a date as "5 Mar 2026". Other texts stay as the server sent them. */
export const dayOf = (date: string): string => shortDateWithYear(serverTime(date)) || date || '—';
