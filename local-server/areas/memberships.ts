import { area } from '@/local-server/kernel/area';
import { DAY, endOfDay } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { idParam, textParam } from '@/local-server/kernel/params';
import { isPlain } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { shortDate } from '@/utils/dates';
import { enrolRefused } from './learning/enrolments';
import { membershipOf, TIERS, tierOf } from './membershipTiers';
import { moveMoney } from './money';
import { notify } from './notifications';
import { addPayments, type Prompt } from './payments';
import { potOf } from './wallet';

const MONTH_MS = 30 * DAY;
/** How long before its end a membership can be renewed. Members are notified then. */
const RENEW_MS = 3 * DAY;
/** A purchase that is repeated within this time means that the first reply was lost. */
const REPEAT_MS = 5 * 60_000;

interface Purchase {
  /** Cents of the member's task earnings, which pay first. */
  earnings: number;
}

/** The only membership on sale. */
const [, PLAN] = TIERS;
const PRICE = PLAN.price_usd * 100;

/** Starts or renews a membership. A renewal is added to the time that is left. */
function beginMembership(
  world: World,
  userId: number,
  purchaseId: number,
  { earnings }: Purchase,
): void {
  const { memberships } = world.state;
  const why = `${PLAN.name} membership`;
  if (earnings > 0) moveMoney(world, `cash task ${userId}`, 'fees usd', earnings, why);
  const boughtAt = world.now();
  const endsAt = endOfDay((membershipOf(world, userId)?.endsAt ?? boughtAt) + MONTH_MS);
  const otherMemberships = memberships.filter((one) => one.userId !== userId);
  const membership = { userId, tier: PLAN.code, boughtAt, endsAt, purchase: purchaseId };
  world.state.memberships = [...otherMemberships, membership];
  // Members may have closed the app before they approved the prompt.
  const body = `You paid $${PLAN.price_usd}. It runs until ${shortDate(endsAt)}.`;
  notify(world, userId, 'system', `${why} paid`, body, { url: '/membership' });
  enrolRefused(world, userId);
}

const prompts = addPayments<Purchase>('membership', {
  onPaid(world, { userId, id, about }) {
    // The member may have paid with earnings before they approved the prompt.
    refuseIfActive(world, userId);
    beginMembership(world, userId, id, about);
  },
});

function refuseIfActive(world: World, userId: number): void {
  const membership = membershipOf(world, userId);
  if (!membership || membership.endsAt <= world.now() + RENEW_MS) return;
  const { name } = tierOf(world, userId);
  throw new Refusal('already_active', `You already have ${name}.`);
}

/** Returns the last purchase if it is so recent that its reply may have been lost. */
function recentPurchaseId(world: World, userId: number): number | undefined {
  const last = membershipOf(world, userId);
  return last && last.boughtAt > world.now() - REPEAT_MS ? last.purchase : undefined;
}

const hadPrompt = (world: World, id: number): boolean =>
  world.state.prompts.some((prompt) => prompt.id === id);

/**
 * Returns the prompt that the member can still approve. Buying again continues the same purchase.
 */
const openPrompt = (world: World, userId: number): Prompt | undefined =>
  prompts.of(world, userId).find(({ state }) => state === 'pending');

/** Notifies members before and after their membership ends. It is only renewed if they confirm. */
function catchUp(world: World): void {
  for (const membership of world.state.memberships) {
    const left = membership.endsAt - world.now();
    const notice = left > 0 ? 'soon' : 'ended';
    if (left > RENEW_MS || membership.told === notice) continue;
    membership.told = notice;
    const title =
      left > 0
        ? `Confirm your renewal by ${shortDate(membership.endsAt)}`
        : 'Your membership has ended';
    const url = `/community-course-checkout?tierCode=${PLAN.code}`;
    const words = `${PLAN.name} is $${PLAN.price_usd} for another month. Your Task Earnings are applied first.`;
    notify(world, membership.userId, 'system', title, words, { url });
  }
}

const rpcRoutes: RpcRoutes = {
  '/api/v1/membership/purchase': member(({ world, caller }, params) => {
    const phone = textParam(params, 'phone');
    if (textParam(params, 'tier_code') !== PLAN.code) {
      throw new Refusal('tier_not_found', 'That membership can’t be bought.');
    }
    const recentId = isPlain() ? undefined : recentPurchaseId(world, caller.id);
    if (recentId !== undefined) {
      const isCovered = !hadPrompt(world, recentId);
      return { ok: true, membership_id: recentId, covered_by_earnings: isCovered, reused: true };
    }
    refuseIfActive(world, caller.id);
    const earnings = Math.min(PRICE, potOf(world, caller.id, 'task'));
    if (earnings === PRICE) {
      const id = newId(world);
      beginMembership(world, caller.id, id, { earnings });
      return { ok: true, membership_id: id, covered_by_earnings: true, reused: false };
    }
    const existing = isPlain() ? undefined : openPrompt(world, caller.id);
    const amount = Math.max(1, Math.round(((PRICE - earnings) * PLAN.price_kes) / PRICE));
    const charge = { phone, amount, about: { earnings } };
    const prompt = existing
      ? prompts.resendPrompt(world, caller.id, existing.id, charge)
      : prompts.sendPrompt(world, caller.id, { ...charge, what: `${PLAN.name} membership` });
    return {
      ok: true,
      membership_id: prompt.id,
      covered_by_earnings: false,
      reused: existing !== undefined,
      message: existing ? 'Prompt sent again — check your phone.' : '',
    };
  }),

  '/api/v1/membership/purchase/status': member(({ world, caller }, params) => {
    const id = idParam(params, 'membership_id');
    // A purchase that was paid with earnings has no prompt.
    if (membershipOf(world, caller.id)?.purchase === id && !hadPrompt(world, id)) {
      return {
        ok: true,
        state: 'active',
        payment_state: 'paid',
        receipt: '',
        earnings_drawn: PLAN.price_usd,
        invoice_total: PLAN.price_usd,
      };
    }
    const { state, reason, message, receipt, about } = prompts.check(world, caller.id, id);
    return {
      ok: true,
      state: state === 'paid' ? 'active' : 'pending',
      payment_state: reason === 'cancelled' ? 'cancelled' : state,
      payment_message: message,
      receipt,
      earnings_drawn: state === 'paid' ? about.earnings / 100 : 0,
      invoice_total: PLAN.price_usd,
    };
  }),
};

export default area({ rpcRoutes, catchUp });
