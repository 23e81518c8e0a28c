import type { Id, NoParams, RouteParams } from './params';

export interface RewardsParams {
  rewards: NoParams;

  gifts: NoParams;

  'share-gift': NoParams;

  'share-card': { token?: string };

  'daily-challenge': NoParams;

  'daily-tasks': NoParams;

  /** Shows all unopened boxes, even if it is opened for one. */
  'gift-box': { boxId?: Id };
  /** Opens the box with this id, or shows the reward in the params. */
  'reward-revealed': { boxId?: Id; reward?: RouteParams };

  'gifts-hub': NoParams;

  'send-gift': NoParams;

  'viral-landing': { token?: string; sender_name?: string; note?: string };

  streak: NoParams;
}
