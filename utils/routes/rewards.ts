import type { Unnamed } from './params';

export interface RewardParams {
  rewards: Unnamed;

  gifts: Unnamed;

  'share-gift': Unnamed;

  'share-card': Unnamed;

  'daily-challenge': Unnamed;

  'daily-tasks': Unnamed;

  'gift-box': Unnamed;
  'reward-revealed': Unnamed;

  'gifts-hub': Unnamed;

  'send-gift': Unnamed;

  'viral-landing': Unnamed;

  streak: Unnamed;
}

export type RewardKey = keyof RewardParams;
