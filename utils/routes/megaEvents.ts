import type { None } from './params';

export interface MegaEventsParams {
  events: None;

  'event-detail': None;

  'event-leaderboard': None;

  'flash-challenge': None;
}
