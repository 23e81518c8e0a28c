import { api } from '@/api/backend';
import { maybeTextFrom, numberFrom, numberOr, recordOf, textFrom } from '@/api/fields';
import { number, record, text } from '@/utils/json';
import { type Reply, requireReply } from '@/utils/reply';
import type { RouteParams } from '@/utils/routes';

export type SkillBadge = ReturnType<typeof toBadge>;

export const toBadge = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  category: textFrom('category'),
  /** "beginner", "standard" or "pro". */
  level: textFrom('level'),
  /** The member's state. Only the list contains it. */
  state: maybeTextFrom('user_state'),
  assessmentName: textFrom('assessment_name'),
  holders: numberFrom('holders_count'),
  /** In percent. 0 if the server sends none: each page then has its own default. */
  passMark: numberFrom('passing_score'),
  /** Diamonds for one assessment. Some texts call them coins or credits. */
  price: numberOr('price_credits', 50),
  attempts: numberFrom('max_attempts'),
  benefits: textFrom('benefits'),
});

/** How far a member is with a badge. In an unknown state, nobody can pay. */
export type Standing = 'earned' | 'ready' | 'failed' | 'none' | 'unknown';

/** The states in which there is nothing to buy or start, with the text for the button. */
export const CLOSED_LABELS: Partial<Record<Standing, string>> = {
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
export function toBadgeDetail(reply: Reply | null) {
  const state = text(record(reply?.user_badge).state);
  return {
    badge: reply?.badge ? toBadge(reply.badge) : undefined,
    standing: STANDINGS.get(state) ?? 'unknown',
  };
}

export const readBadgeDetail = async (badgeId: number) =>
  toBadgeDetail(requireReply(await api.getBadgeDetail(badgeId)));

export const badgeFrom = ({ badgeId, badgeName }: RouteParams) => ({
  badgeId: number(badgeId) || 1,
  badgeName: text(badgeName) || 'Badge',
});
