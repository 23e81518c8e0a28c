/*
 * Types the params of four event screens, none of which takes any.
 */
import type { NoParams } from './params';

export interface MegaEventsParams {
  events: NoParams;

  'event-detail': NoParams;

  'event-leaderboard': NoParams;

  'flash-challenge': NoParams;
}
