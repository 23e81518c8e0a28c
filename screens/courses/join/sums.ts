import { billOf, type MembershipTier, type Plans } from '@/member-frame/data/memberships';
import { courseIdIn } from '@/screens/courses/courseIdIn';
import { number, text } from '@/utils/json';
import type { RouteParams } from '@/utils/routes';

const USUAL_RATE = 130;

export type Due = ReturnType<typeof dueFor>;

/** Returns the amount to pay with M-Pesa, in dollars and shillings. */
export function dueFor(plans: Plans, tier: MembershipTier) {
  const { priceUsd, priceKes } = tier;
  const { dueUsd } = billOf(plans, tier);
  const rate = priceUsd > 0 && priceKes !== 0 ? priceKes / priceUsd : USUAL_RATE;
  return { priceUsd, dueUsd, dueKes: Math.round(dueUsd * rate * 100) / 100, rate };
}

export const rateInWords = (rate: number) => `$1 = KSh ${Math.round(rate)}`;

/** Returns the details that each page after the purchase passes on to the next. */
export const orderIn = (params: RouteParams) => ({
  courseId: courseIdIn(params),
  courseName: text(params.courseName),
  lessons: number(params.lessons),
  tierName: text(params.tierName),
  priceUsd: number(params.priceUsd),
  dueUsd: number(params.dueUsd),
  dueKes: number(params.dueKes),
  rate: number(params.rate) || USUAL_RATE,
  covered: params.covered === true,
});
