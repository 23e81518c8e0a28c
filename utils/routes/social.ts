import type { Id, None, Unnamed } from './params';

export interface SocialParams {
  feed: Unnamed;
  'activity-feed': Unnamed;

  discussions: None;

  'discussion-thread': { threadId: Id };

  'new-discussion': None;

  messages: Unnamed;
  dm: Unnamed;

  chat: Unnamed;

  'user-profile': Unnamed;

  followers: Unnamed;
  friends: Unnamed;

  'proof-wall': None;

  notifications: None;

  'study-rooms': None;
  'study-room-detail': { room_id: Id };
  'create-study-room': None;
}

export type SocialKey = keyof SocialParams;
