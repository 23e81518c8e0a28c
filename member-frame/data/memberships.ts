import { api } from '@/api/backend';
import {
  anyId,
  flag,
  listOf,
  maybeNumberFrom,
  nested,
  numberFrom,
  recordOf,
  textFrom,
  texts,
} from '@/api/fields';
import type { Id } from '@/api/methods/route';
import type { ListEntry } from '@/member-frame/kit/once';
import {
  type PromptedPayment,
  storePendingPayment,
  usePendingPayment,
} from '@/member-frame/kit/payment/pendingPayment';
import { Unconfirmed } from '@/utils/failure';
import { list, record, text, type Wire } from '@/utils/json';
import { toSubWallets } from './cash';

export type MembershipTier = ReturnType<typeof toTier>;
export type Plans = ReturnType<typeof toPlans>;

const toTier = recordOf({
  code: textFrom('code'),
  name: textFrom('name'),
  /** Per month. */
  priceUsd: numberFrom('price_usd'),
  priceKes: numberFrom('price_kes'),
  isFree: flag('is_free'),
  isPopular: flag('is_popular'),
  features: listOf(
    'feature_rows',
    recordOf({ text: textFrom('text'), included: flag('included') }),
  ),
  /** The features as plain texts, if the server doesn't say which ones are included. */
  plainFeatures: ({ feature_rows, features }: Wire) =>
    feature_rows === undefined ? list(features).map((feature) => text(feature)) : [],
  /** All features as plain texts. */
  texts: texts('features'),
});

export const toPlans = recordOf({
  tiers: listOf('tiers', toTier),
  currentCode: textFrom('current.code', 'free'),
  currentName: textFrom('current.name', 'Free'),
  /** Undefined if the server doesn't send the plan. */
  current: nested('current', recordOf({ code: textFrom('code'), name: textFrom('name') })),
  /** Task Earnings in dollars. They pay for a plan before M-Pesa does. */
  earningsUsd: numberFrom('earnings.cash_usd'),
  diamonds: maybeNumberFrom('earnings.diamonds'),
});

export async function readPlans(): Promise<Plans> {
  const reply = await api.membershipTiers();
  if (!reply) throw new Error('request_failed');
  return toPlans(reply);
}

/** Returns the plans for a page that sells them. Throws unless the server marks them as `ok`. */
export async function readOfferedPlans(): Promise<Plans> {
  const reply = record(await api.membershipTiers());
  if (reply.ok !== true) throw new Error(text(reply.error) || 'request_failed');
  return toPlans(reply);
}

/** Returns the cheapest paid plan that the member doesn't have. */
export function findOfferedTier({ tiers, currentCode }: Plans): MembershipTier | undefined {
  const [first] = tiers
    .filter(({ isFree, code }) => !isFree && code !== currentCode)
    .sort((one, other) => one.priceUsd - other.priceUsd);
  return first;
}

export const renewalText = (price: string): string =>
  `Renews at ${price}/month. Available Task Earnings are applied first each month.`;

export function findChosenTier(plans: Plans, code: unknown): MembershipTier | undefined {
  return plans.tiers.find((tier) => tier.code === code && !tier.isFree) ?? findOfferedTier(plans);
}

/** Returns what Task Earnings cover, and what is left for M-Pesa. */
export function billOf({ earningsUsd }: Plans, { priceUsd }: MembershipTier) {
  const coveredUsd = Math.min(earningsUsd, priceUsd);
  const wallets = toSubWallets({ task_wallet: earningsUsd });
  return { coveredUsd, wallets, dueUsd: Math.max(0, priceUsd - coveredUsd) };
}

const toPurchase = recordOf({
  id: anyId('membership_id'),
  covered: flag('covered_by_earnings'),
  reused: flag('reused'),
  message: textFrom('message'),
});

const purchaseName = (tierCode: string) => `membership ${tierCode}`;

interface OpenPurchase extends PromptedPayment {
  phone: string;
  /** The server's message when it sent the prompt. */
  message: string;
}

/** Returns the payment for a plan that isn't confirmed yet. */
export const usePendingPurchase = (tierCode: string) =>
  usePendingPayment<OpenPurchase>(purchaseName(tierCode));

export async function buyMembership(tierCode: string, phone: string) {
  const reply = await api.membershipPurchase(tierCode, phone);
  if (!reply) throw new Unconfirmed();
  if (reply.error) throw new Error(text(reply.message) || text(reply.error));
  const purchase = toPurchase(reply);
  const { id: paymentId, covered, message } = purchase;
  if (paymentId && !covered)
    storePendingPayment(purchaseName(tierCode), { paymentId, phone, message });
  return purchase;
}

type Plan = Pick<MembershipTier, 'code' | 'name'>;

/**
 * For the `once` of a purchase. Only one purchase runs at a time, on all pages together. A new plan
 * shows that a lost request has worked. After a renewal, the plan is the same, so the member is
 * asked.
 */
export const purchaseOnce = {
  name: 'membership',
  describe: ({ name }: Plan) =>
    [
      `your request for ${name} membership`,
      'sent',
      'If M-Pesa asks for your PIN, enter it on your phone.',
    ] as const,
  list: async () => [{ id: (await readPlans()).currentCode }],
  mayMiss: true,
  // There is no prompt if Task Earnings cover the price.
  retryHint:
    'If an M-Pesa prompt appears on your phone, enter your PIN. If none comes, check your wallet before you try again: your Task Earnings may have paid.',
};

/** For the `match` of the same `once`. */
export const isBought = (newEntries: readonly ListEntry[], { code }: Plan): boolean =>
  newEntries.some(({ id }) => id === code);

/**
 * For the `extraText` of the same `once`, if the member has paid. They must not enter a PIN for a
 * second prompt.
 */
export const MEMBERSHIP_IS_ACTIVE = 'Your membership is active.';

export type PurchaseState = ReturnType<typeof toPurchaseState>;

const toPurchaseState = recordOf({
  state: textFrom('state'),
  payment: textFrom('payment_state'),
  message: textFrom('payment_message'),
  receipt: textFrom('receipt'),
  /** What Task Earnings paid of `invoiceTotal`, in dollars. */
  earningsDrawn: numberFrom('earnings_drawn'),
  invoiceTotal: numberFrom('invoice_total'),
});

export async function readPurchaseState(id: Id) {
  const reply = record(await api.membershipPurchaseStatus(id));
  // An error here says nothing about the payment.
  return toPurchaseState(reply.error ? {} : reply);
}
