/*
 * Gives staff the figures on member activity, a searchable list of members and the details of one
 * member, whose flags they can clear. The list uses the short `ROW` fields, and the detail extends
 * them with usage and the history of flags. Replies that are built around one part, `stats` or
 * `user`, are checked for it before they are converted, so that a broken reply throws instead of
 * showing an empty member or zeros.
 */
import { flag, listOf, maybeNumberFrom, numberFrom, recordOf, textFrom } from '@/api/fields';
import { records } from '@/utils/json';
import { callStaff, readStaff, requireParts } from './call';
import type { Scope } from './dashboard';

export type MemberRow = ReturnType<typeof toMember>;
export type AdminMemberRecord = ReturnType<typeof toMemberDetail>;
export type ActivityReport = ReturnType<typeof toActivity>;
export type MemberFilter = 'all' | 'new' | 'active' | 'flagged';

/**
 * The fields that the list and the detail have in common. `flags` is a number in both, and the
 * single flags are only in the detail's `flagHistory`.
 */
const ROW = {
  id: numberFrom('id'),
  name: textFrom('name'),
  login: textFrom('login'),
  phone: textFrom('phone'),
  joined: textFrom('joined'),
  lastActive: textFrom('last_active'),
  /** How many flags the member has. */
  flags: numberFrom('flags'),
  isMerchant: flag('is_merchant'),
};

const toMember = recordOf(ROW);

const toFlag = recordOf({
  id: numberFrom('id'),
  reason: textFrom('reason'),
  state: textFrom('state'),
  notes: textFrom('notes'),
  at: textFrom('at'),
  clearedAt: textFrom('cleared_at'),
});

const toMemberDetail = recordOf({
  ...ROW,
  active: flag('active'),
  daysActive: numberFrom('days_active'),
  phoneVerified: flag('phone_verified'),
  redemptions: numberFrom('redemptions'),
  orders: numberFrom('orders'),
  flagHistory: listOf('flag_history', toFlag),
});

/** How many members were active or new on one day, such as "2026-03-05". */
const toDay = recordOf({
  day: textFrom('day'),
  active: numberFrom('active'),
  new: numberFrom('new'),
});

const toStats = recordOf({
  totalMembers: numberFrom('total_members'),
  totalGrowthPct: maybeNumberFrom('total_growth_pct'),
  activeToday: numberFrom('active_today'),
  activeChangePct: maybeNumberFrom('active_change_pct'),
  newMembers: numberFrom('new_members'),
  newChangePct: maybeNumberFrom('new_change_pct'),
  flaggedAccounts: numberFrom('flagged_accounts'),
  purchases: numberFrom('purchases'),
  reports: numberFrom('reports'),
  openReports: numberFrom('open_reports'),
  openContentReports: numberFrom('open_content_reports'),
  openDisputes: numberFrom('open_disputes'),
});

const toEvent = recordOf({
  kind: textFrom('kind'),
  userId: numberFrom('user_id'),
  name: textFrom('name'),
  text: textFrom('text'),
  at: textFrom('at'),
});

/**
 * `toDay` and `toEvent` are needed while the module loads, so they have to stay above this.
 */
const toActivity = recordOf({
  range: textFrom('range'),
  /** The first day on which the app counted how often it was opened. */
  trackingSince: textFrom('tracking_since'),
  series: listOf('series', toDay),
  // `usersActivity` has already checked that `stats` is a record when this runs.
  stats: ({ stats }) => toStats(stats),
  recent: listOf('recent', toEvent),
});

export const membersApi = {
  usersActivity: async (range: Scope) =>
    toActivity(requireParts(await readStaff('/users-activity', { range }), 'stats')),

  // `offset` is sent along with the search and the filter, and 0 starts at the beginning of the
  // list. `total` comes from the server and isn't the length of `users`, so use it to tell whether
  // there are more members to load.
  async members(q: string | undefined, filter: MemberFilter, offset = 0) {
    const { total, users } = await readStaff('/users', { q, filter, offset });
    return { total: Number(total) || 0, users: records(users).map(toMember) };
  },

  // A reply without `user` throws "The server left out: user."
  member: async (userId: number) =>
    toMemberDetail(requireParts(await readStaff('/user', { user_id: userId }), 'user').user),

  // The reply holds the whole member and is converted just as in `member`, so the result can
  // replace a loaded record, including its flag history.
  clearFlags: async (userId: number, note?: string) =>
    toMemberDetail(
      requireParts(await callStaff('/user/clear-flags', { user_id: userId, note }), 'user').user,
    ),
};
