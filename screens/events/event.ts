import { type EventInfo, getEvent } from '../../member-frame/data/events';
import { withCode } from '../../member-frame/data/shareLinks';
import { offerToShare } from '../../member-frame/kit/share';
import { BACKEND_ORIGIN } from '../../platform/settings';
import type { RouteParams } from '../../utils/routes';

/** The event that a page is about; 0 for none. */
export const eventIn = ({ id }: RouteParams): number => Number(id) || 0;

/** Comes before each request: without an event there is nothing to ask for. */
export function specified(id: number): void {
  if (!id) throw new Error('No event was specified.');
}

export async function readEvent(id: number): Promise<EventInfo> {
  specified(id);
  return getEvent(id);
}

/** What stands under an event's title. */
export function hostOf({ hostName, city }: EventInfo): string {
  return hostName ? `Hosted by ${hostName}` : city;
}

/** The public page of an event, which the app opens by itself. */
const eventUrl = (id: number): string => withCode(`${BACKEND_ORIGIN}/community/event/${id}`);

export function shareEvent({ id, title, when, venue, city }: EventInfo): void {
  const place = [venue, city].filter(Boolean).join(', ');
  const about = [title, [when, place].filter(Boolean).join(' · ')].filter(Boolean).join('\n');
  const url = eventUrl(id);
  offerToShare({ title, url, message: `${about}\n\n${url}` });
}
