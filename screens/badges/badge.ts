import { api } from '../../api/backend';
import { count, countOr, maybeWords, recordOf, words } from '../../api/fields';
import { number, record, text } from '../../utils/json';
import { type Reply, requireReply } from '../../utils/reply';
import type { RouteParams } from '../../utils/routes';

export type SkillBadge = ReturnType<typeof toBadge>;

export const toBadge = recordOf({
  id: count('id'),
  name: words('name'),
  category: words('category'),
  /** "beginner", "standard" or "pro". */
  level: words('level'),
  /** The member's state. Only the list contains it. */
  state: maybeWords('user_state'),
  assessmentName: words('assessment_name'),
  holders: count('holders_count'),
  /** In percent. 0 if the server sends none: each page then has its own default. */
  passMark: count('passing_score'),
  /** Coins for one assessment. */
  price: countOr('price_credits', 50),
  attempts: count('max_attempts'),
  benefits: words('benefits'),
});

/** How far a member is with a badge. In an unknown state, nobody can pay. */
export type Standing = 'earned' | 'ready' | 'failed' | 'none' | 'unknown';

/** The states in which there is nothing to buy or start, with the text for the button. */
export const CLOSED: Partial<Record<Standing, string>> = {
  earned: '✓ Earned',
  unknown: 'Not available',
};

const STANDINGS = new Map<string, Standing>([
  ['', 'none'],
  ['passed', 'earned'],
  ['paid', 'ready'],
  ['testing', 'ready'],
  ['retake_paid', 'ready'],
  ['failed', 'failed'],
]);

/** Returns a badge and how far the member is with it. */
export function detailIn(reply: Reply | null) {
  const state = text(record(reply?.user_badge).state);
  return {
    badge: reply?.badge ? toBadge(reply.badge) : undefined,
    standing: STANDINGS.get(state) ?? 'unknown',
  };
}

export const readDetail = async (badgeId: number) =>
  detailIn(requireReply(await api.getBadgeDetail(badgeId)));

export const badgeIn = ({ badgeId, badgeName }: RouteParams) => ({
  badgeId: number(badgeId) || 1,
  badgeName: text(badgeName) || 'Badge',
});
