import { api } from '../../api/backend';
import {
  anyId,
  count,
  flag,
  listOf,
  maybeCount,
  part,
  recordOf,
  texts,
  words,
} from '../../api/fields';
import type { Id } from '../../api/methods/row';
import { list, record, text, type Wire } from '../../utils/json';
import { answered } from '../../utils/reply';
import type { Listed } from '../kit/once';
import { keepOpen, type Prompted, useOpenPayment } from '../kit/payment/openPayment';
import { toSubWallets } from './cash';
import { IF_PROMPTED } from './topups';

export type MembershipTier = ReturnType<typeof toTier>;
export type Plans = ReturnType<typeof toPlans>;

const toTier = recordOf({
  code: words('code'),
  name: words('name'),
  /** A month. */
  priceUsd: count('price_usd'),
  priceKes: count('price_kes'),
  isFree: flag('is_free'),
  isPopular: flag('is_popular'),
  features: listOf('feature_rows', recordOf({ text: words('text'), included: flag('included') })),
  /** Plain texts, for tiers whose features aren't told apart. */
  plainFeatures: ({ feature_rows, features }: Wire) =>
    feature_rows === undefined ? list(features).map((feature) => text(feature)) : [],
  /** The same texts, whether the features are told apart or not. */
  texts: texts('features'),
});

export const toPlans = recordOf({
  tiers: listOf('tiers', toTier),
  currentCode: words('current.code', 'free'),
  currentName: words('current.name', 'Free'),
  /** None where the server names no plan. */
  current: part('current', recordOf({ code: words('code'), name: words('name') })),
  /** Dollars earned from tasks, which pay first. */
  earningsUsd: count('earnings.cash_usd'),
  diamonds: maybeCount('earnings.diamonds'),
});

export async function readPlans(): Promise<Plans> {
  const reply = await api.membershipTiers();
  if (!reply) throw new Error('request_failed');
  return toPlans(reply);
}

/** The same for a page that sells them: nothing unless the server vouches for it. */
export async function readOfferedPlans(): Promise<Plans> {
  const reply = record(await api.membershipTiers());
  if (reply.ok !== true) throw new Error(text(reply.error) || 'request_failed');
  return toPlans(reply);
}

/** The cheapest one that the member could buy and doesn't have. */
export function offeredTier({ tiers, currentCode }: Plans): MembershipTier | undefined {
  const [first] = tiers
    .filter(({ isFree, code }) => !isFree && code !== currentCode)
    .sort((one, other) => one.priceUsd - other.priceUsd);
  return first;
}

/** Nothing is charged without another purchase. */
export const termFor = (price: string): string =>
  `Ends after a month; you can renew it for ${price}`;

export function chosenTier(plans: Plans, code: unknown): MembershipTier | undefined {
  return plans.tiers.find((tier) => tier.code === code && !tier.isFree) ?? offeredTier(plans);
}

/** Dollars: what the earnings pay of the price, from which wallet, and what is left for M-Pesa. */
export function billOf({ earningsUsd }: Plans, { priceUsd }: MembershipTier) {
  const applied = Math.min(earningsUsd, priceUsd);
  const drawn = toSubWallets({ task_wallet: earningsUsd });
  return { applied, drawn, due: Math.max(0, priceUsd - applied) };
}

const toPurchase = recordOf({
  id: anyId('membership_id'),
  covered: flag('covered_by_earnings'),
  reused: flag('reused'),
  message: words('message'),
});

const purchaseOf = (tierCode: string) => `membership ${tierCode}`;

interface OpenPurchase extends Prompted {
  phone: string;
  /** What the server said as it sent the prompt. */
  message: string;
}

/** What pays for that plan and is still to be confirmed. */
export const useOpenPurchase = (tierCode: string) =>
  useOpenPayment<OpenPurchase>(purchaseOf(tierCode));

export async function buyMembership(tierCode: string, phone: string) {
  const reply = record(await api.membershipPurchase(tierCode, phone).then(present));
  if (reply.error) throw new Error(text(reply.message) || text(reply.error));
  const purchase = toPurchase(reply);
  const { id: paymentId, covered, message } = purchase;
  if (paymentId && !covered) keepOpen(purchaseOf(tierCode), { paymentId, phone, message });
  return purchase;
}

type Plan = Pick<MembershipTier, 'code' | 'name'>;

/**
 * For the `once` of a purchase, by its plan: one is asked for at a time, on whatever page. The plan
 * becomes the member's own once it is paid, which says nothing of one that is renewed.
 */
export const boughtOnce = {
  name: 'membership',
  told: ({ name }: Plan) =>
    [
      `your request for ${name} membership`,
      'sent',
      'If M-Pesa asks for your PIN, enter it on your phone.',
    ] as const,
  look: async () => [{ id: (await readPlans()).currentCode }],
  mayMiss: true,
  again: IF_PROMPTED,
};

/** For its `find`. */
export const isBought = (fresh: readonly Listed[], { code }: Plan): boolean =>
  fresh.some(({ id }) => id === code);

const present = (reply: unknown) => reply ?? answered(undefined);

export type PurchaseState = ReturnType<typeof toPurchaseState>;

const toPurchaseState = recordOf({
  state: words('state'),
  payment: words('payment_state'),
  message: words('payment_message'),
  receipt: words('receipt'),
  /** Dollars: what the earnings paid of the whole. */
  earningsDrawn: count('earnings_drawn'),
  invoiceTotal: count('invoice_total'),
});

export async function purchaseState(id: Id) {
  const reply = record(await api.membershipPurchaseStatus(id));
  // What can't be read says nothing about the money.
  return toPurchaseState(reply.error ? {} : reply);
}
