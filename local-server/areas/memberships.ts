import { shortDate } from '../../utils/dates';
import { area } from '../kernel/area';
import { DAY, endOfDay } from '../kernel/days';
import { newId } from '../kernel/ids';
import { idParam, textParam } from '../kernel/params';
import { isPlain } from '../kernel/plain';
import { member, Refusal, type RpcRoutes } from '../kernel/routes';
import type { World } from '../kernel/world';
import { enrolRefused } from './learning/enrolments';
import { move } from './money';
import { notify } from './notifications';
import { type Prompt, payable } from './payments';
import { membershipOf, TIERS, tierOf } from './rewards';
import { potOf } from './wallet';

const MONTH_MS = 30 * DAY;
/** From then on a membership can be renewed, and its member is told of the end. */
const RENEW_MS = 3 * DAY;
/** A request that comes again this soon means that the first answer got lost. */
const REPEAT_MS = 5 * 60_000;

interface Purchase {
  /** Cents of the member's task earnings, which pay first. */
  earnings: number;
}

/** The one that is on sale. */
const [, PLAN] = TIERS;
const PRICE = PLAN.price_usd * 100;

/** A renewed one goes on where it would have ended. */
function begin(world: World, userId: number, purchase: number, { earnings }: Purchase): void {
  const { memberships } = world.state;
  const why = `${PLAN.name} membership`;
  if (earnings > 0) move(world, `cash task ${userId}`, 'fees usd', earnings, why);
  const boughtAt = world.now();
  const endsAt = endOfDay((membershipOf(world, userId)?.endsAt ?? boughtAt) + MONTH_MS);
  const others = memberships.filter((known) => known.userId !== userId);
  const begun = { userId, tier: PLAN.code, boughtAt, endsAt, purchase };
  world.state.memberships = [...others, begun];
  // Members who closed the app while the prompt lay on the phone hear of it here.
  const paid = `You paid $${PLAN.price_usd}. It runs until ${shortDate(endsAt)}.`;
  notify(world, userId, 'system', `${why} paid`, paid, { url: '/membership' });
  enrolRefused(world, userId);
}

const prompts = payable<Purchase>('membership', {
  paid(world, { userId, id, about }) {
    // The earnings may have paid while the prompt lay on the phone.
    refuseSecond(world, userId);
    begin(world, userId, id, about);
  },
});

function refuseSecond(world: World, userId: number): void {
  const held = membershipOf(world, userId);
  if (!held || held.endsAt <= world.now() + RENEW_MS) return;
  const { name } = tierOf(world, userId);
  throw new Refusal('already_active', `You already have ${name}.`);
}

/** The purchase whose answer the member may not have got. */
function justBought(world: World, userId: number): number | undefined {
  const held = membershipOf(world, userId);
  return held && held.boughtAt > world.now() - REPEAT_MS ? held.purchase : undefined;
}

const hadPrompt = (world: World, id: number): boolean =>
  world.state.prompts.some((prompt) => prompt.id === id);

/** A prompt that the member can still answer is the same purchase. */
const openPrompt = (world: World, userId: number): Prompt | undefined =>
  prompts.of(world, userId).find(({ state }) => state === 'pending');

/** No money moves without a tap: members are told of the end, and led to where they can renew. */
function catchUp(world: World): void {
  for (const held of world.state.memberships) {
    const left = held.endsAt - world.now();
    const due = left > 0 ? 'soon' : 'ended';
    if (left > RENEW_MS || held.told === due) continue;
    held.told = due;
    const when = left > 0 ? `ends on ${shortDate(held.endsAt)}` : 'has ended';
    const url = `/community-course-checkout?tierCode=${PLAN.code}`;
    const offer = `${PLAN.name} is $${PLAN.price_usd} for another month. Your task earnings pay first.`;
    notify(world, held.userId, 'system', `Your membership ${when}`, offer, { url });
  }
}

const routes: RpcRoutes = {
  '/api/v1/membership/purchase': member(({ world, caller }, params) => {
    const phone = textParam(params, 'phone');
    if (textParam(params, 'tier_code') !== PLAN.code) {
      throw new Refusal('tier_not_found', 'That membership can’t be bought.');
    }
    const bought = isPlain() ? undefined : justBought(world, caller.id);
    if (bought !== undefined) {
      const covered = !hadPrompt(world, bought);
      return { ok: true, membership_id: bought, covered_by_earnings: covered, reused: true };
    }
    refuseSecond(world, caller.id);
    const earnings = Math.min(PRICE, potOf(world, caller.id, 'task'));
    if (earnings === PRICE) {
      const id = newId(world);
      begin(world, caller.id, id, { earnings });
      return { ok: true, membership_id: id, covered_by_earnings: true, reused: false };
    }
    const open = isPlain() ? undefined : openPrompt(world, caller.id);
    const amount = Math.max(1, Math.round(((PRICE - earnings) * PLAN.price_kes) / PRICE));
    const asking = { phone, amount, about: { earnings } };
    const prompt = open
      ? prompts.askAgain(world, caller.id, open.id, asking)
      : prompts.ask(world, caller.id, { ...asking, what: `${PLAN.name} membership` });
    return {
      ok: true,
      membership_id: prompt.id,
      covered_by_earnings: false,
      reused: open !== undefined,
      message: open ? 'Prompt sent again — check your phone.' : '',
    };
  }),

  '/api/v1/membership/purchase/status': member(({ world, caller }, params) => {
    const id = idParam(params, 'membership_id');
    // What the earnings paid had no prompt.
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

export default area({ routes, catchUp });
