import type { Id, None, RouteParams } from './params';

export interface CommunityParams {
  'community-explore': None;
  'community-interests': None;
  'community-search': { q?: string; interest?: string; filters?: RouteParams };
  'community-filters': None;
  'community-member': { id: Id; conversationId?: Id };
  'community-gallery': { id: Id; index?: number };
  'community-member-info': { id: Id; conversationId?: Id };
  'community-profile': None;
  'community-edit-profile': None;
  'community-settings': None;
  'community-blocked': None;
  'community-events': None;
  'community-event': { id: Id };
  'community-event-join': { id: Id };
  'community-event-attendees': { id: Id };
  'community-event-discussion': { id: Id };
  'community-event-itinerary': { id: Id };
  'community-event-gallery': { id: Id };
}

export type CommunityKey = keyof CommunityParams;
