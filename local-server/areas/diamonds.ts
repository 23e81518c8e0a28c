import { area } from '@/local-server/kernel/area';
import { DAY, timeWithZone } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { pageParams } from '@/local-server/kernel/params';
import { extraFields, isPlain } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { toServerTime } from '@/utils/time';
import { hasLeft } from './accounts';
import { notify } from './notifications';

/**
 * One ledger has every kind of coin: earned diamonds, Gold ("promo") and Silver. Silver pays only
 * for practice, and isn't part of a member's diamonds.
 */
type Bucket = 'earned' | 'promo' | 'archived' | 'silver';

const GOLD_LIFE_MS = 30 * DAY;

/** One movement of diamonds. A member's balance is the sum of their entries. */
export interface Entry {
  id: number;
  userId: number;
  bucket: Bucket;
  /** Negative for diamonds that were taken away. */
  amount: number;
  why: string;
  /** The kind of movement in the member's history, such as "earn_quiz". */
  type?: string;
  at: number;
  /** How many of these diamonds the member still has. */
  left: number;
  /** When the remaining diamonds expire (Gold) or are archived (claimed from another member). */
  endsAt?: number;
  /** The member was notified that the remaining diamonds expire soon. */
  told?: boolean;
  /** The transfer that brought them. */
  transferId?: number;
  /**
   * The first entry of the same payment. A payment has several entries if its diamonds expire at
   * different times, but the history shows it as one movement.
   */
  withId?: number;
}

/**
 * Diamonds that were taken together, with their expiry times and the transfers that brought them.
 */
export type Parts = ({ amount: number } & Pick<Entry, 'endsAt' | 'transferId'>)[];

export interface Transfer {
  id: number;
  /** The sender's idempotency key, so that one confirmation makes only one transfer. */
  key: string;
  fromId: number;
  toId: number;
  amount: number;
  fee: number;
  note: string;
  state: 'pending' | 'claimed' | 'archived' | 'expired' | 'cancelled';
  createdAt: number;
  expiresAt: number;
  claimedAt?: number;
  returnedAt?: number;
  archivedAt?: number;
  archivedAmount: number;
  parts: Parts;
}

declare module '@/local-server/kernel/world' {
  interface State {
    diamonds: {
      entries: Entry[];
      transfers: Transfer[];
    };
  }
}

export function bucketBalance(world: World, userId: number, bucket: Bucket): number {
  return world.state.diamonds.entries
    .filter((entry) => entry.userId === userId && entry.bucket === bucket)
    .reduce((total, entry) => total + entry.amount, 0);
}

export function balanceOf(world: World, userId: number) {
  settleDiamonds(world);
  const earned = bucketBalance(world, userId, 'earned');
  const promo = bucketBalance(world, userId, 'promo');
  return {
    earned,
    promo,
    archived: bucketBalance(world, userId, 'archived'),
    total: earned + promo,
  };
}

/** Adds diamonds, except to deleted accounts. */
export function addDiamonds(
  world: World,
  userId: number,
  amount: number,
  why: string,
  details: Partial<Pick<Entry, 'bucket' | 'endsAt' | 'at' | 'type' | 'transferId' | 'withId'>> = {},
): Entry {
  if (!Number.isInteger(amount) || amount < 0) throw new Refusal('invalid_params');
  const { bucket = 'earned', at = world.now(), type, transferId, withId } = details;
  const { endsAt = bucket === 'promo' ? at + GOLD_LIFE_MS : undefined } = details;
  const entry: Entry = { id: newId(world), userId, bucket, amount, why, at, left: amount };
  if (endsAt !== undefined) entry.endsAt = endsAt;
  if (type) entry.type = type;
  if (transferId) entry.transferId = transferId;
  if (withId) entry.withId = withId;
  if (!hasLeft(world, userId)) world.state.diamonds.entries.push(entry);
  return entry;
}

/** Takes diamonds, starting with those that expire first. Throws if there are too few. */
export function takeDiamonds(
  world: World,
  userId: number,
  amount: number,
  why: string,
  bucket: Bucket = 'earned',
  type = 'spend',
): Parts {
  settleDiamonds(world);
  if (!Number.isInteger(amount) || amount < 0) throw new Refusal('invalid_params');
  if (bucketBalance(world, userId, bucket) < amount) throw new Refusal('insufficient_diamonds');
  return takeFromBucket(world, userId, amount, why, bucket, type);
}

export type BucketParts = [bucket: Bucket, parts: Parts];

/** Takes a price. With `withBonus`, bonus diamonds pay first, because they expire sooner. */
export function payDiamonds(
  world: World,
  userId: number,
  price: number,
  why: string,
  {
    withBonus = false,
    type = 'spend',
    refusal = new Refusal('You do not have enough diamonds for that.'),
  } = {},
): BucketParts[] {
  const { earned, promo } = balanceOf(world, userId);
  const bonus = withBonus ? Math.min(price, promo) : 0;
  if (earned < price - bonus) throw refusal;
  return [
    ['promo', takeDiamonds(world, userId, bonus, why, 'promo', type)],
    ['earned', takeDiamonds(world, userId, price - bonus, why, 'earned', type)],
  ];
}

