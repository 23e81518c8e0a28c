import { area } from '../kernel/area';
import { DAY } from '../kernel/days';
import { newId } from '../kernel/ids';
import { idParam, textParam } from '../kernel/params';
import { member, Refusal, type RpcRoutes } from '../kernel/routes';
import type { World } from '../kernel/world';
import { enrolRefused } from './learning/enrolments';
import { move } from './money';
import { type Prompt, payable } from './payments';
import { TIERS, type TierCode, tierOf } from './rewards';
import { potOf } from './wallet';

const MONTH_MS = 30 * DAY;
/** Who asks again this soon has not heard that it was bought. */
const REPEAT_MS = 5 * 60_000;

interface Purchase {
  tier: TierCode;
  /** Cents of the member's task earnings, which pay first. */
  earnings: number;
}

function begin(world: World, userId: number, id: number, { tier, earnings }: Purchase): void {
  const { memberships } = world.state;
  const why = `${nameOf(tier)} membership`;
  if (earnings > 0) move(world, `cash task ${userId}`, 'fees usd', earnings, why);
  const others = memberships.filter((known) => known.userId !== userId);
  const begun = { userId, tier, endsAt: world.now() + MONTH_MS, purchase: id };
  world.state.memberships = [...others, begun];
  enrolRefused(world, userId);
}

const prompts = payable<Purchase>('membership', {
  paid(world, { userId, id, about }) {
    // The earnings may have paid while the prompt lay on the phone, or another plan begun.
    refuseSecond(world, userId, about.tier);
    const later = heldBy(world, userId)?.purchase ?? 0;
    if (later > id) throw new Refusal('already_active', 'You have chosen another plan since.');
    begin(world, userId, id, about);
  },
});

function refuseSecond(world: World, userId: number, code: TierCode): void {
  const { code: held, name } = tierOf(world, userId);
  if (held === code) throw new Refusal('already_active', `You already have ${name}.`);
  // The lesser plan would end the better one that is paid for.
  if (priceOf(held) > priceOf(code)) {
    throw new Refusal(
      'already_active',
      `You have ${name}, which is more. Choose again when it ends.`,
    );
  }
}

const heldBy = (world: World, userId: number) =>
  world.state.memberships.find((known) => known.userId === userId && known.endsAt > world.now());

/** The purchase whose answer the member may not have got. */
const justBought = (world: World, userId: number, tier: TierCode): number | undefined =>
  world.state.memberships.find(
    (known) =>
      known.userId === userId &&
      known.tier === tier &&
      known.endsAt > world.now() + MONTH_MS - REPEAT_MS,
  )?.purchase;

const hadPrompt = (world: World, id: number): boolean =>
  world.state.prompts.some((prompt) => prompt.id === id);

const openPrompts = (world: World, userId: number): Prompt<Purchase>[] =>
  world.state.prompts.filter(
    (prompt): prompt is Prompt<Purchase> =>
      prompt.kind === 'membership' && prompt.userId === userId && prompt.state === 'pending',
  );

/** A prompt that the member can still answer is the same purchase. One for another plan ends. */
function openPrompt(world: World, userId: number, tier: TierCode): Prompt | undefined {
  const open = openPrompts(world, userId);
  for (const { id, about } of open) {
    if (about.tier !== tier) prompts.cancel(world, userId, id);
  }
  return open.find(({ about }) => about.tier === tier);
}

const nameOf = (code: TierCode): string => TIERS.find((tier) => tier.code === code)?.name ?? '';

/** Dollars. */
const priceOf = (code: TierCode): number =>
  TIERS.find((tier) => tier.code === code)?.price_usd ?? 0;

const routes: RpcRoutes = {
  '/api/v1/membership/purchase': member(({ world, caller }, params) => {
    const code = textParam(params, 'tier_code');
    const phone = textParam(params, 'phone');
    const tier = TIERS.find((known) => known.code === code && !known.is_free);
    if (!tier) throw new Refusal('tier_not_found', 'That membership can’t be bought.');
    const bought = justBought(world, caller.id, tier.code);
    if (bought !== undefined) {
      const covered = !hadPrompt(world, bought);
      return { ok: true, membership_id: bought, covered_by_earnings: covered, reused: true };
    }
    refuseSecond(world, caller.id, tier.code);
    const price = tier.price_usd * 100;
    const earnings = Math.min(price, potOf(world, caller.id, 'task'));
    if (earnings === price) {
      const id = newId(world);
      begin(world, caller.id, id, { tier: tier.code, earnings });
      return { ok: true, membership_id: id, covered_by_earnings: true, reused: false };
    }
    const open = openPrompt(world, caller.id, tier.code);
    const amount = Math.max(1, Math.round(((price - earnings) * tier.price_kes) / price));
    const about = { tier: tier.code, earnings };
    const prompt = open
      ? prompts.askAgain(world, caller.id, open.id, phone)
      : prompts.ask(world, caller.id, { phone, amount, what: `${tier.name} membership`, about });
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
    const held = heldBy(world, caller.id);
    // What the earnings paid had no prompt.
    if (held?.purchase === id && !hadPrompt(world, id)) {
      const price = priceOf(held.tier);
      return {
        ok: true,
        state: 'active',
        payment_state: 'paid',
        receipt: '',
        earnings_drawn: price,
        invoice_total: price,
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
      invoice_total: priceOf(about.tier),
    };
  }),
};

export default area({ routes });
