/*
 * Shows the inbox as one list: filter chips above, notifications under day headings, and the
 * preference switches below. Two loads run side by side, and each row joins a notification to its
 * older notice, which can supply a page and the id to mark as read. Filtering and grouping happen
 * on the device at each render. A saved preference or a successful "Mark all read" loads the
 * notifications again and refreshes the header figures.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { memberRepository } from '@/member-frame/data/members';
import { Button, Card, Chip, type EmptyStateProps, Heading, Screen } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { List } from '@/member-frame/kit/List';
import { useAction } from '@/member-frame/kit/useAction';
import { useCached } from '@/member-frame/kit/useCached';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { refreshFigures } from '@/services/headerFigures';
import { c, radius, space, type } from '@/theme/tokens';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { FILTERS, type Filter, filterNotifications, groupByDay, olderOf, readOlder } from './inbox';
import { NotificationRow } from './NotificationRow';
import { Preferences, usePreferences } from './Preferences';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** The member's notifications, and the switches for each kind. */
export default function V1Notifications({ onNavigate, onBack }: Props) {
  // Changing the filter loads nothing, as it only selects from the notifications that are already
  // here.
  const [filter, setFilter] = useState<Filter>('All');
  const notifications = useCached('notifications', memberRepository.notifications, []);
  // Only the data of this load is used. If it fails, the inbox still works: the rows open the page
  // from their own url or their kind, but can't be marked as read one by one.
  const olderNotices = useCached('older notifications', readOlder, []);
  // Replaces the list's own refresh, which would renew the notifications alone. New rows would
  // then find no older notice to match.
  const refresh = () => {
    notifications.refresh();
    olderNotices.reloadQuietly();
  };
  // The bell must show the same number as the inbox.
  const prefs = usePreferences(() => {
    // Switching a kind on or off changes which notifications the inbox holds, so they are loaded
    // again once the switch is saved.
    notifications.refresh();
    void refreshFigures();
  });
  // The alert's title is fixed, but an error with its own message, such as "Not now." in the
  // tests, shows that message in place of the failure text.
  const marking = useAction(memberRepository.markAllRead, {
    alert: 'Could not update',
    failure: 'We could not mark these as read. Please try again.',
    // Runs only after the request has succeeded. If the reload then fails, the member is told that
    // the action worked and to pull down, not that it failed.
    onDone() {
      notifications.reload();
      void refreshFigures();
    },
  });

  // There is no data before the first load has succeeded, so the code below works on an empty list
  // until then.
  const allNotifications = notifications.data ?? [];
  // Filters before grouping, because only the first row of a day carries the heading. If today has
  // an offer and then an order, "Updates" hides the offer and the order gets "Today". In the
  // reverse order, the heading would vanish with the offer.
  const rows = groupByDay(filterNotifications(filter, allNotifications));
  // Looks at all notifications, not just the filtered ones, as the action isn't limited to the
  // filter. With "Offers" selected, an unread order is enough to show the button, provided that
  // there is a first heading to hold it.
  const hasUnread = allNotifications.some(({ read }) => !read);
  return (
    <Screen
      title="Notifications"
      sub="Updates, rewards and opportunities in one place."
      onBack={onBack}
      scroll={false}
    >
      <List
        load={{ ...notifications, refresh }}
        rows={rows}
        keyOf={({ notification }) => notification.id}
        header={
          <>
            <SettingsBanner onSettings={() => onNavigate('notification-prefs')} />
            <View style={styles.filters}>
              {FILTERS.map((name) => (
                <Chip
                  key={name}
                  label={name}
                  selected={name === filter}
                  onPress={() => setFilter(name)}
                />
              ))}
            </View>
          </>
        }
        empty={
          allNotifications.length === 0 ? (
            emptyStateFor(onNavigate)
          ) : (
            <Card>
              <Text style={type.small}>Nothing in {filter.toLowerCase()} yet.</Text>
            </Card>
          )
        }
        footer={(rows.length > 0 || prefs.isNeeded) && <Preferences prefs={prefs} />}
      >
        {({ notification, age, day }, index) => (
          <View style={styles.notification}>
            {day && (
              <View style={styles.heading}>
                <Heading style={type.h2}>{day}</Heading>
                {index === 0 && hasUnread && (
                  <MarkAll isMarking={marking.busy} onPress={marking.run} />
                )}
              </View>
            )}
            <NotificationRow
              notification={notification}
              olderNotice={olderOf(notification, olderNotices.data)}
              age={age}
              onNavigate={onNavigate}
            />
          </View>
        )}
      </List>
    </Screen>
  );
}

/**
 * For an inbox with no notifications at all. If only the chosen filter has none, the list shows a
 * small card instead. This is a function because its button needs onNavigate.
 */
const emptyStateFor = (onNavigate: Navigate): EmptyStateProps => ({
  icon: 'notifications-outline',
  title: 'Nothing here yet',
  hint: 'You will hear about new offers near you, diamonds you earn, and your course progress.',
  action: <Button title="Find merchants" onPress={() => onNavigate('community-merchants')} />,
});

/**
 * Its button opens the separate notification-prefs page, not the switches at the end of the list.
 */
function SettingsBanner({ onSettings }: { onSettings: () => void }) {
  return (
    <View style={styles.loop}>
      <Disc size={42} background={c.white}>
        <Icon name="notifications-outline" size={22} color={c.green} />
      </Disc>
      <View style={styles.words}>
        <Text style={[type.body, styles.strong]}>Stay in the loop</Text>
        <Text style={[type.small, styles.white]}>
          Courses, rewards and challenges — all together.
        </Text>
      </View>
      <Pressable role="button" onPress={onSettings} style={styles.settings}>
        <Text style={styles.settingsLabel}>Settings</Text>
      </Pressable>
    </View>
  );
}

/**
 * Disabled while a request runs, so a second press can't start another. It disappears once the
 * reloaded list has nothing unread.
 */
function MarkAll({ isMarking, onPress }: { isMarking: boolean; onPress: () => void }) {
  return (
    <Touch role="button" disabled={isMarking} hitSlop={8} onPress={onPress}>
      <Text style={styles.link}>{isMarking ? 'Marking…' : 'Mark all read'}</Text>
    </Touch>
  );
}

/**
 * The minHeight of 44 in settings keeps that button easy to tap, however small its label is.
 */
const styles = StyleSheet.create({
  loop: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginBottom: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: c.green,
  },
  words: { flex: 1, gap: 2 },
  white: { color: c.white },
  strong: { fontWeight: '700', color: c.white },
  settings: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 12,
    borderRadius: radius.sm,
    backgroundColor: c.white,
  },
  settingsLabel: { fontSize: 13, fontWeight: '700', color: c.green },
  filters: { flexDirection: 'row', flexWrap: 'wrap' },
  notification: { marginBottom: space.sm },
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: space.sm,
    marginBottom: space.sm,
  },
  link: { paddingVertical: 6, fontSize: 13, fontWeight: '700', color: c.greenDark },
});