/**
 * Gives a member the diamonds that another member paid. Gold stays Gold. The time that the diamonds
 * were held doesn't count towards their expiry.
 */
export function handOverDiamonds(
  world: World,
  paid: BucketParts[],
  userId: number,
  why: string,
  { at = world.now(), heldMs }: { at?: number; heldMs: number },
): void {
  for (const [bucket, parts] of paid) {
    let withId: number | undefined;
    for (const { amount, endsAt, transferId } of parts) {
      const end = endsAt && endsAt + heldMs;
      const details = { at, bucket, endsAt: end, transferId, withId };
      const { id } = addDiamonds(world, userId, amount, why, details);
      withId ??= id;
    }
  }
}

/**
 * Gives back diamonds that were taken. The time that the member couldn't use them doesn't count
 * towards their expiry.
 */
export function returnDiamonds(
  world: World,
  userId: number,
  parts: Parts,
  why: string,
  takenAt: number,
  at = world.now(),
): void {
  handOverDiamonds(world, [['earned', parts]], userId, why, { at, heldMs: at - takenAt });
}

function takeFromBucket(
  world: World,
  userId: number,
  amount: number,
  why: string,
  bucket: Bucket,
  type: string,
): Parts {
  const { entries } = world.state.diamonds;
  const sources = entries
    .filter((entry) => entry.userId === userId && entry.bucket === bucket && entry.left > 0)
    .sort((a, b) => (a.endsAt ?? Number.MAX_VALUE) - (b.endsAt ?? Number.MAX_VALUE));
  const parts: Parts = [];
  let remaining = amount;
  for (const source of sources) {
    const share = Math.min(remaining, source.left);
    if (share === 0) break;
    source.left -= share;
    remaining -= share;
    const { endsAt, transferId } = source;
    parts.push({
      amount: share,
      ...(endsAt !== undefined && { endsAt }),
      ...(transferId && { transferId }),
    });
  }
  if (amount > 0) {
    const at = world.now();
    entries.push({ id: newId(world), userId, bucket, amount: -amount, why, type, at, left: 0 });
  }
  return parts;
}

/** Returns until when a member can claim something. Waiting for a deleted account ends at once. */
export const endOfWaiting = (world: World, toId: number, expiresAt: number): number =>
  hasLeft(world, toId) ? Math.min(expiresAt, world.now()) : expiresAt;

const WARNING_MS = 3 * DAY;

type Warning = (amount: number, date: string) => [title: string, words: string, url: `/${string}`];

const WARNINGS: [Bucket, Warning][] = [
  [
    'promo',
    (amount, date) => [
      `${amount} Gold (bonus diamonds) will expire soon`,
      `Use them before ${date}. Tap to see how.`,
      '/what-is-promo',
    ],
  ],
  [
    'earned',
    (amount, date) => [
      'Diamonds you were sent will expire soon',
      `Use ${amount} of them before ${date}. Tap to see where.`,
      '/community-merchants',
    ],
  ],
];

/**
 * Notifies members of diamonds that expire soon. Many small amounts expire on different days, so
 * one notification covers the next few days.
 */
function warnOfExpiry(world: World, kind: Bucket, describe: Warning): void {
  const openEntries = world.state.diamonds.entries.filter(
    ({ bucket, left, told }) => bucket === kind && left > 0 && !told,
  );
  const endsWithin = (ms: number) => (entry: Entry) =>
    entry.endsAt !== undefined && entry.endsAt <= world.now() + ms;
  for (const userId of new Set(
    openEntries.filter(endsWithin(WARNING_MS)).map((entry) => entry.userId),
  )) {
    const expiringEntries = openEntries
      .filter((entry) => entry.userId === userId)
      .filter(endsWithin(2 * WARNING_MS));
    for (const entry of expiringEntries) entry.told = true;
    const amount = expiringEntries.reduce((total, { left }) => total + left, 0);
    const firstEnd = Math.min(...expiringEntries.map(({ endsAt = 0 }) => endsAt));
    const [title, words, url] = describe(amount, timeWithZone(firstEnd));
    notify(world, userId, 'diamond', title, words, { url });
  }
}

/** Returns the entry of a transfer that still has diamonds and expires first. */
export const remainingEntryOf = ({ state }: World, { id, toId }: Transfer): Entry | undefined =>
  state.diamonds.entries
    .filter(({ transferId, userId, left }) => transferId === id && userId === toId && left > 0)
    .sort((a, b) => (a.endsAt ?? 0) - (b.endsAt ?? 0))[0];

type Settler = (world: World) => void;

