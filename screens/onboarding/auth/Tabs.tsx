/*
 * Shows the sign-up and log-in tabs; the choice itself lives with the caller, which passes it back
 * as `value`.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { c } from '@/theme/tokens';
import type { Tab } from './signInCalls';

/**
 * The order here is the order on screen. The type checks each key, but wouldn't report a Tab that
 * has no entry.
 */
const TABS: [Tab, string][] = [
  ['signup', 'Sign Up'],
  ['login', 'Log In'],
];

/**
 * Pressing the tab that is already chosen calls onChoose too, so the caller must cope with an
 * unchanged value.
 */
export function Tabs({ value, onChoose }: { value: Tab; onChoose: (tab: Tab) => void }) {
  return (
    <View style={styles.tabs} role="tablist">
      {TABS.map(([tab, title]) => (
        <Pressable
          key={tab}
          role="tab"
          aria-selected={tab === value}
          style={[styles.tab, tab === value && styles.chosen]}
          onPress={() => onChoose(tab)}
        >
          <Text style={[styles.text, tab === value && styles.textChosen]}>{title}</Text>
        </Pressable>
      ))}
    </View>
  );
}

/**
 * Both states have a border of 2, so choosing a tab recolours the line without moving the title.
 */
const styles = StyleSheet.create({
  tabs: { flexDirection: 'row' },
  tab: {
    flex: 1,
    minHeight: 54,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 2,
    borderBottomColor: c.border,
  },
  chosen: { borderBottomColor: c.green },
  text: { fontSize: 16, fontWeight: '600', color: c.muted },
  textChosen: { fontWeight: '700', color: c.green },
});
