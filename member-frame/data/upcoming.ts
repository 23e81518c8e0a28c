/*
 * Reads the community events through the visitor API and converts them for display. `useUpcoming`
 * loads them through a cache from `eventsRepository`, where `unwrap` throws on a refusal before
 * any row is converted.
 */
import { type BuiltInPicture, listOf, media, numberFrom, recordOf, textFrom } from '@/api/fields';
import { api } from '@/api/visitor';
import { useCached } from '@/member-frame/kit/useCached';
import { list, text } from '@/utils/json';
import { unwrap } from './unwrap';

/** The events that visitors can also see. `events.ts` has what members do with them. */

export type UpcomingEvent = ReturnType<typeof toUpcomingEvent> & { photo?: BuiltInPicture };

export const toUpcomingEvent = recordOf({
  id: numberFrom('id'),
  title: textFrom('title'),
  category: textFrom('category'),
  venue: textFrom('venue'),
  startsAt: textFrom('starts_at'),
  goingCount: numberFrom('going_count'),
  /** 0 is free. */
  diamondCost: numberFrom('diamond_cost'),
  // Tags whose text comes out empty are dropped, so `['art', '']` yields only `art`.
  tags: ({ tags }) =>
    list(tags)
      .map((tag) => text(tag))
      .filter(Boolean),
  photoUrl: media('photo_url'),
});

const eventsOf = listOf('events', toUpcomingEvent);

export const eventsRepository = {
  async upcoming(limit?: number): Promise<UpcomingEvent[]> {
    // A limit of 0 is treated like a missing one, and no parameters are passed.
    return eventsOf(unwrap(await api.communityEvents(limit ? { limit } : undefined)));
  },
};

export const useUpcoming = (limit?: number) =>
  useCached('events', () => eventsRepository.upcoming(limit), [limit]);
