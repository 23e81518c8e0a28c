/*
 * Types the params of the social screens, where threads, comments and study rooms require an id.
 */
import type { Id, NoParams } from './params';

export interface SocialParams {
  feed: NoParams;
  'activity-feed': NoParams;
  'activity-comments': { activityId: Id };

  discussions: NoParams;

  'discussion-thread': { threadId: Id };

  'new-discussion': NoParams;

  messages: NoParams;
  dm: NoParams;

  /**
   * The type allows a `partnerId` without a `conversationId`, and even `{}`.
   */
  chat: { conversationId?: Id; name?: string; partnerId?: Id; isGroup?: boolean };

  'user-profile': { userId: Id };

  /**
   * Unlike on `user-profile`, the id may be left out.
   */
  followers: { userId?: Id };
  friends: NoParams;

  'proof-wall': NoParams;

  notifications: NoParams;

  'study-rooms': NoParams;
  'study-room-detail': { room_id: Id };
  'create-study-room': NoParams;
}
