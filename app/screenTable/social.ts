/*
 * Maps the route keys of the social area to their screens. A row wraps a function that imports the
 * module, so the import runs when that function is called and not when this table is read. Some
 * keys lead to one module, as messages and dm do. Rows with props pick single route params and
 * hand them to the screen as plain props.
 */
import type { SocialParams } from '@/utils/routes/social';
import { type Screens, screen } from './row';

export const socialScreens: Screens<SocialParams> = {
  feed: screen(() => import('@/screens/social/Feed')),
  'activity-feed': screen(() => import('@/screens/social/Feed')),
  'activity-comments': screen(() => import('@/screens/social/ActivityComments')),
  discussions: screen(() => import('@/screens/social/Discussions')),
  'discussion-thread': screen(() => import('@/screens/social/DiscussionThread'), {
    props: ({ params }) => ({ threadId: params.threadId }),
  }),
  'new-discussion': screen(() => import('@/screens/social/NewDiscussion')),
  messages: screen(() => import('@/screens/social/Messages')),
  dm: screen(() => import('@/screens/social/Messages')),
  // For another chat the page starts again, or a text could go to the wrong person.
  chat: screen(() => import('@/screens/social/Chat'), {
    props: ({ params: { conversationId, name, partnerId, isGroup } }) => ({
      conversationId,
      name,
      partnerId,
      isGroup,
    }),
    // Joins both ids, so conversation 4 with partner 12 gives "4 12", and the space keeps that
    // apart from 41 with 2. A new name or isGroup alone leaves the identity as it is.
    identity: ({ conversationId, partnerId }) => `${conversationId} ${partnerId}`,
  }),
  'user-profile': screen(() => import('@/screens/social/UserProfile'), {
    props: ({ params }) => ({ userId: params.userId }),
  }),
  followers: screen(() => import('@/screens/social/Followers'), {
    props: ({ params }) => ({ userId: params.userId }),
  }),
  friends: screen(() => import('@/screens/social/Followers')),
  'proof-wall': screen(() => import('@/screens/social/ProofWall')),
  notifications: screen(() => import('@/screens/social/Notifications'), { isWide: true }),
  'study-rooms': screen(() => import('@/screens/social/StudyRooms')),
  'study-room-detail': screen(() => import('@/screens/social/StudyRoom')),
  'create-study-room': screen(() => import('@/screens/social/CreateStudyRoom')),
};
