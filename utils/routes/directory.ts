/*
 * Adds a single route key to ScreenParams, typed as NoParams.
 */
import type { NoParams } from './params';

export interface DirectoryParams {
  'community-all-screens': NoParams;
}
