/*
 * Draws a tab bar that looks like navigation but holds no state: each tab just calls one of the
 * two callbacks from the parent.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/platform/Icon';
import { c } from '@/theme/tokens';

interface BottomNavProps {
  onJoin: () => void;
  onOffers: () => void;
}

/** Shows the tabs that members have. Most of them open the sign-up page. */
export function BottomNav({ onJoin, onOffers }: BottomNavProps) {
  // Home is marked as selected by a constant, so pressing another tab doesn't move the mark. Home
  // itself also calls `onJoin`, and only Offers has a different target.
  return (
    <View role="tablist" style={styles.bar}>
      <Tab icon="home" label="Home" selected onPress={onJoin} />
      <Tab icon="search-outline" label="Explore" onPress={onJoin} />
      <Tab icon="pricetag-outline" label="Offers" onPress={onOffers} />
      <Tab icon="heart-outline" label="Communities" onPress={onJoin} />
    </View>
  );
}

interface TabProps {
  icon: IconName;
  label: string;
  selected?: boolean;
  onPress: () => void;
}

/**
 * The label stays on one line and its font grows by at most 1.2, from 11 to 13.2, so that large
 * system fonts don't break the narrow tabs.
 */
function Tab({ icon, label, selected = false, onPress }: TabProps) {
  return (
    <Pressable
      role="tab"
      aria-label={label}
      aria-selected={selected}
      style={styles.tab}
      onPress={onPress}
    >
      <Icon name={icon} size={23} color={selected ? c.green : c.muted} />
      <Text
        numberOfLines={1}
        maxFontSizeMultiplier={1.2}
        style={[styles.label, selected && styles.selected]}
      >
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    borderTopWidth: 1,
    borderTopColor: c.border,
    backgroundColor: c.white,
  },
  tab: { flex: 1, minHeight: 56, alignItems: 'center', justifyContent: 'center', gap: 2 },
  label: { fontSize: 11, fontWeight: '500', color: c.muted },
  selected: { fontWeight: '700', color: c.green },
});
