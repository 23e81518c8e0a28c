/*
 * Draws a sideways scrolling row of tabs, starting with "All", from which the member picks one
 * interest. The rail holds no selection itself: a tap only reports the label through `onChoose`,
 * and the highlight moves when the parent passes a new `chosenLabel`. Icons come from a fixed
 * table, with a price tag for labels it doesn't list.
 */
import { Pressable, ScrollView, StyleSheet, Text } from 'react-native';
import { Disc } from '@/member-frame/kit/Disc';
import { Icon, type IconName } from '@/platform/Icon';
import { c, space } from '@/theme/tokens';
import { lookUp } from '@/utils/lookUp';

interface InterestRailProps {
  /**
   * Each label is also a React key, so the list must not hold duplicates.
   */
  labels: readonly string[];
  /** Empty if all interests are shown. */
  chosenLabel: string;
  /**
   * Gets an empty string for the "All" tab, the same value that marks it in `chosenLabel`.
   */
  onChoose: (label: string) => void;
}

/**
 * Keys must be in lower case, because `iconOf` lowers the label before it looks here. "Travel"
 * finds `airplane`.
 */
const ICONS: Readonly<Record<string, IconName>> = {
  travel: 'airplane',
  gaming: 'game-controller',
  games: 'game-controller',
  fitness: 'barbell',
  food: 'restaurant',
  coffee: 'cafe',
  music: 'musical-notes',
  networking: 'briefcase',
  business: 'briefcase',
  tech: 'laptop',
  technology: 'laptop',
  nature: 'leaf',
  photography: 'camera',
  learning: 'book',
  students: 'school',
  sports: 'football',
  lifestyle: 'flower',
  cars: 'car-sport',
  events: 'calendar',
  arts: 'color-palette',
};

function iconOf(label: string): IconName {
  const key = label.toLowerCase();
  return lookUp(ICONS, key) ?? 'pricetag';
}

/** Shows interests as round buttons that filter the people below. */
export function InterestRail({ labels, chosenLabel, onChoose }: InterestRailProps) {
  return (
    <ScrollView
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.rail}
      contentContainerStyle={styles.items}
    >
      <Item label="All" icon="people" isOn={chosenLabel === ''} onPress={() => onChoose('')} />
      {labels.map((label) => (
        <Item
          key={label}
          label={label}
          icon={iconOf(label)}
          isOn={label === chosenLabel}
          onPress={() => onChoose(label)}
        />
      ))}
    </ScrollView>
  );
}

interface ItemProps {
  label: string;
  icon: IconName;
  isOn: boolean;
  onPress: () => void;
}

function Item({ label, icon, isOn, onPress }: ItemProps) {
  return (
    <Pressable
      role="tab"
      aria-selected={isOn}
      aria-label={label}
      onPress={onPress}
      style={styles.item}
    >
      <Disc size={50} background={isOn ? c.green : c.greenSoft}>
        <Icon name={icon} size={21} color={isOn ? c.white : c.greenDark} />
      </Disc>
      <Text numberOfLines={1} style={[styles.label, isOn && styles.chosen]}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * The negative margin lets the row extend past its parent's content on both sides, and `flexGrow:
 * 0` stops the scroll view from taking up spare height.
 */
const styles = StyleSheet.create({
  rail: { flexGrow: 0, marginHorizontal: -space.lg },
  items: { gap: 6, paddingHorizontal: space.md },
  item: { width: 74, alignItems: 'center', gap: 5 },
  label: { maxWidth: '100%', fontSize: 12, color: c.muted },
  chosen: { fontWeight: '700', color: c.text },
});
