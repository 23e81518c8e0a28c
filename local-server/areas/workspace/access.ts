import type { Wire } from '../../../utils/json';
import { type MemberCall, member, Refusal, type RpcRoute } from '../../kernel/routes';
import type { World } from '../../kernel/world';
import type { Merchant } from '../market/state';

export type Role = 'owner' | 'staff';

/** What a member is to the shop that they run. */
export interface Place {
  merchant: Merchant;
  role: Role;
}

export function placeOf(world: World, userId: number): Place | undefined {
  const merchant = world.state.market.merchants.find(({ ownerId }) => ownerId === userId);
  return merchant && { merchant, role: 'owner' };
}

export interface ShopCall extends MemberCall, Place {}

type Run = (call: ShopCall, params: Wire) => unknown;

/** A route of the workspace: it can only be made by one of the two below. */
export interface ShopRoute {
  readonly who: Role[];
  readonly run: Run;
}

/** For what moves money, what members pay, and what the shop says of itself. */
export const ownerOnly = (run: Run): ShopRoute => ({ who: ['owner'], run });

export const ownerAndStaff = (run: Run): ShopRoute => ({ who: ['owner', 'staff'], run });

/** By the end of their path. */
export type ShopRoutes = Record<string, ShopRoute>;

export const guarded = ({ who, run }: ShopRoute): RpcRoute =>
  member((call, params) => {
    const place = placeOf(call.world, call.caller.id);
    if (!place) throw new Refusal('not_merchant', 'You have no shop on Brivano yet.');
    if (!who.includes(place.role)) {
      throw new Refusal('owner_only', 'Only the owner of the shop can do that.');
    }
    return run({ ...call, ...place }, params);
  });
