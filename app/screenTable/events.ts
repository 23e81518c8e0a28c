/*
 * Ties the event route keys to lazily imported screens. An event's attendees, discussion,
 * itinerary and gallery are separate modules, so opening the event itself doesn't request them
 * through this table.
 */
import type { EventsParams } from '@/utils/routes/events';
import { type Screens, screen } from './row';

export const eventsScreens: Screens<EventsParams> = {
  'community-events': screen(() => import('@/screens/events/MyEvents')),
  'community-event': screen(() => import('@/screens/events/Event')),
  'community-event-join': screen(() => import('@/screens/events/Join')),
  'community-event-attendees': screen(() => import('@/screens/events/Attendees')),
  'community-event-discussion': screen(() => import('@/screens/events/Discussion')),
  'community-event-itinerary': screen(() => import('@/screens/events/Itinerary')),
  'community-event-gallery': screen(() => import('@/screens/events/Gallery')),
};
