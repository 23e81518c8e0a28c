import { ask, read } from '../../api/community';
import { type BuiltInPicture, count, listOf, media, recordOf, words } from '../../api/fields';
import type { Id } from '../../api/routes/row';
import { api } from '../../api/visitor';
import { bvAlert } from '../../services/alert';
import { list, number, records, text } from '../../utils/json';
import { segment } from '../../utils/url';
import { useKept } from '../kit/useKept';
import type { CommunityPerson } from './people';
import { unwrap } from './unwrap';

export type UpcomingEvent = ReturnType<typeof toUpcomingEvent> & { photo?: BuiltInPicture };

export const toUpcomingEvent = recordOf({
  id: count('id'),
  title: words('title'),
  category: words('category'),
  venue: words('venue'),
  startsAt: words('starts_at'),
  goingCount: count('going_count'),
  /** 0 is free. */
  diamondCost: count('diamond_cost'),
  tags: ({ tags }) =>
    list(tags)
      .map((tag) => text(tag))
      .filter(Boolean),
  photoUrl: media('photo_url'),
});

const eventsOf = listOf('events', toUpcomingEvent);

export const eventsRepository = {
  async upcoming(limit?: number): Promise<UpcomingEvent[]> {
    return eventsOf(unwrap(await api.communityEvents(limit ? { limit } : undefined)));
  },
};

/** Without an answer there are no events. */
export const useUpcoming = (limit?: number) =>
  useKept(
    'events',
    () => eventsRepository.upcoming(limit),
    [limit],
    () => [],
  );

export interface EventInfo {
  id: number;
  title?: string;
  /** A server path or a full address. */
  image?: string;
  /** The picture is a general one, not supplied for this event. */
  imageIsStandIn?: boolean;
  /** Date and time as they are shown. */
  when?: string;
  day?: string;
  month?: string;
  date?: string;
  venue?: string;
  city?: string;
  going?: number;
  interested?: number;
  myState?: RsvpState | 'attended' | null;
  hostName?: string;
  description?: string;
  capacity?: number;
  days?: EventDay[];
}

export interface EventDay {
  day?: number | string;
  label?: string;
  /** A short date. */
  short?: string;
  date?: string;
  theme?: string;
  items?: EventDayItem[];
}

export interface EventDayItem {
  id: number;
  time?: string;
  title?: string;
  description?: string;
  icon?: string;
  image?: string;
}

export type RsvpState = 'going' | 'interested';

export interface EventAttendees {
  going: CommunityPerson[];
  interested: CommunityPerson[];
  goingTotal: number;
  interestedTotal: number;
  title: string;
  hostName: string;
}

export async function listEvents(
  scope: 'upcoming' | 'interested' | 'mine' | 'past' = 'upcoming',
  limit = 20,
): Promise<EventInfo[]> {
  return records((await read('events', 'events', { scope, limit })).events) as never;
}

export const getEvent = async (eventId: Id) =>
  read<EventInfo>(`event/${segment(eventId)}`, 'that event');

/** Without a state the member withdraws. Gives the event after the change. */
export const rsvpEvent = async (eventId: Id, state: RsvpState | null) =>
  ask<EventInfo>(`event/${segment(eventId)}/rsvp`, 'your RSVP', { state });

export async function eventAttendees(eventId: Id): Promise<EventAttendees> {
  const data = await read(`event/${segment(eventId)}/attendees`, 'attendees');
  return {
    going: records(data.going) as never,
    interested: records(data.interested) as never,
    goingTotal: number(data.goingTotal),
    interestedTotal: number(data.interestedTotal),
    title: text(data.title),
    hostName: text(data.hostName),
  };
}

/** The event's chat on the chat service. */
export const openEventDiscussion = async (eventId: Id) =>
  read<{ conversationId?: Id }>(`event/${segment(eventId)}/discussion`, 'the discussion');

/** Where an event takes place, on one line; empty when nobody said. */
export function placeOf(event: { venue?: string | null; city?: string | null }): string {
  const venue = (event.venue ?? '').trim();
  const city = (event.city ?? '').trim();
  return venue && city && venue !== city ? `${venue}, ${city}` : city || venue;
}

/** Changes the member's interest; who has a place is asked before it goes to somebody else. */
export function unlessPlaceIsLost({ myState }: EventInfo, change: () => unknown): void {
  if (myState !== 'going') {
    change();
    return;
  }
  bvAlert('Give up your place?', 'You’re going to this event. Someone else may take your place.', [
    { text: 'Keep my place', style: 'cancel' },
    { text: 'Give it up', style: 'destructive', onPress: () => void change() },
  ]);
}
