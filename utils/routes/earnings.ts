import type { Id, None } from './params';

export interface EarningsParams {
  'tier-ladder': None;
  'place-bid': None;
  'bid-submitted': None;
  workspace: None;
  'time-log': None;
  'approved-paid': None;
  earnings: None;
  'top-taskers': None;
  'employer-profile': { employerId: Id };
}
