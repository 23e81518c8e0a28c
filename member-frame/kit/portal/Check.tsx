/*
 * Draws a pressable row that acts as one checkbox, and offers its box separately for rows that
 * handle the press themselves. Neither part keeps any state: the caller passes isOn and has to
 * change it in onPress, or the tick stays as it was.
 */
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Icon } from '@/platform/Icon';
import { c, type } from '@/theme/tokens';

interface CheckProps {
  isOn: boolean;
  label: string;
  sub?: string;
  onPress: () => void;
  /** Read out instead of the texts. */
  accessibilityLabel?: string;
  /**
   * Applied last, so it wins over the row's own styles and the opacity while pressed.
   */
  style?: StyleProp<ViewStyle>;
}

/** A checkbox with a label. */
export function Check(props: CheckProps) {
  // Without an accessibilityLabel, both texts are joined for screen readers: "Delivery" with the
  // sub "Within 5 km" becomes "Delivery. Within 5 km".
  const { isOn, label, sub, onPress, style } = props;
  return (
    <Pressable
      role="checkbox"
      aria-checked={isOn}
      aria-label={props.accessibilityLabel ?? (sub ? `${label}. ${sub}` : label)}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed, style]}
    >
      <Tick isOn={isOn} />
      <View style={styles.words}>
        <Text style={type.body}>{label}</Text>
        {sub && <Text style={type.small}>{sub}</Text>}
      </View>
    </Pressable>
  );
}

/** Only the box, for a row that is a checkbox as a whole. */
export const Tick = ({ isOn }: { isOn: boolean }) => (
  <View style={[styles.box, isOn && styles.on]}>
    {isOn && <Icon name="checkmark" size={16} color={c.white} />}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48, paddingVertical: 6 },
  pressed: { opacity: 0.7 },
  box: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderColor: c.muted,
    borderRadius: 7,
  },
  on: { borderColor: c.green, backgroundColor: c.green },
  words: { flex: 1, gap: 2 },
});
