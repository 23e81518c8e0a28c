import type { None, RouteParams } from './params';

export interface CommunityParams {
  'community-explore': None;
  'community-interests': None;
  'community-search': { q?: string; interest?: string; filters?: RouteParams };
  'community-filters': None;
}
