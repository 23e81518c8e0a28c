/*
 * Contributes one route key to ScreenParams, with NoParams as its type.
 */
import type { NoParams } from './params';

export interface AssistantParams {
  'community-ask': NoParams;
}
