/*
 * Fetches upcoming events as records, and turns a failure at any step into an empty list.
 */
import { api } from '../../api/backend';
import { listOf } from '../records/fields';
import { toUpcomingEvent, type UpcomingEvent } from '../records/previews';
import { unwrap } from './unwrap';

const eventsOf = listOf('events', toUpcomingEvent);

export const eventsRepository = {
  /** Never fails: without an answer there are no events. */
  async upcoming(limit?: number): Promise<UpcomingEvent[]> {
    try {
      // A limit of 0 counts as no limit: the call then gets no options.
      return eventsOf(unwrap(await api.communityEvents(limit ? { limit } : undefined)));
    } catch {
      return [];
    }
  },
};
