/*
 * Ties each community key to a loader for its screen and a function that shapes that screen's
 * props. The loaders are arrow functions round import(), so building the table loads no screen; a
 * module is asked for when its loader is called. Pages about one member or one event take
 * withParams, since they must learn which one to show.
 */
import type { CommunityKey } from '../../utils/routes/community';
import { type Routes, screen, standard, withParams } from './row';

/**
 * Keep each import path a literal string, because bundlers find the module by reading it. The
 * viewer's own pages, such as settings and blocked, take standard.
 */
export const communityRoutes: Routes<CommunityKey> = {
  'community-explore': screen(() => import('../../screens/community/Explore'), standard),
  'community-interests': screen(() => import('../../screens/community/Interests'), standard),
  'community-search': screen(() => import('../../screens/community/Search'), withParams),
  'community-filters': screen(() => import('../../screens/community/Filters'), standard),
  'community-member': screen(() => import('../../screens/member/Member'), withParams),
  'community-gallery': screen(() => import('../../screens/member/Gallery'), withParams),
  'community-member-info': screen(() => import('../../screens/member/Info'), withParams),
  'community-profile': screen(() => import('../../screens/profile/Profile'), standard),
  'community-edit-profile': screen(() => import('../../screens/profile/EditProfile'), standard),
  'community-settings': screen(() => import('../../screens/profile/Settings'), standard),
  'community-blocked': screen(() => import('../../screens/profile/Blocked'), standard),
  'community-events': screen(() => import('../../screens/events/MyEvents'), standard),
  'community-event': screen(() => import('../../screens/events/Event'), withParams),
  'community-event-join': screen(() => import('../../screens/events/Join'), withParams),
  'community-event-attendees': screen(() => import('../../screens/events/Attendees'), withParams),
  'community-event-discussion': screen(() => import('../../screens/events/Discussion'), withParams),
  'community-event-itinerary': screen(() => import('../../screens/events/Itinerary'), withParams),
  'community-event-gallery': screen(() => import('../../screens/events/Gallery'), withParams),
};
