/*
 * Offers four goals as a strip of cards and marks the one that equals `value`. The choice lives in
 * the parent: a press only reports the new goal through onChange, and the mark moves when the new
 * `value` arrives.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Strip } from '@/member-frame/kit/Strip';
import { Icon } from '@/platform/Icon';
import { c, radius } from '@/theme/tokens';

/**
 * `value` is what onChange reports and `label` is what the member reads. `as const` keeps the icon
 * names as exact literals instead of plain strings.
 */
const GOALS = [
  { value: 'friends', label: 'Make new friends', icon: 'people', color: c.green },
  { value: 'relationship', label: 'Find a serious relationship', icon: 'heart', color: c.purple },
  { value: 'networking', label: 'Professional networking', icon: 'person', color: c.blue },
  { value: 'travel', label: 'Travel buddies', icon: 'airplane', color: c.blue },
] as const;

interface GoalsProps {
  /**
   * Empty if no goal is selected. A goal that isn't in GOALS marks no card.
   */
  value: string;
  disabled: boolean;
  onChange: (goal: string) => void;
}

/** What the member is looking for. Pressing the selected goal again clears it. */
export function Goals({ value, disabled, onChange }: GoalsProps) {
  return (
    <Strip gap={10}>
      {GOALS.map((goal) => {
        // Also decides what a press reports. With 'travel' selected, pressing that card reports
        // '', and pressing the first card reports 'friends'.
        const isChosen = goal.value === value;
        return (
          <Pressable
            key={goal.value}
            role="radio"
            aria-checked={isChosen}
            aria-label={goal.label}
            disabled={disabled}
            onPress={() => onChange(isChosen ? '' : goal.value)}
            style={[styles.card, isChosen && styles.chosen]}
          >
            <View style={styles.head}>
              <Icon name={goal.icon} size={22} color={goal.color} />
              <Icon
                name={isChosen ? 'radio-button-on' : 'ellipse-outline'}
                size={19}
                color={isChosen ? c.green : c.muted}
              />
            </View>
            <Text style={[styles.label, isChosen && styles.chosenLabel]}>{goal.label}</Text>
          </Pressable>
        );
      })}
    </Strip>
  );
}

/**
 * `chosen` changes only colours. The border is 1.5 wide either way, so selecting a card doesn't
 * shift its content.
 */
const styles = StyleSheet.create({
  card: {
    width: 138,
    minHeight: 92,
    gap: 10,
    padding: 12,
    borderWidth: 1.5,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  chosen: { borderColor: c.green, backgroundColor: c.greenSoft },
  head: { flexDirection: 'row', justifyContent: 'space-between' },
  label: { fontSize: 14, lineHeight: 19, color: c.text },
  chosenLabel: { fontWeight: '700', color: c.greenDark },
});
