/*
 * Keeps a log of staff actions in the shared world state and turns its end into rows for display.
 * `noteActivity` appends an entry stamped with a new ID and the world's clock, and
 * `recentActivity` reads the last entries back. An entry stores the record's name but only the ID
 * of the staff member, so a record keeps the name it had at the time, while the staff name is
 * looked up on reading. `pastActivity` fills the log through the same `noteActivity`.
 */
import { accountById, sampleAccount } from '@/local-server/areas/accounts';
import { merchantById } from '@/local-server/areas/shops';
import type { Merchant } from '@/local-server/areas/shops/state';
import type { Past } from '@/local-server/kernel/area';
import { newId } from '@/local-server/kernel/ids';
import type { Account, World } from '@/local-server/kernel/world';
import { toServerTime } from '@/utils/time';

type Action =
  | `merchant_${'created' | 'edited' | 'submitted' | 'approved' | 'changes_requested' | 'pause' | 'reactivate'}`
  | `listing_${'created' | 'edited' | 'pause' | 'resume' | 'publish' | 'archive' | 'restore' | 'duplicated'}`
  | `order_${'preparing' | 'ready' | 'collected' | 'resolve' | 'cancel' | 'refunded'}`
  /** The app shows these texts unchanged. */
  | `Earn ${'claim paid' | 'claim rejected' | 'payment reversed'}`
  | `View count ${'paid' | 'rejected'}`
  | `Store change ${'approved' | 'rejected'}`
  | `Report ${'dismissed' | 'acted on'}`
  | 'Flags cleared';

const MODELS = {
  merchant: 'community.merchant',
  listing: 'community.item',
  order: 'community.order',
  member: 'res.users',
} as const;

interface Entry {
  id: number;
  action: Action;
  model: (typeof MODELS)[keyof typeof MODELS];
  recordId: number;
  /**
   * One of the values of `MODELS`, not its keys: an entry for a shop holds 'community.merchant'.
   */
  name: string;
  byId: number;
  at: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    console: {
      /** What staff did, newest last. */
      activity: Entry[];
    };
  }
}

/** Records what a member of staff did in the console. */
export function noteActivity(
  world: World,
  staff: Account,
  action: Action,
  [kind, { id, name }]: [kind: keyof typeof MODELS, record: { id: number; name: string }],
): void {
  world.state.console.activity.push({
    id: newId(world),
    action,
    model: MODELS[kind],
    recordId: id,
    name,
    byId: staff.id,
    at: world.now(),
  });
}

/**
 * Relies on entries being appended in time order. With 25 entries, `slice` copies entries 6 to 25
 * and `reverse` puts 25 first, without changing the stored log. An account that isn't found gives
 * an empty name.
 */
export const recentActivity = (world: World) =>
  world.state.console.activity
    .slice(-20)
    .reverse()
    .map((entry) => ({
      id: entry.id,
      action: entry.action,
      res_model: entry.model,
      res_id: entry.recordId,
      res_name: entry.name,
      by: accountById(world, entry.byId)?.name ?? '',
      at: toServerTime(entry.at),
    }));

const pastApproval = (daysAgo: number, merchantId: number): Past => [
  daysAgo,
  (world) => {
    // The cast relies on shops 1 to 3 being seeded already: `noteActivity` would throw when it
    // destructures an undefined record.
    const merchant = merchantById(world, merchantId) as Merchant;
    noteActivity(world, sampleAccount(world, 'staff'), 'merchant_approved', ['merchant', merchant]);
  },
];

/** Approvals of the latest seeded shops. */
export const pastActivity: Past[] = [pastApproval(67, 3), pastApproval(58, 2), pastApproval(49, 1)];
