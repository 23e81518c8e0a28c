import { count, flag, listOf, maybeCount, recordOf, words } from '../../../api/fields';
import { records } from '../../../utils/json';
import { post, read, whole } from './call';
import type { Scope } from './dashboard';

export type MemberRow = ReturnType<typeof toMember>;
export type AdminMemberRecord = ReturnType<typeof toMemberDetail>;
export type ActivityReport = ReturnType<typeof toActivity>;
export type MemberFilter = 'all' | 'new' | 'active' | 'flagged';

const ROW = {
  id: count('id'),
  name: words('name'),
  login: words('login'),
  phone: words('phone'),
  joined: words('joined'),
  lastActive: words('last_active'),
  /** How many flags the member has. */
  flags: count('flags'),
  isMerchant: flag('is_merchant'),
};

const toMember = recordOf(ROW);

const toFlag = recordOf({
  id: count('id'),
  reason: words('reason'),
  state: words('state'),
  notes: words('notes'),
  at: words('at'),
  clearedAt: words('cleared_at'),
});

const toMemberDetail = recordOf({
  ...ROW,
  active: flag('active'),
  daysActive: count('days_active'),
  phoneVerified: flag('phone_verified'),
  redemptions: count('redemptions'),
  orders: count('orders'),
  flagHistory: listOf('flag_history', toFlag),
});

/** How many members were active or new on one day, such as "2026-03-05". */
const toDay = recordOf({ day: words('day'), active: count('active'), new: count('new') });

const toStats = recordOf({
  totalMembers: count('total_members'),
  totalGrowthPct: maybeCount('total_growth_pct'),
  activeToday: count('active_today'),
  activeChangePct: maybeCount('active_change_pct'),
  newMembers: count('new_members'),
  newChangePct: maybeCount('new_change_pct'),
  flaggedAccounts: count('flagged_accounts'),
  purchases: count('purchases'),
  reports: count('reports'),
  openReports: count('open_reports'),
  openContentReports: count('open_content_reports'),
  openDisputes: count('open_disputes'),
});

const toEvent = recordOf({
  kind: words('kind'),
  userId: count('user_id'),
  name: words('name'),
  text: words('text'),
  at: words('at'),
});

const toActivity = recordOf({
  range: words('range'),
  /** The first day on which the app counted how often it was opened. */
  trackingSince: words('tracking_since'),
  series: listOf('series', toDay),
  stats: ({ stats }) => toStats(stats),
  recent: listOf('recent', toEvent),
});

export const membersApi = {
  usersActivity: async (range: Scope) =>
    toActivity(whole(await read('/users-activity', { range }), 'stats')),

  async members(q: string | undefined, filter: MemberFilter, offset = 0) {
    const { total, users } = await read('/users', { q, filter, offset });
    return { total: Number(total) || 0, users: records(users).map((sent) => toMember(sent)) };
  },

  member: async (userId: number) =>
    toMemberDetail(whole(await read('/user', { user_id: userId }), 'user').user),

  clearFlags: async (userId: number, note?: string) =>
    toMemberDetail(whole(await post('/user/clear-flags', { user_id: userId, note }), 'user').user),
};
