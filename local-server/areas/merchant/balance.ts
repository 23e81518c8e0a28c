/*
 * Sells the owner of a shop diamonds for offers, paid by M-Pesa or from the shop's earnings, and
 * shows the balance with its history. Both ways end in `addTopUp`, which enters the purchase in
 * the shop's pool: earnings do so at once, a prompt only when `onPaid` runs. Until then a payment
 * exists only as a prompt, so the history joins unpaid prompts with pool moves. Amounts are whole
 * shillings here and become cents only for `moveMoney`.
 */
import { moveMoney, shillings } from '@/local-server/areas/money';
import { addPayments, type Prompt } from '@/local-server/areas/payments';
import { earningsOf } from '@/local-server/areas/payouts';
import { itemById, merchantById, offerById } from '@/local-server/areas/shops';
import { DIAMOND_KES } from '@/local-server/areas/shops/offers';
import { changePool, poolMoves, poolOf } from '@/local-server/areas/shops/pool';
import type { PoolMove } from '@/local-server/areas/shops/state';
import { choiceParam, idParam, numberParam, requiredText } from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { toServerTime } from '@/utils/time';
import { ownerOnly, type ShopCall, type ShopRoutes } from './access';

/**
 * In shillings. Both limits can be chosen themselves.
 */
const MIN_TOPUP = 100;
const MAX_TOPUP = 250_000;
const CENTS = 100;
/**
 * `unpaidPrompts` finds this file's prompts by this value, so it must be the one given to
 * `addPayments`.
 */
const KIND = 'offer balance';
const WHY = 'Diamonds for offers';

/**
 * Kept with the prompt, which belongs to a user: it tells `onPaid` which shop gets the diamonds.
 */
interface About {
  merchantId: number;
}

/** Rounded down, because part of a diamond can't be spent. */
const diamondsFor = (shillings: number): number => Math.floor(shillings / DIAMOND_KES);

/**
 * Only a prompt passes its `id`. Without one, the key is left out of the move altogether, not set
 * to undefined.
 */
function addTopUp(
  world: World,
  merchantId: number,
  paid: NonNullable<PoolMove['paid']>,
  id?: number,
) {
  const diamonds = diamondsFor(paid.amount);
  return changePool(world, merchantId, { ...(id && { id }), kind: 'topup', diamonds, paid });
}

const topUp = addPayments<About>(KIND, {
  onPaid(world, { id, amount, about }) {
    moveMoney(world, 'outside kes', 'fees kes', amount * CENTS, WHY);
    // With the same id, these diamonds replace the pending payment in the history.
    addTopUp(world, about.merchantId, { method: 'mpesa', amount }, id);
  },
});

/** The shop's earnings in whole shillings. */
const wholeEarnings = (world: World, merchantId: number): number =>
  Math.floor(earningsOf(world, merchantId));

/**
 * Paid prompts are left out because `onPaid` has entered them in the pool, and they would show
 * twice. The kind is compared before `about` is read, since prompts of other kinds carry other
 * data.
 */
const unpaidPrompts = (world: World, merchantId: number): Prompt[] =>
  world.state.prompts.filter(
    ({ kind, state, about }) =>
      kind === KIND && state !== 'paid' && (about as About).merchantId === merchantId,
  );

/**
 * Prompt states in the words of the history, where a finished pool move is also 'done'.
 */
const STATE = { pending: 'pending', paid: 'done', failed: 'failed' } as const;

function balanceReply(world: World, merchantId: number) {
  const payments = unpaidPrompts(world, merchantId).map(({ id, state, amount, sentAt }) => ({
    id,
    kind: 'topup',
    diamonds: diamondsFor(amount),
    state: STATE[state],
    method: 'mpesa',
    amount_kes: amount,
    at: sentAt,
    offer: '',
  }));
  // Pool moves are finished, so their state is fixed. The offer's name stays empty if no offer or
  // item is found.
  const moves = poolMoves(world, merchantId).map(({ id, kind, diamonds, at, offerId, paid }) => ({
    id,
    kind,
    diamonds,
    state: 'done',
    method: paid?.method ?? '',
    amount_kes: paid?.amount ?? 0,
    at,
    offer: itemById(world, offerById(world, offerId ?? 0)?.itemId ?? 0)?.name ?? '',
  }));
  // The history runs from new to old, and the higher id comes first at equal times. Sorting
  // subtracts the times, so it has to happen before `toServerTime` converts them.
  return {
    diamonds: poolOf(world, merchantId),
    diamond_kes: DIAMOND_KES,
    min_topup_kes: MIN_TOPUP,
    earnings_kes: wholeEarnings(world, merchantId),
    ...extraFields({ shop_paused: merchantById(world, merchantId)?.state === 'suspended' }),
    history: [...payments, ...moves]
      .sort((a, b) => b.at - a.at || b.id - a.id)
      .map((entry) => ({ ...entry, at: toServerTime(entry.at) })),
  };
}

/**
 * Adds no diamonds itself: the number returned is what the amount buys once it is paid. The prompt
 * is sent for the caller, so the status route looks it up by the caller's id too.
 */
function startPayment({ world, caller, merchant }: ShopCall, amount: number, phone: string) {
  const about = { merchantId: merchant.id };
  const charge = { phone, amount, what: 'diamonds for your offers', about };
  const { id, state } = topUp.sendPrompt(world, caller.id, charge);
  return { id, state: STATE[state], diamonds: diamondsFor(amount) };
}

function payFromEarnings({ world, merchant: { id } }: ShopCall, amount: number) {
  // Earnings of KSh 350.75 allow 350 at most. The check comes before the move, so a refusal
  // changes neither the money nor the pool.
  const max = wholeEarnings(world, id);
  if (amount > max) {
    throw new Refusal('earnings', `You can use up to ${shillings(max)}.`);
  }
  moveMoney(world, `shop ${id}`, 'fees kes', amount * CENTS, WHY);
  const entry = addTopUp(world, id, { method: 'earnings', amount });
  return { id: entry.id, state: 'done', diamonds: entry.diamonds };
}

export const offerBalanceRoutes: ShopRoutes = {
  '/offer-balance': ownerOnly(({ world, merchant }) => ({
    success: true,
    balance: balanceReply(world, merchant.id),
  })),

  '/offer-balance/topup': ownerOnly((call, params) => {
    // A missing amount becomes 0, which the minimum then refuses.
    const amount = numberParam(params, 'amount_kes') ?? 0;
    const method = choiceParam(params, 'method', ['mpesa', 'earnings']);
    if (!Number.isInteger(amount) || amount < MIN_TOPUP || amount > MAX_TOPUP) {
      const max = MAX_TOPUP.toLocaleString('en');
      throw new Refusal('invalid_amount', `Choose a whole amount from KSh ${MIN_TOPUP} to ${max}.`);
    }
    // The phone is read only for M-Pesa, so paying from earnings works without one.
    const txn =
      method === 'earnings'
        ? payFromEarnings(call, amount)
        : startPayment(call, amount, requiredText(params, 'phone', 40));
    // Read after the payment has started, so that the reply already contains its effect.
    return { success: true, txn, balance: balanceReply(call.world, call.merchant.id) };
  }),

  '/offer-balance/status': ownerOnly(({ world, caller, merchant }, params) => {
    const { id, state, amount } = topUp.check(world, caller.id, idParam(params, 'txn_id'));
    const txn = { id, state: STATE[state], diamonds: diamondsFor(amount) };
    return { success: true, txn, balance: balanceReply(world, merchant.id) };
  }),
};
