import type { None, RouteParams } from './params';

export interface CommunityParams {
  /** The card of a community names the interest that it is about. */
  'community-explore': { targetId?: number };
  'community-interests': None;
  'community-search': { q?: string; interest?: string; filters?: RouteParams };
  'community-filters': None;
}
