import type { Id, None, RouteParams, Unnamed } from './params';

export interface RewardParams {
  rewards: None;

  gifts: None;

  'share-gift': Unnamed;

  'share-card': Unnamed;

  'daily-challenge': None;

  'daily-tasks': None;

  /** Shows all boxes that wait, also when it is opened for one. */
  'gift-box': { boxId?: Id };
  /** Opens a box, or shows the reward that it is given. */
  'reward-revealed': { boxId?: Id; reward?: RouteParams };

  'gifts-hub': None;

  'send-gift': Unnamed;

  'viral-landing': Unnamed;

  streak: None;
}

export type RewardKey = keyof RewardParams;
