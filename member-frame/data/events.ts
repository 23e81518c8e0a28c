import type { EventInfo } from '../../api/community';
import { api } from '../../api/visitor';
import { bvAlert } from '../../services/alert';
import { list, text } from '../../utils/json';
import { useKept } from '../kit/useKept';
import { type BuiltInPicture, count, listOf, media, recordOf, words } from './fields';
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
