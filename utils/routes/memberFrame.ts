/*
 * Maps four screens to `None` and derives `MemberFrameKey` from them, so a new key joins the
 * union.
 */
import type { None } from './params';

export interface MemberFrameParams {
  'community-home': None;
  'community-ask': None;
  'community-notifications': None;
  'community-all-screens': None;
}

export type MemberFrameKey = keyof MemberFrameParams;
