import type { CommunityKey } from '../../utils/routes';
import { type Routes, screen, standard, withParams } from './row';

export const communityRoutes: Routes<CommunityKey> = {
  'community-explore': screen('CommunityExplore', standard),
  'community-interests': screen('CommunityInterests', standard),
  'community-search': screen('CommunitySearch', withParams),
  'community-filters': screen('CommunityFilters', standard),
  'community-member': screen('CommunityMember', withParams),
  'community-gallery': screen('CommunityGallery', withParams),
  'community-member-info': screen('CommunityMemberInfo', withParams),
  'community-profile': screen('CommunityProfile', standard),
  'community-edit-profile': screen('CommunityEditProfile', standard),
  'community-settings': screen('CommunitySettings', standard),
  'community-blocked': screen('CommunityBlocked', standard),
  'community-events': screen('CommunityMyEvents', standard),
  'community-event': screen('CommunityEvent', withParams),
  'community-event-join': screen('CommunityEventJoin', withParams),
  'community-event-attendees': screen('CommunityEventAttendees', withParams),
  'community-event-discussion': screen('CommunityEventDiscussion', withParams),
  'community-event-itinerary': screen('CommunityEventItinerary', withParams),
  'community-event-gallery': screen('CommunityEventGallery', withParams),
};
