/*
 * Draws the entries of FACTS as labelled boxes that show the current form values. It keeps no
 * values itself: a press hands the fact and its raw value to onEdit, and the new text appears once
 * the parent passes in changed values. The width decides first on one or two columns and then,
 * depending on that, on the icons.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { SheetField } from '@/member-frame/kit/FieldSheet';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { Icon } from '@/platform/Icon';
import { c, radius, space } from '@/theme/tokens';
import { longDate } from '@/utils/dates';
import { FACTS, type Fact, GENDERS, type ProfileValues } from './values';

interface FactBoxesProps {
  values: ProfileValues;
  /** Shown if the server doesn't send the date of birth. */
  age: number | undefined;
  disabled: boolean;
  onEdit: (field: SheetField) => void;
}

/** Six short facts, two in a row if there is room. Each is changed in a sheet. */
export function FactBoxes({ values, age, disabled, onEdit }: FactBoxesProps) {
  // Must come first, because the limit for icons depends on it. With room for 380, the boxes are
  // paired and have no icons, since a pair needs 400. With room for 340, each box has its own row
  // and keeps its icon.
  const isPaired = useHasRoom(350);
  // Two boxes in a narrow row have no room for both icons and long words.
  const hasIcons = useHasRoom(isPaired ? 400 : 0);
  // Gives the text to show, not the value to edit. A gender that GENDERS doesn't list gives
  // undefined. A date that longDate can't write appears as it was typed, and the age is used only
  // if there is no date at all.
  const textOf = ({ key }: Fact) => {
    if (key === 'gender') return GENDERS.find(({ value }) => value === values.gender)?.label;
    if (key === 'dob') return longDate(values.dob) || values.dob || (age ? String(age) : '');
    return values[key];
  };
  return (
    <View style={styles.facts}>
      {FACTS.map((fact) => {
        const { key, label, icon } = fact;
        // `||` rather than `??`, so that empty text becomes a dash too.
        const value = textOf(fact) || '—';
        return (
          <View key={key} style={[styles.fact, isPaired && styles.half]}>
            <Text aria-hidden style={styles.label}>
              {label}
            </Text>
            <Pressable
              role="button"
              aria-label={label}
              accessibilityValue={{ text: value }}
              disabled={disabled}
              onPress={() => onEdit({ ...fact, value: values[key] })}
              style={[styles.box, disabled && styles.off]}
            >
              {hasIcons && icon && <Icon name={icon} size={16} color={c.muted} />}
              <Text numberOfLines={2} style={styles.value}>
                {value}
              </Text>
              <Icon name="chevron-down" size={15} color={c.muted} />
            </Pressable>
          </View>
        );
      })}
    </View>
  );
}

/**
 * The margin of -5 cancels the outer padding of the boxes. Their edges line up with the rest of
 * the page, and two boxes in a row are 10 apart.
 */
const styles = StyleSheet.create({
  facts: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -5 },
  fact: { width: '100%', marginTop: space.md, paddingHorizontal: 5 },
  half: { width: '50%' },
  label: { marginBottom: 6, fontSize: 14, fontWeight: '700', color: c.textSoft },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 48,
    paddingHorizontal: 10,
    borderWidth: 1.5,
    borderColor: '#DDE2E9',
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  off: { backgroundColor: c.surface2 },
  value: { flex: 1, fontSize: 14, color: c.text },
});
