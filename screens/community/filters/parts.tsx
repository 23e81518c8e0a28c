/*
 * Supplies the building blocks of the filter cards: a framed card with a title row, a wrapping
 * container for options and the pill-shaped option itself. The container and its options have to
 * agree on their roles. Options without `multiple` are radio buttons and belong in an `Options`
 * with a `label`, which makes it a radio group; options with `multiple` are checkboxes and belong
 * in one without. The selection is held outside: `isOn` brings it in, and `onPress` reports a
 * press.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Disc } from '@/member-frame/kit/Disc';
import { Heading } from '@/member-frame/kit/Heading';
import { Icon, type IconName } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, radius } from '@/theme/tokens';

interface CardProps {
  icon: IconName;
  title: string;
  sub?: string;
  /**
   * Stands at the end of the title row. The title and `sub` take up the width that it leaves.
   */
  right?: ReactNode;
  children: ReactNode;
}

/** A card with one filter. */
export function Card({ icon, title, sub, right, children }: CardProps) {
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Disc size={36} radius={radius.sm}>
          <Icon name={icon} size={18} color={c.green} />
        </Disc>
        <View style={styles.words}>
          <Heading style={styles.title}>{title}</Heading>
          {sub && <Text style={styles.sub}>{sub}</Text>}
        </View>
        {right}
      </View>
      {children}
    </View>
  );
}

interface FilterOptionProps {
  label: string;
  /**
   * Decides both the look and `aria-checked`, so screen readers and the screen show the same
   * state.
   */
  isOn: boolean;
  onPress: () => void;
  icon?: IconName;
  /** Filled if it is selected, instead of showing a check mark. */
  isSolid?: boolean;
  /** Several options can be selected. */
  multiple?: boolean;
}

export function FilterOption({ label, isOn, onPress, icon, isSolid, multiple }: FilterOptionProps) {
  // A selected option swaps its own icon for the check mark, so "Near me" shows its arrow only
  // while it is off. A solid option keeps its icon, or has none, because the fill already shows
  // the selection.
  const glyph = isOn && !isSolid ? 'checkmark' : icon;
  return (
    <Touch
      role={multiple ? 'checkbox' : 'radio'}
      aria-checked={isOn}
      hitSlop={2}
      onPress={onPress}
      style={({ pressed }) => [
        styles.option,
        isOn && (isSolid ? styles.solid : styles.on),
        pressed && styles.pressed,
      ]}
    >
      {glyph && <Icon name={glyph} size={15} color={isOn ? c.greenDark : c.muted} />}
      <Text
        style={[
          styles.label,
          isOn && styles.bold,
          isOn && { color: isSolid ? c.white : c.greenDark },
        ]}
      >
        {label}
      </Text>
    </Touch>
  );
}

/** Shows options in rows. */
export function Options({ children, label }: { children: ReactNode; label?: string }) {
  // Without a label the view gets no role, so a set of checkboxes is not announced as a radio
  // group.
  return (
    <View role={label ? 'radiogroup' : undefined} aria-label={label} style={styles.options}>
      {children}
    </View>
  );
}

/**
 * An option is at least 40 high, and its `hitSlop` of 2 on each side makes the touch area 44. The
 * gap of 8 between options is wider than the two slops together, so neighboring touch areas don't
 * overlap.
 */
const styles = StyleSheet.create({
  card: {
    gap: 14,
    marginBottom: 12,
    padding: 16,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: 18,
    backgroundColor: c.white,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  words: { flex: 1, gap: 1 },
  title: { fontSize: 16.5, fontWeight: '800', color: c.text },
  sub: { fontSize: 12.5, color: c.muted },
  options: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    minHeight: 40,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.pill,
    backgroundColor: c.white,
  },
  on: { borderColor: c.green, backgroundColor: c.greenSoft },
  solid: { borderColor: c.green, backgroundColor: c.green },
  pressed: { opacity: 0.8 },
  label: { fontSize: 14, color: c.text },
  bold: { fontWeight: '700' },
});
