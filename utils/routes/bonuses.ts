import type { None } from './params';

export interface BonusesParams {
  'community-earn': None;

  'community-chat-bonus': None;

  'community-engagement': None;

  'community-creator-submit': None;
}
