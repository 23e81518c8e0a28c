/*
 * Draws one selectable row whose whole area is the button. It keeps no state: the parent passes
 * `selected`, and a press only calls `onPress`, so the mark changes once the parent renders again
 * with a new value. The same flag picks the icon, its colour and the frame, while `multiple`
 * changes the icon pair and the role that a screen reader hears.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/platform/Icon';
import { c, radius, type } from '@/theme/tokens';

interface ChoiceProps {
  title: string;
  sub?: string;
  icon?: IconName;
  selected: boolean;
  /** Several can be selected at once. */
  multiple?: boolean;
  /** For choices side by side in a row. */
  tile?: boolean;
  /** Leaves out the frame, for choices that share a card. */
  plain?: boolean;
  onPress: () => void;
}

/** A radio button with a text, or a checkbox if `multiple` is set. */
export function Choice({
  title,
  sub,
  icon,
  selected,
  multiple,
  tile,
  plain,
  onPress,
}: ChoiceProps) {
  // With `multiple` set and `selected` false, the row shows `ellipse-outline`; selecting it
  // switches to `checkmark-circle`.
  const onIcon = multiple ? 'checkmark-circle' : 'radio-button-on';
  const offIcon = multiple ? 'ellipse-outline' : 'radio-button-off';
  return (
    <Pressable
      role={multiple ? 'checkbox' : 'radio'}
      aria-checked={selected}
      aria-label={sub ? `${title}. ${sub}` : title}
      onPress={onPress}
      style={({ pressed }) => [
        styles.choice,
        tile && styles.tile,
        selected && styles.chosen,
        plain && styles.plain,
        pressed && styles.pressed,
      ]}
    >
      <Icon name={selected ? onIcon : offIcon} size={22} color={selected ? c.green : c.muted} />
      <View style={styles.words}>
        {icon && <Icon name={icon} size={22} color={selected ? c.green : c.textSoft} />}
        <Text style={styles.title}>{title}</Text>
        {sub && <Text style={type.small}>{sub}</Text>}
      </View>
    </Pressable>
  );
}

/**
 * Later entries in the style array win, so `plain` must follow `chosen`: a selected plain choice
 * then stays transparent without a border. `tile` reverses the row, which puts the mark at the
 * right end.
 */
const styles = StyleSheet.create({
  choice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 56,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  tile: { flex: 1, flexDirection: 'row-reverse', alignItems: 'flex-start' },
  chosen: { borderColor: c.green, backgroundColor: c.greenSoft },
  plain: { minHeight: 44, padding: 0, borderWidth: 0, backgroundColor: 'transparent' },
  pressed: { opacity: 0.75 },
  words: { flex: 1, gap: 2 },
  title: { ...type.body, fontWeight: '700' },
});
