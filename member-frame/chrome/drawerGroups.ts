/*
 * Builds the sections of the navigation drawer from fixed tables. `row` turns each label, screen
 * and icon into an entry, and the entries are grouped in the order in which they are listed.
 * `drawerGroups` is the one way in: it returns the member groups as they are, or with the staff
 * group after them. The tables are built once, when the module loads, and are shared by later
 * calls.
 */
import type { IconName } from '@/platform/Icon';
import { V1_BAZELO_APPS_ENABLED } from '@/theme/flags';
import type { RouteTarget } from '@/utils/routes';

export interface DrawerItem {
  icon: IconName;
  label: string;
  screen: RouteTarget;
}

interface DrawerGroup {
  /**
   * Can be empty, as it is for the group that holds only Home.
   */
  title: string;
  rows: readonly DrawerItem[];
}

const row = (label: string, screen: RouteTarget, icon: IconName): DrawerItem => ({
  icon,
  label,
  screen,
});

/**
 * Labels can repeat: "Find work" opens `community-find-work` in one group and `task-marketplace`
 * in another. Use `screen` to tell rows apart. The flag for Bazelo Apps is read while this table
 * is built, so a later change to it would not add or remove the row.
 */
const MEMBER_GROUPS: readonly DrawerGroup[] = [
  { title: '', rows: [row('Home', 'community-home', 'home-outline')] },
  {
    title: 'Spend',
    rows: [
      row('Merchants', 'community-merchants', 'storefront-outline'),
      row('Scan QR', 'community-scan', 'scan-outline'),
      row('My orders', 'community-orders', 'bag-handle-outline'),
      row('Redemption history', 'community-history', 'receipt-outline'),
      row('Shop', 'coin-shop', 'cart-outline'),
    ],
  },
  {
    title: 'Earn',
    rows: [
      row('My diamonds', 'community-wallet', 'diamond-outline'),
      row('Find work', 'community-find-work', 'briefcase-outline'),
      row('Play a quiz', 'community-quizzes', 'help-circle-outline'),
      row('Earnings history', 'wallet-history', 'time-outline'),
      row('Boost your profile', 'boost', 'rocket-outline'),
    ],
  },
  {
    title: 'Learn and earn more',
    rows: [
      row('Courses', 'community-courses', 'school-outline'),
      row('Agent certification', 'community-certification', 'ribbon-outline'),
      row('Agent profile', 'community-agent', 'person-circle-outline'),
      ...(V1_BAZELO_APPS_ENABLED ? [row('Bazelo Apps', 'community-apps', 'apps-outline')] : []),
    ],
  },
  {
    title: 'Also on Brivano',
    rows: [
      row('Find work', 'task-marketplace', 'briefcase-outline'),
      row('My tasks', 'my-tasks', 'list-outline'),
      row('Quiz hub', 'quiz', 'help-circle-outline'),
      row('Crash quiz', 'crash', 'flash-outline'),
      row('Compete', 'compete', 'trophy-outline'),
      row('Wallet and coins', 'wallet', 'wallet-outline'),
      row('Membership', 'membership', 'card-outline'),
      row('Creator studio', 'studio', 'videocam-outline'),
      row('Creator feed', 'studio-feed', 'play-circle-outline'),
      row('Creator challenges', 'creator-challenge', 'flash-outline'),
      row('Blog', 'blog', 'document-text-outline'),
      row('All screens', 'community-all-screens', 'grid-outline'),
    ],
  },
  {
    title: 'Account',
    rows: [
      row('Notifications', 'community-notifications', 'notifications-outline'),
      row('Settings', 'settings', 'settings-outline'),
      row('Delete account', 'danger-zone', 'trash-outline'),
    ],
  },
];

const STAFF_GROUP: DrawerGroup = {
  title: 'STAFF',
  rows: [row('Admin console', 'admin-dashboard', 'shield-checkmark-outline')],
};

export function drawerGroups(isStaff: boolean): readonly DrawerGroup[] {
  // Staff get a new outer array on each call, while members get the same one each time, so only
  // the member result keeps its identity between renders.
  return isStaff ? [...MEMBER_GROUPS, STAFF_GROUP] : MEMBER_GROUPS;
}
