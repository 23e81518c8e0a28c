import type { None, Unnamed } from './params';

export interface SocialParams {
  feed: Unnamed;
  'activity-feed': Unnamed;

  discussions: Unnamed;

  'discussion-thread': Unnamed;

  'new-discussion': Unnamed;

  messages: Unnamed;
  dm: Unnamed;

  chat: Unnamed;

  'user-profile': Unnamed;

  followers: Unnamed;
  friends: Unnamed;

  'proof-wall': None;

  notifications: None;

  'study-rooms': Unnamed;
  'study-room-detail': Unnamed;
}

export type SocialKey = keyof SocialParams;
