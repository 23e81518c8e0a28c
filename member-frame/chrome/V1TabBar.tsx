/*
 * Draws the bar of tabs at the bottom and reports the pressed tab's key through onSelect. It keeps
 * no selection: the parent passes activeKey and changes it in response. Tab does the drawing for
 * all entries, and ChatTab wraps it to add the number of unread messages from the store.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { V1_TAB_BAR_HEIGHT } from '@/member-frame/kit/tabBar';
import { Icon } from '@/platform/Icon';
import { unread } from '@/services/chat/unread';
import { c } from '@/theme/tokens';
import type { RouteKey } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { type TabEntry, V1_TABS } from './tabs';

interface V1TabBarProps {
  /**
   * Compared with the key of each entry. On a screen that has no tab of its own, none is selected.
   */
  activeKey: RouteKey;
  onSelect: (key: RouteKey) => void;
  tabs?: readonly TabEntry[];
}

export function V1TabBar({ activeKey, onSelect, tabs = V1_TABS }: V1TabBarProps) {
  return (
    <View style={styles.bar} role="tablist">
      {tabs.map((entry) => {
        // The choice is between two components because a hook can't be called for just one entry
        // of the loop. It depends on the key alone, so a tab keeps its component, and its state,
        // from one render to the next.
        const TabButton = entry.key === 'community-inbox' ? ChatTab : Tab;
        return (
          <TabButton
            key={entry.key}
            entry={entry}
            selected={entry.key === activeKey}
            onPress={() => onSelect(entry.key)}
          />
        );
      })}
    </View>
  );
}

interface TabProps {
  entry: TabEntry;
  selected: boolean;
  onPress: () => void;
  /**
   * Given only by ChatTab. Left out, it counts as 0, which means no badge and a plain label.
   */
  count?: number;
}

/** Follows the unread messages itself, so that a new message only renders this tab again. */
function ChatTab(props: TabProps) {
  return <Tab {...props} count={useStore(unread)} />;
}

function Tab({ entry, selected, onPress, count = 0 }: TabProps) {
  // Selection shows in three ways: the colour, the other icon and a heavier label. The badge stops
  // at '99+' to stay small, but the label for screen readers has the real number: 100 unread shows
  // '99+' and reads 'Chat, 100 unread'.
  const color = selected ? c.green : c.muted;
  return (
    <Pressable
      onPress={onPress}
      role="tab"
      aria-selected={selected}
      aria-label={count > 0 ? `${entry.label}, ${count} unread` : entry.label}
      style={({ pressed }) => [styles.tab, pressed && styles.pressed]}
    >
      <View>
        <Icon name={selected ? entry.selectedIcon : entry.icon} size={22} color={color} />
        {count > 0 && (
          <View style={styles.badge}>
            <Text style={styles.count} maxFontSizeMultiplier={1.2}>
              {count > 99 ? '99+' : count}
            </Text>
          </View>
        )}
      </View>
      <Text
        style={[styles.label, { color }, selected && styles.selected]}
        numberOfLines={1}
        maxFontSizeMultiplier={1.1}
      >
        {entry.label}
      </Text>
    </Pressable>
  );
}

/**
 * The height comes from a shared constant, so change it there and not here. The badge is at least
 * 18 wide with a radius of 9, which makes one digit a circle and '99+' a longer pill. It starts 12
 * from the left of the 22-wide icon and so covers its upper right corner.
 */
const styles = StyleSheet.create({
  bar: {
    height: V1_TAB_BAR_HEIGHT,
    flexDirection: 'row',
    paddingTop: 7,
    paddingBottom: 9,
    backgroundColor: c.white,
    boxShadow: `0 -1px 0 ${c.border}`,
  },
  tab: { flex: 1, minHeight: 46, alignItems: 'center', justifyContent: 'center', gap: 3 },
  pressed: { opacity: 0.6 },
  label: { fontSize: 10.5, fontWeight: '600' },
  selected: { fontWeight: '800' },
  badge: {
    position: 'absolute',
    top: -5,
    left: 12,
    minWidth: 18,
    height: 18,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    borderRadius: 9,
    borderWidth: 1.5,
    borderColor: c.white,
    backgroundColor: c.red,
  },
  count: { color: c.white, fontSize: 10, fontWeight: '800' },
});
