import type { NoParams, RouteParams } from './params';

export interface CommunityParams {
  /** The interest to show, if the page is opened from a community's card. */
  'community-explore': { targetId?: number };
  'community-interests': NoParams;
  'community-search': { q?: string; interest?: string; filters?: RouteParams };
  'community-filters': NoParams;
}
