import { type EventInfo, getEvent } from '@/member-frame/data/events';
import { withCode } from '@/member-frame/data/shareLinks';
import { offerToShare } from '@/member-frame/kit/share';
import { BACKEND_ORIGIN } from '@/platform/settings';
import type { RouteParams } from '@/utils/routes';

/** Returns the id of the event from a page's params, or 0. */
export const eventIdIn = ({ id }: RouteParams): number => Number(id) || 0;

/** Throws if there is no event. Call this before each request. */
export function requireEventId(id: number): void {
  if (!id) throw new Error('No event was specified.');
}

export async function readEvent(id: number): Promise<EventInfo> {
  requireEventId(id);
  return getEvent(id);
}

/** Returns the text below an event's title. */
export function hostOf({ hostName, city }: EventInfo): string {
  return hostName ? `Hosted by ${hostName}` : city;
}

/**
 * Returns the address of an event's public page. On phones with the app, the link opens the app.
 */
const eventUrl = (id: number): string => withCode(`${BACKEND_ORIGIN}/community/event/${id}`);

export function shareEvent({ id, title, when, venue, city }: EventInfo): void {
  const place = [venue, city].filter(Boolean).join(', ');
  const description = [title, [when, place].filter(Boolean).join(' · ')].filter(Boolean).join('\n');
  const url = eventUrl(id);
  offerToShare({ title, url, message: `${description}\n\n${url}` });
}
