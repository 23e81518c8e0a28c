/*
 * Shows the catalogue of interests as chips that can be switched on and off. The catalogue and the
 * selected labels both come from the parent, and each press reports a whole new list of labels
 * instead of a single change. While there is nothing to show, a loading text or a line that
 * reloads on a press takes the place of the chips.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { CommunityInterest } from '@/member-frame/data/interests';
import { pressedState } from '@/member-frame/kit/pressed';
import type { AsyncState } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, radius, space, type } from '@/theme/tokens';
import { toggleItem } from '@/utils/toggleItem';

interface InterestChipsProps {
  catalogue: AsyncState<CommunityInterest[]>;
  /**
   * The selected interests by label, not by id. A label that the catalogue lacks has no chip, but
   * it is still in the list that is handed to toggleItem.
   */
  labels: readonly string[];
  disabled: boolean;
  onChange: (labels: readonly string[]) => void;
}

/** Interests that the member has selected stay, even if they aren't offered any more. */
export function InterestChips({ catalogue, labels, disabled, onChange }: InterestChipsProps) {
  const { data = [], loading, reload } = catalogue;
  // Checked before `loading`, so chips that are already there stay on screen during a reload.
  if (data.length === 0) {
    if (loading) return <Text style={type.small}>Loading…</Text>;
    return (
      <Touch role="button" hitSlop={12} onPress={reload}>
        <Text style={type.small}>Interests could not be loaded. Pull back and retry.</Text>
      </Touch>
    );
  }
  return (
    <View style={styles.chips}>
      {data.map(({ id, label, emoji }) => {
        // Compares the exact text. If a label in the catalogue is reworded, its chip appears as
        // not selected.
        const isOn = labels.includes(label);
        return (
          <Touch
            key={id}
            role="button"
            aria-label={label}
            {...pressedState(isOn)}
            disabled={disabled}
            hitSlop={3}
            onPress={() => onChange(toggleItem(labels, label))}
            style={[styles.chip, isOn && styles.on]}
          >
            <Text style={[styles.label, isOn && styles.onLabel]}>
              {[emoji, label].filter(Boolean).join(' ')}
            </Text>
            <Icon
              name={isOn ? 'checkmark-circle' : 'add-circle-outline'}
              size={17}
              color={isOn ? c.green : c.muted}
            />
          </Touch>
        );
      })}
    </View>
  );
}

/**
 * A chip is at least 38 high, and a hitSlop of 3 above and below makes 44 to press.
 */
const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    maxWidth: '100%',
    minHeight: 38,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.pill,
    backgroundColor: c.white,
  },
  on: { borderColor: c.green, backgroundColor: c.greenSoft },
  label: { flexShrink: 1, fontSize: 14, color: c.text },
  onLabel: { fontWeight: '700', color: c.greenDark },
});
