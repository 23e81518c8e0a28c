import type { CommunityKey, RouteParams } from '../../utils/routes';
import { notBuilt, type Routes, screen, standard, withParams } from './row';

/** Another member's page starts afresh. */
const ofMember = { identity: ({ id }: RouteParams) => String(id) };

export const communityRoutes: Routes<CommunityKey> = {
  'community-explore': screen(() => import('../../screens/community/Explore'), standard),
  'community-interests': screen(() => import('../../screens/community/Interests'), standard),
  'community-search': screen(() => import('../../screens/community/Search'), withParams, {
    identity: ({ q, interest, filters }) => JSON.stringify([q, interest, filters]),
  }),
  'community-filters': screen(() => import('../../screens/community/Filters'), standard),
  'community-member': screen(() => import('../../screens/member/Member'), withParams, ofMember),
  'community-gallery': screen(() => import('../../screens/member/Gallery'), withParams, ofMember),
  'community-member-info': screen(() => import('../../screens/member/Info'), withParams, ofMember),
  'community-profile': screen(() => import('../../screens/profile/Profile'), standard),
  'community-edit-profile': screen(() => import('../../screens/profile/EditProfile'), standard),
  'community-settings': screen(() => import('../../screens/profile/Settings'), standard),
  'community-blocked': screen(() => import('../../screens/profile/Blocked'), standard),
  'community-events': notBuilt('CommunityMyEvents', standard),
  'community-event': notBuilt('CommunityEvent', withParams),
  'community-event-join': notBuilt('CommunityEventJoin', withParams),
  'community-event-attendees': notBuilt('CommunityEventAttendees', withParams),
  'community-event-discussion': notBuilt('CommunityEventDiscussion', withParams),
  'community-event-itinerary': notBuilt('CommunityEventItinerary', withParams),
  'community-event-gallery': notBuilt('CommunityEventGallery', withParams),
};
