import { shortDateWithYear } from '@/utils/dates';
import { serverTime } from '@/utils/time';

/** Returns "5 Mar 2026" for a time from the server. Empty if it isn't a time. */
export const dayOf = (date: string): string => shortDateWithYear(serverTime(date));
