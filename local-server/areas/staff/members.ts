/*
 * Answers the staff requests that list members, show one of them and clear their flags. The list
 * goes through filter, search, sort and page in that order, and its total is taken before the page
 * is cut. One map of open flags is built per request and shared by the filter and the rows, which
 * saves scanning all flags again for each member. The detail reply is the list row with more
 * fields, and clearing flags answers with that same detail, read after the change.
 */
import { accountById, hasLeft, members } from '@/local-server/areas/accounts';
import { clearFlags, flagsOf, isOpenFlag } from '@/local-server/areas/flags';
import { daysOpened, lastOpening } from '@/local-server/areas/openings';
import { isPurchase } from '@/local-server/areas/orders/life';
import { jobOf } from '@/local-server/areas/shops/merchants';
import { kenyanDay } from '@/local-server/kernel/days';
import { choiceParam, idParam, pageParams, textParam } from '@/local-server/kernel/params';
import { Refusal, type RpcRoutes, staff } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { toServerTime } from '@/utils/time';
import { noteActivity } from './activity';
import { isWithin } from './scopes';

const PAGE_SIZE = 200;

/** Counts the open flags of each member who hasn't left. Call it once for a whole list. */
export function openFlagCounts(world: World): Map<number, number> {
  // Members without an open flag have no entry, so has() tells whether somebody is flagged and
  // size is the number of flagged members.
  const counts = new Map<number, number>();
  for (const { userId } of world.state.flags.filter(isOpenFlag)) {
    // Flags of somebody who left stay in the state but are not counted.
    if (hasLeft(world, userId)) continue;
    counts.set(userId, (counts.get(userId) ?? 0) + 1);
  }
  return counts;
}

/**
 * The counts are handed in so that a filter can use them without going through the flags for each
 * account.
 */
type MemberFilter = (world: World, account: Account, flagCounts: Map<number, number>) => boolean;

/**
 * Checked with satisfies rather than a type annotation, which keeps the exact keys. The list
 * request takes its accepted filter values from them.
 */
const FILTERS = {
  all: () => true,
  // The same days as in the figure that opens this list.
  new: (world, { joinedAt }) => isWithin(world, '7d')(joinedAt),
  // Compares calendar days in Kenya, not the last 24 hours: somebody who opened the app at 23:50
  // is no longer active at 00:10.
  active: (world, { id }) => {
    const lastOpenedAt = lastOpening(world, id);
    return lastOpenedAt !== undefined && kenyanDay(lastOpenedAt) === kenyanDay(world.now());
  },
  flagged: (_world, { id }, flagCounts) => flagCounts.has(id),
} satisfies Record<string, MemberFilter>;

/**
 * A query made of digits, spaces, hyphens and an optional plus is also tried as a phone number.
 * "0722 000-111" becomes "722000111", which is found in the stored "254722000111", and "+254 722"
 * becomes "254722".
 */
function matcherFor(query: string): (account: Account) => boolean {
  const lowerQuery = query.toLowerCase();
  // Matches the part that is typed, with or without the country code.
  const phone = /^\+?[\d\s-]+$/.test(query) ? query.replace(/\D/g, '').replace(/^0/, '') : '';
  // A query such as "0" or "-" leaves no digits to look for. Without the check for an empty
  // string, includes would then match every account.
  return ({ name, email, phone: accountPhone }) =>
    name.toLowerCase().includes(lowerQuery) ||
    email.toLowerCase().includes(lowerQuery) ||
    (phone !== '' && accountPhone.includes(phone));
}

function memberRow(world: World, account: Account, flagCounts: Map<number, number>) {
  // The login is the email, or the phone if there is none. An empty phone stays empty instead of
  // becoming a lone plus sign.
  const { id, name, email, phone, joinedAt } = account;
  const lastOpenedAt = lastOpening(world, id);
  return {
    id,
    name,
    login: email || phone,
    phone: phone && `+${phone}`,
    joined: toServerTime(joinedAt),
    last_active: lastOpenedAt === undefined ? '' : toServerTime(lastOpenedAt),
    flags: flagCounts.get(id) ?? 0,
    is_merchant: jobOf(world, id)?.role === 'owner',
  };
}

function memberDetail(world: World, account: Account) {
  const { id, phone } = account;
  // Redemptions count once confirmed, and orders if isPurchase accepts them. The flag history is
  // mapped to a new array first, so reversing it does not disturb the one from flagsOf.
  const { orders, redemptions } = world.state;
  return {
    ...memberRow(world, account, openFlagCounts(world)),
    active: account.deletedAt === undefined,
    days_active: daysOpened(world, id),
    phone_verified: phone !== '',
    redemptions: redemptions.made.filter(
      ({ userId, state }) => userId === id && state === 'confirmed',
    ).length,
    orders: orders.filter((order) => order.userId === id && isPurchase(order)).length,
    flag_history: flagsOf(world, id)
      .map((flag) => ({
        id: flag.id,
        reason: flag.reason,
        state: isOpenFlag(flag) ? 'active' : 'cleared',
        notes: flag.notes,
        at: toServerTime(flag.at),
        cleared_at: flag.clearedAt ? toServerTime(flag.clearedAt) : '',
      }))
      .reverse(),
  };
}

/**
 * Throws instead of returning undefined, so the handlers stop before they change anything for an
 * unknown id.
 */
function memberFor(world: World, id: number): Account {
  const account = accountById(world, id);
  if (!account) throw new Refusal('not_found', 'That member could not be found.');
  return account;
}

export const memberRoutes: RpcRoutes = {
  '/api/v1/admin/community/users': staff(({ world }, params) => {
    const query = textParam(params, 'q');
    const filter = choiceParam(params, 'filter', Object.keys(FILTERS) as (keyof typeof FILTERS)[]);
    const { offset, limit } = pageParams(params, PAGE_SIZE);
    const flagCounts = openFlagCounts(world);
    // The wider type lets each filter be called with all three arguments, though some of them take
    // fewer.
    const fits: MemberFilter = FILTERS[filter];
    // Members who never opened the app count as zero and come last. Sorting works on the filtered
    // copy.
    const rows = members(world)
      .filter((account) => fits(world, account, flagCounts))
      .filter(query ? matcherFor(query) : () => true)
      .sort((a, b) => (lastOpening(world, b.id) ?? 0) - (lastOpening(world, a.id) ?? 0));
    return {
      success: true,
      total: rows.length,
      users: rows
        .slice(offset, offset + limit)
        .map((account) => memberRow(world, account, flagCounts)),
    };
  }),

  '/api/v1/admin/community/user': staff(({ world }, params) => ({
    success: true,
    user: memberDetail(world, memberFor(world, idParam(params, 'user_id'))),
  })),

  '/api/v1/admin/community/user/clear-flags': staff(({ world, caller }, params) => {
    const account = memberFor(world, idParam(params, 'user_id'));
    const note = textParam(params, 'note');
    // Repeating the request when no flag is open changes nothing and records no second activity.
    // Somebody who left has no entry in the counts, so their flags are not cleared either.
    if (openFlagCounts(world).has(account.id)) {
      clearFlags(world, account.id, note);
      noteActivity(world, caller, 'Flags cleared', ['member', account]);
    }
    return { success: true, user: memberDetail(world, account) };
  }),
};
