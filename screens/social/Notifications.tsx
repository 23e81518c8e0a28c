import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, Chip, Heading } from '../../member-frame/kit';
import { Chips } from '../../member-frame/kit/Chips';
import { usePageWidth } from '../../member-frame/kit/Column';
import { List } from '../../member-frame/kit/List';
import { MintPage } from '../../member-frame/kit/mint/MintPage';
import { SearchField } from '../../member-frame/kit/SearchField';
import { colors } from '../../theme/colors';
import { space } from '../../theme/tokens';
import type { ScreenProps } from '../../utils/routes';
import { NeedsYou } from './inbox/NeedsYou';
import { NotificationRow } from './inbox/NotificationRow';
import {
  type Filter,
  filterRows,
  type InboxNotification,
  NO_FILTER,
  NOTIF_TABS,
  unreadOf,
  wayFrom,
} from './inbox/records';
import { Side } from './inbox/Side';
import { useInbox } from './inbox/useInbox';

/** From this width on, there is room for a column next to the list. */
const WIDE = 1080;

/** The older inbox, which also opens for links without a page of their own. */
export default function NotificationsScreen({ onNavigate }: Pick<ScreenProps, 'onNavigate'>) {
  const inbox = useInbox();
  const [filter, setFilter] = useState(NO_FILTER);
  const isWide = usePageWidth() >= WIDE;
  const { items } = inbox;
  const choose = (change: Partial<Filter>) => setFilter((previous) => ({ ...previous, ...change }));

  function open(item: InboxNotification): void {
    if (!item.is_read) inbox.markRead(item.id);
    wayFrom(item)(onNavigate);
  }

  return (
    <MintPage
      title="Notifications"
      line="Updates, rewards and opportunities in one place."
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
                    onChange={(search) => choose({ search })}
                    placeholder="Search notifications"
                  />
                </View>
                <Chips
                  value={filter.tab}
                  options={NOTIF_TABS.map((tab) => ({
                    ...tab,
                    badge: tab.key === 'all' ? inbox.unread : unreadOf(items, tab.key),
                  }))}
                  onChange={(tab) => choose({ tab })}
                />
                <Tools inbox={inbox} filter={filter} choose={choose} />
                <NeedsYou items={items.filter((one) => one.is_action)} onOpen={open} />
              </>
            }
            empty={{
              icon: 'notifications-outline',
              ...wordsFor(filter),
              action: <Button title="Clear filters" onPress={() => setFilter(NO_FILTER)} />,
            }}
          >
            {({ item, first, last }) => (
              <View style={last && styles.dayEnd}>
                {first && <Heading style={styles.day}>{item.date_group.toUpperCase()}</Heading>}
                <NotificationRow
                  item={item}
                  first={first}
                  last={last}
                  onOpen={() => open(item)}
                  onToggleRead={() => inbox.toggleRead(item)}
                  onDelete={() => inbox.remove(item.id)}
                />
              </View>
            )}
          </List>
        </View>
        {isWide && <Side items={items} onTab={(tab) => choose({ tab })} onNavigate={onNavigate} />}
      </View>
    </MintPage>
  );
}

function wordsFor({ search, unreadOnly }: Filter) {
  if (search.trim()) {
    return {
      title: 'Nothing matches that',
      hint: 'Try a shorter phrase, or clear the search to see everything in this tab.',
    };
  }
  if (unreadOnly) {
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

interface ToolsProps {
  inbox: ReturnType<typeof useInbox>;
  filter: Filter;
  choose: (change: Partial<Filter>) => void;
}

function Tools({ inbox, filter, choose }: ToolsProps) {
  const { items, unread, markingAll, clearing } = inbox;
  const read = items.length - unreadOf(items);
  return (
    <View style={styles.tools}>
      {unread > 0 && <Chip label="Mark all read" onPress={() => void markingAll.run()} />}
      {read > 0 && <Chip label={`Delete read (${read})`} onPress={() => void clearing.run()} />}
      <Chip
        label="Unread only"
        selected={filter.unreadOnly}
        onPress={() => choose({ unreadOnly: !filter.unreadOnly })}
      />
    </View>
  );
}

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
