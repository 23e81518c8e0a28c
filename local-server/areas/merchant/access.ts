import { TOO_MANY_TRIES } from '@/local-server/areas/accounts';
import { jobOf, type Role } from '@/local-server/areas/shops/merchants';
import { type MemberCall, member, Refusal, type RpcRoute } from '@/local-server/kernel/routes';
import type { Wire } from '@/utils/json';

type Workplace = NonNullable<ReturnType<typeof jobOf>>;

/** What a route of the merchant portal gets: the caller, their shop, and their role in it. */
export interface ShopCall extends MemberCall, Workplace {}

type Run = (call: ShopCall, params: Wire) => unknown;

/** A route of the merchant portal. Only `ownerOnly` and `ownerAndStaff` make one. */
interface ShopRoute {
  readonly roles: Role[];
  readonly run: Run;
}

/** For routes that show or move money, set offers, or change the shop's own details. */
export const ownerOnly = (run: Run): ShopRoute => ({ roles: ['owner'], run });

export const ownerAndStaff = (run: Run): ShopRoute => ({ roles: ['owner', 'staff'], run });

/** Keyed by the end of their path. */
export type ShopRoutes = Record<string, ShopRoute>;

export const shopRoute = ({ roles, run }: ShopRoute): RpcRoute =>
  member(async (call, params) => {
    const workplace = jobOf(call.world, call.caller.id);
    if (!workplace) throw new Refusal('not_merchant', 'You don’t work in a shop on Brivano.');
    if (!roles.includes(workplace.role)) {
      throw new Refusal('owner_only', 'Only the owner of the shop can do that.');
    }
    try {
      return await run({ ...call, ...workplace }, params);
    } catch (error) {
      throw error instanceof Refusal ? withMessage(error) : error;
    }
  });

/**
 * Merchant pages only show `message`, but some refusals have their text in `code`: this moves it.
 */
function withMessage(refusal: Refusal): Refusal {
  const { code, message, details } = refusal;
  if (message) return refusal;
  if (code === 'rate_limit_exceeded') return new Refusal(code, TOO_MANY_TRIES, details);
  return code.includes(' ') ? new Refusal('refused', code, details) : refusal;
}
