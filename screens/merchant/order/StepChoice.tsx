/*
 * Draws one option of a choice as a pressable row with a radio icon, a title and a line of text.
 * It holds no state: the parent says whether the row is chosen, and has to see to it that one
 * option in the group is chosen at a time.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '../../../platform/Icon';
import { c, radius, type } from '../../../theme/tokens';

interface StepChoiceProps {
  title: string;
  text: string;
  chosen: boolean;
  onPress: () => void;
}

export function StepChoice({ title, text, chosen, onPress }: StepChoiceProps) {
  // Title and text are joined into one label, so a screen reader reads the row as a single radio
  // button.
  return (
    <Pressable
      role="radio"
      aria-checked={chosen}
      aria-label={`${title}. ${text}`}
      onPress={onPress}
      style={({ pressed }) => [styles.row, chosen && styles.chosen, pressed && styles.pressed]}
    >
      <Icon
        name={chosen ? 'radio-button-on' : 'radio-button-off'}
        size={22}
        color={chosen ? c.green : c.muted}
      />
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        <Text style={type.small}>{text}</Text>
      </View>
    </Pressable>
  );
}

/**
 * The order in the style array matters: chosen replaces the border and background colours of row,
 * and pressed only adds opacity.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 60,
    marginBottom: 10,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  chosen: { borderColor: c.green, backgroundColor: c.greenSoft },
  pressed: { opacity: 0.75 },
  words: { flex: 1, gap: 2 },
  title: { fontSize: 15, fontWeight: '700', color: c.text },
});
