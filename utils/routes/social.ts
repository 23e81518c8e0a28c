import type { Id, None } from './params';

export interface SocialParams {
  feed: None;
  'activity-feed': None;
  'activity-comments': { activityId: Id };

  discussions: None;

  'discussion-thread': { threadId: Id };

  'new-discussion': None;

  messages: None;
  dm: None;

  chat: { conversationId?: Id; name?: string; partnerId?: Id; isGroup?: boolean };

  'user-profile': { userId: Id };

  followers: { userId?: Id };
  friends: None;

  'proof-wall': None;

  notifications: None;

  'study-rooms': None;
  'study-room-detail': { room_id: Id };
  'create-study-room': None;
}
