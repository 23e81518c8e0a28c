/*
 * Types three screens that all require an `id`; their other param may be left out.
 */
import type { Id } from './params';

export interface MemberProfileParams {
  'community-member': { id: Id; conversationId?: Id };
  'community-gallery': { id: Id; index?: number };
  'community-member-info': { id: Id; conversationId?: Id };
}
