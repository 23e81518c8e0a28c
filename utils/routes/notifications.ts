/*
 * Types a single screen without params; `MemberFrameParams` has the same key.
 */
import type { NoParams } from './params';

export interface NotificationsParams {
  'community-notifications': NoParams;
}
