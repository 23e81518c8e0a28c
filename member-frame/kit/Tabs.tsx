/*
 * Draws a row of tabs from a list of options and marks the one whose key equals value. The parent
 * holds the choice: a press only calls onChange, and the mark moves when the new value comes back.
 */
import { Pressable, Text, View } from 'react-native';
import { radius, space } from '@/theme/tokens';
import { CountBadge } from './CountBadge';
import { paletteStyles, usePalette } from './palette';

interface TabsProps<Key extends string> {
  value: Key;
  options: readonly {
    /**
     * Has to be unique among the options, as it identifies the tab for React and decides which one
     * is marked.
     */
    key: Key;
    label: string;
    /** How many items need attention. 0 isn't shown. */
    badge?: number;
  }[];
  /**
   * Also called when the member presses the tab that is already chosen.
   */
  onChange: (key: Key) => void;
}

/** The tabs of a page, side by side and equally wide. */
export function Tabs<Key extends string>({ value, options, onChange }: TabsProps<Key>) {
  const styles = stylesFor(usePalette());
  return (
    <View role="tablist" style={styles.tabs}>
      {options.map(({ key, label, badge }) => (
        <Pressable
          key={key}
          role="tab"
          aria-selected={key === value}
          aria-label={badge ? `${label}, ${badge}` : label}
          onPress={() => onChange(key)}
          style={({ pressed }) => [
            styles.tab,
            key === value && styles.chosen,
            pressed && styles.pressed,
          ]}
        >
          <Text style={[styles.label, key === value && styles.chosenLabel]}>{label}</Text>
          <CountBadge count={badge} />
        </Pressable>
      ))}
    </View>
  );
}

/**
 * With flex: 1 the tabs share the width equally, whatever their labels. A long label shrinks and
 * wraps, which leaves room for the badge, and the tab can grow beyond its minimum height.
 */
const stylesFor = paletteStyles((p) => ({
  tabs: {
    flexDirection: 'row',
    gap: 4,
    marginBottom: space.md,
    padding: 4,
    borderRadius: radius.md,
    backgroundColor: p.sunken,
  },
  tab: {
    flex: 1,
    flexDirection: 'row',
    gap: 6,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.sm,
  },
  chosen: { backgroundColor: p.fill },
  pressed: { opacity: 0.8 },
  label: { flexShrink: 1, fontSize: 14, fontWeight: '600', textAlign: 'center', color: p.soft },
  chosenLabel: { fontWeight: '700', color: p.onFill },
}));