const settlers: Settler[] = [];

/**
 * Areas that hold members' diamonds for a limited time register a function here that gives them
 * back when the time is over.
 */
export const beforeSettling = (settler: Settler) => settlers.push(settler);

/** Does what has come due since the last call, because there are no timers. */
export function settleDiamonds(world: World): void {
  for (const settler of settlers) settler(world);
  const now = world.now();
  const { entries, transfers } = world.state.diamonds;
  for (const transfer of transfers) {
    const { state, fromId, toId, amount, parts, createdAt } = transfer;
    const at = endOfWaiting(world, toId, transfer.expiresAt);
    if (state !== 'pending' || at > now) continue;
    transfer.state = 'expired';
    transfer.returnedAt = at;
    returnDiamonds(world, fromId, parts, 'Transfer not claimed in time', createdAt, at);
    const words = `Nobody claimed the ${amount} diamonds that you sent.`;
    notify(world, fromId, 'diamond', 'Your diamonds came back', words, {
      url: '/community-transfers',
    });
  }
  const dueEntries = entries.filter((entry) => entry.left > 0 && (entry.endsAt ?? now + 1) <= now);
  for (const entry of dueEntries) {
    const { userId, bucket, left: amount, endsAt = now, transferId } = entry;
    entry.left = 0;
    const why = bucket === 'promo' ? 'Bonus diamonds expired' : 'Not used in time';
    entries.push({ id: newId(world), userId, bucket, amount: -amount, why, at: endsAt, left: 0 });
    if (bucket !== 'earned') continue;
    addDiamonds(world, userId, amount, 'Archived', { bucket: 'archived', at: endsAt });
    const claimedTransfer = transfers.find(({ id, toId }) => id === transferId && toId === userId);
    if (!claimedTransfer) continue;
    claimedTransfer.archivedAt = endsAt;
    claimedTransfer.archivedAmount += amount;
    if (!remainingEntryOf(world, claimedTransfer)) claimedTransfer.state = 'archived';
  }
  for (const [bucket, describe] of WARNINGS) warnOfExpiry(world, bucket, describe);
}

/**
 * Returns the member's history, latest first. Archived diamonds appear only as expired, because
 * they can't be spent.
 */
function historyOf(world: World, userId: number) {
  settleDiamonds(world);
  const rows = new Map<number, Entry>();
  for (const entry of world.state.diamonds.entries) {
    if (entry.userId !== userId || entry.bucket === 'archived') continue;
    if (isPlain() && entry.bucket === 'silver') continue;
    const { withId = entry.id, amount } = entry;
    const first = rows.get(withId);
    rows.set(withId, first ? { ...first, amount: first.amount + amount } : entry);
  }
  return [...rows.values()]
    .sort((one, other) => other.at - one.at || other.id - one.id)
    .map(({ id, bucket, amount, why, type = '', at }) => ({
      type,
      description: why,
      date: toServerTime(at),
      is_promo: bucket === 'promo',
      amount,
      ...extraFields({ id, is_silver: bucket === 'silver' }),
    }));
}

const rpcRoutes: RpcRoutes = {
  '/api/coin/wallet': member(({ world, caller }) => {
    const { earned, promo, archived, total } = balanceOf(world, caller.id);
    return {
      success: true,
      balance: total,
      balance_earned: earned,
      balance_promo: promo,
      balance_silver: bucketBalance(world, caller.id, 'silver'),
      balance_archived: archived,
    };
  }),

  '/api/coin/transactions': member(({ world, caller }, params) => {
    const { limit, offset } = pageParams(params, 30);
    const rows = historyOf(world, caller.id);
    return { success: true, transactions: rows.slice(offset, offset + limit) };
  }),

  '/api/community/gold-expiry': member(({ world, caller }) => {
    settleDiamonds(world);
    const times = world.state.diamonds.entries
      .filter(({ userId, bucket, left }) => userId === caller.id && bucket === 'promo' && left > 0)
      .flatMap((entry) => entry.endsAt ?? []);
    return { success: true, expiry_date: times.length ? toServerTime(Math.min(...times)) : null };
  }),
};

export default area({
  seed: () => ({ diamonds: { entries: [], transfers: [] } }),
  past: [
    [
      60,
      (world) => {
        for (const id of [11, 12, 14, 15, 17]) {
          addDiamonds(world, id, 100, 'Welcome to Brivano', { type: 'earn_signup' });
        }
      },
    ],
    [
      40,
      (world) => {
        addDiamonds(world, 11, 150, 'Last season', { type: 'earn_quiz' });
      },
    ],
    [
      6,
      (world) => {
        addDiamonds(world, 11, 60, 'Season bonus', { bucket: 'promo' });
      },
    ],
  ],
  rpcRoutes,
  // Members are notified of returned and expiring diamonds even if they don't open the wallet.
  catchUp: settleDiamonds,
});
