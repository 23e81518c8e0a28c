import { callCommunity, readCommunity, requireData } from '@/api/community';
import { anyId, flag, listOf, numberFrom, oneOf, recordOf, textFrom } from '@/api/fields';
import type { Id } from '@/api/methods/route';
import { toPathSegment } from '@/utils/url';
import { toPerson } from './people';

const EVENT = 'that event';
const ANSWER = 'your RSVP';

export type EventInfo = ReturnType<typeof toEvent>;
export type EventDay = ReturnType<typeof toDay>;
export type EventDayItem = ReturnType<typeof toDayItem>;
export type RsvpState = 'going' | 'interested';

const toDayItem = recordOf({
  id: numberFrom('id'),
  time: textFrom('time'),
  title: textFrom('title'),
  description: textFrom('description'),
  icon: textFrom('icon'),
  image: textFrom('image'),
});

const toDay = recordOf({
  day: textFrom('day'),
  label: textFrom('label'),
  /** A short date. */
  short: textFrom('short'),
  date: textFrom('date'),
  theme: textFrom('theme'),
  items: listOf('items', toDayItem),
});

export const toEvent = recordOf({
  id: numberFrom('id'),
  title: textFrom('title'),
  /** A server path or a full address. */
  image: textFrom('image'),
  /** The picture is a general one that wasn't made for this event. */
  imageIsStandIn: flag('imageIsStandIn'),
  /** Date and time as they are shown. */
  when: textFrom('when'),
  day: textFrom('day'),
  month: textFrom('month'),
  date: textFrom('date'),
  venue: textFrom('venue'),
  city: textFrom('city'),
  going: numberFrom('going'),
  interested: numberFrom('interested'),
  myState: oneOf('myState', '', 'going', 'interested', 'attended'),
  isOver: flag('isOver'),
  hostName: textFrom('hostName'),
  description: textFrom('description'),
  /** The number of places. 0 means no limit. */
  capacity: numberFrom('capacity'),
  days: listOf('days', toDay),
});

const toAttendees = recordOf({
  going: listOf('going', toPerson),
  interested: listOf('interested', toPerson),
  goingTotal: numberFrom('goingTotal'),
  interestedTotal: numberFrom('interestedTotal'),
  title: textFrom('title'),
  hostName: textFrom('hostName'),
});

export type EventAttendees = ReturnType<typeof toAttendees>;

export async function listEvents(
  scope: 'upcoming' | 'interested' | 'mine' | 'past' = 'upcoming',
  limit = 20,
): Promise<EventInfo[]> {
  return listOf('events', toEvent)(await readCommunity('events', 'events', { scope, limit }));
}

export const getEvent = async (eventId: Id) =>
  toEvent(await requireData(readCommunity(`event/${toPathSegment(eventId)}`, EVENT), EVENT));

/** Saves the member's RSVP, or removes it if `state` is `null`. Returns the changed event. */
export const rsvpEvent = async (eventId: Id, state: RsvpState | null) =>
  toEvent(
    await requireData(
      callCommunity(`event/${toPathSegment(eventId)}/rsvp`, ANSWER, { state }),
      ANSWER,
    ),
  );

export const getEventAttendees = async (eventId: Id) =>
  toAttendees(await readCommunity(`event/${toPathSegment(eventId)}/attendees`, 'attendees'));

/** Returns the id of the event's chat. */
export async function openEventDiscussion(eventId: Id): Promise<Id> {
  return anyId('conversationId')(
    await readCommunity(`event/${toPathSegment(eventId)}/discussion`, 'the discussion'),
  );
}

/** Returns the venue and the city of an event in one line, or "". */
export function placeOf(event: Pick<EventInfo, 'venue' | 'city'>): string {
  const venue = event.venue.trim();
  const city = event.city.trim();
  return venue && city && venue !== city ? `${venue}, ${city}` : city || venue;
}

/**
 * Returns whether the member has a place. Also true once they have attended, as an event may last
 * for days.
 */
export const isGoing = ({ myState }: EventInfo): boolean =>
  myState === 'going' || myState === 'attended';

/** Returns whether the member wants to come. A place counts, too. */
export const hasInterest = ({ myState }: EventInfo): boolean =>
  myState === 'interested' || myState === 'going';
