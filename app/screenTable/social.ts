import type { SocialParams } from '../../utils/routes/social';
import { named, type Screens, screen, standard, withParams } from './row';

export const socialScreens: Screens<SocialParams> = {
  feed: screen(() => import('../../screens/social/Feed'), standard),
  'activity-feed': screen(() => import('../../screens/social/Feed'), standard),
  'activity-comments': screen(() => import('../../screens/social/ActivityComments'), withParams),

  discussions: screen(() => import('../../screens/social/Discussions'), standard),

  'discussion-thread': screen(
    () => import('../../screens/social/DiscussionThread'),
    named('threadId'),
  ),

  'new-discussion': screen(() => import('../../screens/social/NewDiscussion'), standard),

  messages: screen(() => import('../../screens/social/Messages'), standard),
  dm: screen(() => import('../../screens/social/Messages'), standard),

  // Another chat starts afresh, or a text would go to whom it isn't meant for.
  chat: screen(
    () => import('../../screens/social/Chat'),
    named('conversationId', 'name', 'partnerId', 'isGroup'),
    { identity: ({ conversationId, partnerId }) => `${conversationId} ${partnerId}` },
  ),

  'user-profile': screen(() => import('../../screens/social/UserProfile'), named('userId')),

  followers: screen(() => import('../../screens/social/Followers'), named('userId')),
  friends: screen(() => import('../../screens/social/Followers'), standard),

  'proof-wall': screen(() => import('../../screens/social/ProofWall'), standard),

  notifications: screen(() => import('../../screens/social/Notifications'), standard),

  'study-rooms': screen(() => import('../../screens/social/StudyRooms'), standard),
  'study-room-detail': screen(() => import('../../screens/social/StudyRoom'), withParams),
  'create-study-room': screen(() => import('../../screens/social/CreateStudyRoom'), standard),
};
