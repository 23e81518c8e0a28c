/*
 * Types the event screens for ScreenParams. Those about a single event require its id, so Navigate
 * rejects their bare key.
 */
import type { Id, NoParams } from './params';

export interface EventsParams {
  'community-events': NoParams;
  'community-event': { id: Id };
  'community-event-join': { id: Id };
  'community-event-attendees': { id: Id };
  'community-event-discussion': { id: Id };
  'community-event-itinerary': { id: Id };
  'community-event-gallery': { id: Id };
}
