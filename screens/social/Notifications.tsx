/*
 * Shows the member's notifications grouped by day, with search, tabs and an unread switch to
 * narrow them down. `useInbox` supplies the items and the operations on them, while the screen
 * holds a single filter object that the search field, the tabs, the tools and the sidebar change
 * through one function. `filterRows` turns items and filter into rows that know whether they are
 * first or last in their group. Opening an item marks it read and then follows its own opener.
 * Wide pages also get a sidebar next to the list.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, Chip, Heading } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { usePageWidth } from '@/member-frame/kit/Column';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { SearchField } from '@/member-frame/kit/SearchField';
import { isBlindTap } from '@/platform/tapRule';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { NeedsYou } from './inbox/NeedsYou';
import { NotificationRow } from './inbox/NotificationRow';
import {
  countUnread,
  type Filter,
  filterRows,
  type InboxNotification,
  NO_FILTER,
  NOTIF_TABS,
  openerFor,
} from './inbox/records';
import { Sidebar } from './inbox/Sidebar';
import { useInbox } from './inbox/useInbox';

/** From this width on, there is room for a column next to the list. */
const WIDE = 1080;

/** The older inbox, which also opens for links without a page of their own. */
export default function NotificationsScreen({ onNavigate }: Pick<ScreenProps, 'onNavigate'>) {
  const inbox = useInbox();
  // Search text, tab and unread switch are kept in one object, so “Clear filters” can reset all of
  // it at once by putting `NO_FILTER` back.
  const [filter, setFilter] = useState(NO_FILTER);
  const isWide = usePageWidth() >= WIDE;
  const { items } = inbox;
  // Merges into the previous filter, so changing the tab keeps the search text. The updater form
  // also keeps both of two changes made before the next render.
  const changeFilter = (change: Partial<Filter>) =>
    setFilter((previous) => ({ ...previous, ...change }));

  // Used by the rows and by `NeedsYou`, so both mark and navigate in the same way.
  function open(item: InboxNotification): void {
    // Items that are read already cause no call. The result isn't waited for, so navigation starts
    // right away.
    if (!item.is_read) inbox.markRead(item.id);
    openerFor(item)(onNavigate);
  }

  // The badges and `NeedsYou` work on the unfiltered items, so a search changes neither. The “all”
  // badge takes the inbox's own unread count, while the other tabs count among the loaded items.
  // The day heading is drawn by the first row of each group and the gap below by the last, so the
  // list itself needs no section type.
  return (
    <MintPage
      title="Notifications"
      subtitle="Updates, rewards and opportunities in one place."
      scroll={false}
    >
      <View style={styles.columns}>
        <View style={styles.main}>
          <List
            load={inbox.load}
            rows={filterRows(items, filter)}
            keyOf={({ item }) => item.id}
            header={
              <>
                <View style={styles.search}>
                  <SearchField
                    value={filter.search}
                    onChange={(search) => changeFilter({ search })}
                    placeholder="Search notifications"
                  />
                </View>
                <Chips
                  value={filter.tab}
                  options={NOTIF_TABS.map((tab) => ({
                    ...tab,
                    badge: tab.key === 'all' ? inbox.unreadCount : countUnread(items, tab.key),
                  }))}
                  onChange={(tab) => changeFilter({ tab })}
                />
                <Tools inbox={inbox} filter={filter} changeFilter={changeFilter} />
                <NeedsYou items={items.filter((one) => one.is_action)} onOpen={open} />
              </>
            }
            empty={{
              icon: 'notifications-outline',
              ...emptyTextsFor(filter),
              action: <Button title="Clear filters" onPress={() => setFilter(NO_FILTER)} />,
            }}
          >
            {({ item, isFirst, isLast }) => (
              <View style={isLast && styles.dayEnd}>
                {isFirst && <Heading style={styles.day}>{item.date_group.toUpperCase()}</Heading>}
                <NotificationRow
                  item={item}
                  isFirst={isFirst}
                  isLast={isLast}
                  onOpen={() => open(item)}
                  onToggleRead={() => inbox.toggleRead(item)}
                  onDelete={() => inbox.remove(item.id)}
                />
              </View>
            )}
          </List>
        </View>
        {isWide && (
          <Sidebar items={items} onTab={(tab) => changeFilter({ tab })} onNavigate={onNavigate} />
        )}
      </View>
    </MintPage>
  );
}

/**
 * Explains an empty list by the filter most likely to have caused it. The order decides when
 * several are set: with the search “bonus” and the unread switch on, the member is told about the
 * search. The chosen tab has no text of its own.
 */
function emptyTextsFor({ search, isUnreadOnly }: Filter) {
  // Spaces alone don't count as a search here.
  if (search.trim()) {
    return {
      title: 'Nothing matches that',
      hint: 'Try a shorter phrase, or clear the search to see everything in this tab.',
    };
  }
  if (isUnreadOnly) {
    return {
      title: 'No unread notifications',
      hint: 'Turn off the unread filter to see the full history.',
    };
  }
  return {
    title: 'Nothing here yet',
    hint: 'Task decisions, payments and round results all land here.',
  };
}

/**
 * `inbox` is the whole result of the hook, typed from the hook itself so that the two can't drift
 * apart.
 */
interface ToolsProps {
  inbox: ReturnType<typeof useInbox>;
  filter: Filter;
  changeFilter: (change: Partial<Filter>) => void;
}

/**
 * The first two chips appear just when they have something to act on. The unread switch stays
 * visible, since it must be possible to turn it off when no rows are left.
 */
function Tools({ inbox, filter, changeFilter }: ToolsProps) {
  const { items, unreadCount, markingAll, clearing } = inbox;
  // Taken from the loaded items alone: 12 items of which 5 are unread give 7, and the chip reads
  // “Delete read (7)”.
  const readCount = items.length - countUnread(items);
  // Deleting runs just when `isBlindTap()` is false. Marking as read has no such guard. `void`
  // drops the promises, as a press handler has no use for them.
  return (
    <View style={styles.tools}>
      {unreadCount > 0 && <Chip label="Mark all read" onPress={() => void markingAll.run()} />}
      {readCount > 0 && (
        <Chip
          label={`Delete read (${readCount})`}
          onPress={() => isBlindTap() || void clearing.run()}
        />
      )}
      <Chip
        label="Unread only"
        selected={filter.isUnreadOnly}
        onPress={() => changeFilter({ isUnreadOnly: !filter.isUnreadOnly })}
      />
    </View>
  );
}

/**
 * `minWidth: 0` lets the list column become narrower than its content, so that long texts don't
 * push the sidebar out of the row.
 */
const styles = StyleSheet.create({
  columns: { flex: 1, flexDirection: 'row', gap: space.lg * 2 },
  main: { flex: 1, minWidth: 0 },
  search: { marginBottom: space.md },
  tools: { flexDirection: 'row', flexWrap: 'wrap', marginBottom: space.xs },
  day: {
    marginBottom: space.sm,
    fontSize: 12,
    fontWeight: '800',
    letterSpacing: 0.6,
    color: colors.text2,
  },
  dayEnd: { marginBottom: space.md },
});
