import type { EventsParams } from '../../utils/routes/events';
import { type Screens, screen, standard, withParams } from './row';

export const eventsScreens: Screens<EventsParams> = {
  'community-events': screen(() => import('../../screens/events/MyEvents'), standard),
  'community-event': screen(() => import('../../screens/events/Event'), withParams),
  'community-event-join': screen(() => import('../../screens/events/Join'), withParams),
  'community-event-attendees': screen(() => import('../../screens/events/Attendees'), withParams),
  'community-event-discussion': screen(() => import('../../screens/events/Discussion'), withParams),
  'community-event-itinerary': screen(() => import('../../screens/events/Itinerary'), withParams),
  'community-event-gallery': screen(() => import('../../screens/events/Gallery'), withParams),
};
