/*
 * Draws a row of equal-width buttons of which one is chosen, and presents them to screen readers
 * as a radio group. It keeps no state: a press reports the key, and the choice moves only when the
 * parent passes a new value.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { c, radius } from '@/theme/tokens';

/**
 * Key is inferred from the options, so onChange receives one of their literal keys and not just a
 * string.
 */
interface SegmentsProps<Key extends string> {
  label: string;
  value: Key;
  options: readonly { key: Key; label: string }[];
  onChange: (key: Key) => void;
}

/** Two or three choices side by side in a form. */
export function Segments<Key extends string>(props: SegmentsProps<Key>) {
  const { label, value, options, onChange } = props;
  return (
    <View role="radiogroup" aria-label={label} style={styles.row}>
      {options.map((option) => {
        // If value matches no option, none is marked. Pressing the chosen option still calls
        // onChange.
        const isChosen = option.key === value;
        return (
          <Pressable
            key={option.key}
            role="radio"
            aria-checked={isChosen}
            onPress={() => onChange(option.key)}
            style={({ pressed }) => [
              styles.option,
              isChosen && styles.chosen,
              pressed && styles.pressed,
            ]}
          >
            <Text style={[styles.label, isChosen && styles.chosenLabel]}>{option.label}</Text>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * Later styles in the array win, so the chosen colours replace the white background and the border
 * of a plain option.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8, marginVertical: 10 },
  option: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: 46,
    paddingHorizontal: 8,
    paddingVertical: 6,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.sm,
    backgroundColor: c.white,
  },
  chosen: { borderColor: c.green, backgroundColor: c.green },
  pressed: { opacity: 0.8 },
  label: { fontSize: 14, fontWeight: '700', textAlign: 'center', color: c.text },
  chosenLabel: { color: c.white },
});
