/*
 * Types four screens that take no params, not even a member's id.
 */
import type { NoParams } from './params';

export interface OwnProfileParams {
  'community-profile': NoParams;
  'community-edit-profile': NoParams;
  'community-settings': NoParams;
  'community-blocked': NoParams;
}
