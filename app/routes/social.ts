import type { SocialKey } from '../../utils/routes';
import { named, type Routes, screen, standard, withParams } from './row';

export const socialRoutes: Routes<SocialKey> = {
  feed: screen('FeedScreen', standard),
  'activity-feed': screen('FeedScreen', standard),
  discussions: screen('DiscussionsScreen', standard),
  'discussion-thread': screen('DiscussionThreadScreen', named('threadId')),
  'new-discussion': screen('NewDiscussionScreen', standard),
  messages: screen('MessagesScreen', standard),
  dm: screen('MessagesScreen', standard),
  chat: screen('ChatScreen', named('conversationId', 'name', 'partnerId', 'isGroup')),
  'user-profile': screen('UserProfileScreen', named('userId')),
  followers: screen('FollowersScreen', named('userId')),
  friends: screen('FollowersScreen', standard),
  'proof-wall': screen('ProofWallScreen', standard),
  notifications: screen('NotificationsScreen', standard),
  'study-rooms': screen('StudyRoomsScreen', standard),
  'study-room-detail': screen('StudyRoomDetailScreen', withParams),
};
