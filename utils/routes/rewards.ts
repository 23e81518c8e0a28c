import type { Id, None, RouteParams } from './params';

export interface RewardsParams {
  rewards: None;

  gifts: None;

  'share-gift': None;

  'share-card': { token?: string };

  'daily-challenge': None;

  'daily-tasks': None;

  /** Shows all unopened boxes, even if it is opened for one. */
  'gift-box': { boxId?: Id };
  /** Opens the box with this id, or shows the reward in the params. */
  'reward-revealed': { boxId?: Id; reward?: RouteParams };

  'gifts-hub': None;

  'send-gift': None;

  'viral-landing': { token?: string; sender_name?: string; note?: string };

  streak: None;
}
