import type { Wire } from '../../../utils/json';
import { type MemberCall, member, Refusal, type RpcRoute } from '../../kernel/routes';
import { TOO_MANY } from '../accounts';
import { type Role, shopOf } from '../market/merchants';

type Place = NonNullable<ReturnType<typeof shopOf>>;

/** What a route is given: who asks, in which shop, and as what. */
export interface ShopCall extends MemberCall, Place {}

type Run = (call: ShopCall, params: Wire) => unknown;

/** A route of the workspace: it can only be made by one of the two below. */
interface ShopRoute {
  readonly who: Role[];
  readonly run: Run;
}

/** For what moves money, what members pay, and what the shop says of itself. */
export const ownerOnly = (run: Run): ShopRoute => ({ who: ['owner'], run });

export const ownerAndStaff = (run: Run): ShopRoute => ({ who: ['owner', 'staff'], run });

/** By the end of their path. */
export type ShopRoutes = Record<string, ShopRoute>;

export const guarded = ({ who, run }: ShopRoute): RpcRoute =>
  member(async (call, params) => {
    const place = shopOf(call.world, call.caller.id);
    if (!place) throw new Refusal('not_merchant', 'You don’t work in a shop on Brivano.');
    if (!who.includes(place.role)) {
      throw new Refusal('owner_only', 'Only the owner of the shop can do that.');
    }
    try {
      return await run({ ...call, ...place }, params);
    } catch (error) {
      throw error instanceof Refusal ? withWords(error) : error;
    }
  });

/** The workspace reads out messages alone, and some refusals have their words as their code. */
function withWords(refusal: Refusal): Refusal {
  const { code, message, more } = refusal;
  if (message) return refusal;
  if (code === 'rate_limit_exceeded') return new Refusal(code, TOO_MANY, more);
  return code.includes(' ') ? new Refusal('refused', code, more) : refusal;
}
