import type { None, Unnamed } from './params';

export interface RewardParams {
  rewards: None;

  gifts: Unnamed;

  'share-gift': Unnamed;

  'share-card': Unnamed;

  'daily-challenge': None;

  'daily-tasks': None;

  'gift-box': Unnamed;
  'reward-revealed': Unnamed;

  'gifts-hub': Unnamed;

  'send-gift': Unnamed;

  'viral-landing': Unnamed;

  streak: None;
}

export type RewardKey = keyof RewardParams;
