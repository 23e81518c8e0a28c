/*
 * Works out how a membership plan is presented and priced: its colours and icon, its feature list,
 * its price text, the plans to put forward, and the shillings to pay. The functions keep no state
 * and leave the plans they receive unchanged.
 */
import type { MembershipTier, Plans } from '@/member-frame/data/memberships';
import type { IconName } from '@/platform/Icon';
import { c } from '@/theme/tokens';
import { formatWhole } from '@/utils/currency';
import { lookUp } from '@/utils/lookUp';

interface Look {
  tone: `#${string}`;
  ink: `#${string}`;
  soft: string;
  icon: IconName;
}

const LOOKS: Readonly<Record<string, Look>> = {
  free: { tone: c.blue, ink: c.blue, soft: c.blueSoft, icon: 'enter-outline' },
  standard: { tone: c.green, ink: c.green, soft: c.greenSoft, icon: 'briefcase' },
  premium: { tone: c.orange, ink: c.goldDark, soft: c.orangeSoft, icon: 'trophy' },
};

/**
 * Used for a plan code without an entry in `LOOKS`, so a new plan still gets colours and an icon.
 */
const OTHER: Look = { tone: c.muted, ink: c.muted, soft: c.chip, icon: 'ticket-outline' };

export const styleFor = ({ code }: MembershipTier): Look => lookUp(LOOKS, code) ?? OTHER;

/**
 * Structured features win. Plain texts serve as the fallback, and each of them counts as included.
 */
export const featuresOf = ({ features, texts }: MembershipTier) =>
  features.length > 0 ? features : texts.map((text) => ({ text, included: true }));

/** Returns an amount such as "$5" or "$4.50". */
export const usd = (amount: number): string =>
  Number.isInteger(amount) ? `$${formatWhole(amount)}` : usdCents(amount);

export const usdCents = (amount: number): string => `$${amount.toFixed(2)}`;

/**
 * `filter` returns a new array, which lets `cheapestOf` sort it in place without reordering
 * `plans.tiers`.
 */
const paidTiersOf = ({ tiers }: Plans) => tiers.filter(({ isFree }) => !isFree);

export function cheapestOf(plans: Plans): MembershipTier | undefined {
  const [cheapest] = paidTiersOf(plans).sort((one, other) => one.priceUsd - other.priceUsd);
  return cheapest;
}

/** Returns the plan that the page uses as an example of how earnings pay. */
export function exampleOf(plans: Plans): MembershipTier | undefined {
  const paidTiers = paidTiersOf(plans);
  // Prefers a paid plan the member doesn't have yet. If their plan is the sole paid one, that plan
  // is the example, and without paid plans the result is undefined.
  return paidTiers.find(({ code }) => code !== plans.current?.code) ?? paidTiers[0];
}

/** Returns the whole shillings that M-Pesa asks for, for an amount due in dollars. */
export function shillingsFor({ priceUsd, priceKes }: MembershipTier, due: number): number {
  // The rate comes from the plan's own two prices, so 650 / 5 makes $3 cost 390 shillings. A price
  // of 0 would otherwise divide by zero. Any amount above 0 costs at least 1 shilling.
  const rate = priceUsd > 0 ? priceKes / priceUsd : 0;
  return due > 0 ? Math.max(1, Math.round(due * rate)) : 0;
}
