/*
 * Supplies ScreenParams with the home screen's key, typed as NoParams.
 */
import type { NoParams } from './params';

export interface HomeParams {
  'community-home': NoParams;
}
