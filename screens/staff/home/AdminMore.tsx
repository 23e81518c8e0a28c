/*
 * Lists the destinations that have no place of their own on the dashboard's figures, as one panel
 * of rows. Two tables drive it: entries with a `to` open a screen of the app, entries with a
 * `path` open a web page outside it. The last row, written out by hand, leaves for the member app.
 */
import { Screen } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { openOutside } from '@/member-frame/kit/openOutside';
import { AdminHead, Panel } from '@/member-frame/kit/portal';
import type { IconName } from '@/platform/Icon';
import { PUBLIC_WEB_ORIGIN } from '@/platform/settings';
import type { RouteKey, ScreenProps } from '@/utils/routes';

/**
 * What both tables share. These fields are spread into `ListRow` as they are, so their names must
 * stay equal to its props.
 */
interface Entry {
  icon: IconName;
  title: string;
  text: string;
}

/**
 * `as const` keeps each `to` as its exact route name, while `satisfies` checks it against
 * `RouteKey`, so a misspelt route fails to compile. `to` is also the React key, so a route can
 * stand here once.
 */
const QUEUES = [
  {
    icon: 'people-outline',
    title: 'Users & activity',
    text: 'Members, who is active, flags and reports',
    to: 'admin-users-activity',
  },
  {
    icon: 'search-outline',
    title: 'Find a member',
    text: 'Search by name, email or phone',
    to: 'admin-users',
  },
  {
    icon: 'flag-outline',
    title: 'Reports',
    text: 'What members reported, waiting for a decision',
    to: 'admin-reports',
  },
  {
    icon: 'ribbon-outline',
    title: 'Earn reviews',
    text: 'Engagement Bonus claims and Creator Challenge videos',
    to: 'admin-reviews',
  },
  {
    icon: 'storefront-outline',
    title: 'Store changes',
    text: 'Name, category and location changes from shops',
    to: 'admin-store-changes',
  },
] as const satisfies readonly (Entry & { to: RouteKey })[];

/** Pages of the back office on the web. */
const BACK_OFFICE: readonly (Entry & { path: string })[] = [
  {
    icon: 'star-outline',
    title: 'Merchant reviews',
    text: 'Hide or restore member reviews',
    path: '/web#action=challenge_community.action_community_review',
  },
  {
    icon: 'receipt-outline',
    title: 'Redemption disputes',
    text: 'Reports from members',
    path: '/web#action=challenge_community.action_community_report',
  },
  {
    icon: 'open-outline',
    title: 'Back office',
    text: 'Everything else, in Odoo',
    path: '/web',
  },
];

/**
 * Taking `to` or `path` out before the spread keeps it from reaching `ListRow` as a prop. The web
 * address is plain joining: the origin followed by '/web', for example, so a path has to begin
 * with its own slash.
 */
export default function AdminMore({ onNavigate }: Pick<ScreenProps, 'onNavigate'>) {
  return (
    <Screen>
      <AdminHead title="More" />
      <Panel>
        {QUEUES.map(({ to, ...entry }) => (
          <ListRow key={to} {...entry} onPress={() => onNavigate(to)} />
        ))}
        {BACK_OFFICE.map(({ path, ...entry }) => (
          <ListRow
            key={path}
            {...entry}
            onPress={() => openOutside(`${PUBLIC_WEB_ORIGIN}${path}`)}
          />
        ))}
        <ListRow
          icon="exit-outline"
          title="Leave the admin console"
          text="Back to the member app"
          onPress={() => onNavigate('community-home')}
        />
      </Panel>
    </Screen>
  );
}
