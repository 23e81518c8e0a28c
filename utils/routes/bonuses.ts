/*
 * Adds the bonus screens to ScreenParams, under keys typed as NoParams.
 */
import type { NoParams } from './params';

export interface BonusesParams {
  'community-earn': NoParams;

  'community-chat-bonus': NoParams;

  'community-engagement': NoParams;

  'community-creator-submit': NoParams;
}
