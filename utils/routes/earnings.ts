/*
 * Declares the bidding, work and pay routes for ScreenParams; only the employer profile requires
 * an id.
 */
import type { Id, NoParams } from './params';

export interface EarningsParams {
  'tier-ladder': NoParams;
  'place-bid': NoParams;
  'bid-submitted': NoParams;
  workspace: NoParams;
  'time-log': NoParams;
  'approved-paid': NoParams;
  earnings: NoParams;
  'top-taskers': NoParams;
  'employer-profile': { employerId: Id };
}
