import type { Id, None, RouteParams } from './params';

export interface RewardsParams {
  rewards: None;

  gifts: None;

  'share-gift': None;

  'share-card': { token?: string };

  'daily-challenge': None;

  'daily-tasks': None;

  /** Shows all boxes that wait, also when it is opened for one. */
  'gift-box': { boxId?: Id };
  /** Opens a box, or shows the reward that it is given. */
  'reward-revealed': { boxId?: Id; reward?: RouteParams };

  'gifts-hub': None;

  'send-gift': None;

  'viral-landing': { token?: string; sender_name?: string; note?: string };

  streak: None;
}
