/*
 * Ties the social route keys to their screens, with a props function for each row. Two rows import
 * their screen, and the others name it by a string. Several keys share a screen name and differ at
 * most in props: 'followers' hands over userId, while 'friends' gives only the two navigation
 * callbacks.
 */
import type { SocialKey } from '../../utils/routes/social';
import { named, notBuilt, type Routes, screen, standard, withParams } from './row';

/**
 * named(...) lifts params into props of their own, so 'chat' gets conversationId, name, partnerId
 * and isGroup directly; a param absent from the route arrives as undefined.
 */
export const socialRoutes: Routes<SocialKey> = {
  feed: notBuilt('FeedScreen', standard),
  'activity-feed': notBuilt('FeedScreen', standard),

  discussions: notBuilt('DiscussionsScreen', standard),

  'discussion-thread': notBuilt('DiscussionThreadScreen', named('threadId')),

  'new-discussion': notBuilt('NewDiscussionScreen', standard),

  messages: notBuilt('MessagesScreen', standard),
  dm: notBuilt('MessagesScreen', standard),

  chat: notBuilt('ChatScreen', named('conversationId', 'name', 'partnerId', 'isGroup')),

  'user-profile': notBuilt('UserProfileScreen', named('userId')),

  followers: notBuilt('FollowersScreen', named('userId')),
  friends: notBuilt('FollowersScreen', standard),

  'proof-wall': screen(() => import('../../screens/social/ProofWall'), standard),

  notifications: screen(() => import('../../screens/social/Notifications'), standard),

  'study-rooms': notBuilt('StudyRoomsScreen', standard),
  'study-room-detail': notBuilt('StudyRoomDetailScreen', withParams),
};
