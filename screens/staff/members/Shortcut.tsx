/*
 * Draws a round icon button with a short label beneath it, for a row of quick actions. It holds no
 * state: the parent supplies the icon, the text and what a press does.
 */
import { StyleSheet, Text } from 'react-native';
import { Disc } from '@/member-frame/kit/Disc';
import { Icon, type IconName } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c } from '@/theme/tokens';

interface ShortcutProps {
  icon: IconName;
  /**
   * Both the visible text and the spoken name of the button.
   */
  label: string;
  onPress: () => void;
}

/** One of four round buttons in a row. */
export function Shortcut({ icon, label, onPress }: ShortcutProps) {
  return (
    <Touch
      role="button"
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.quick, pressed && styles.pressed]}
    >
      <Disc size={48}>
        <Icon name={icon} size={22} color={c.green} />
      </Disc>
      <Text numberOfLines={2} maxFontSizeMultiplier={1.2} style={styles.label}>
        {label}
      </Text>
    </Touch>
  );
}

/**
 * Each button takes an equal share of the row, so a long label wraps to a second line instead of
 * pushing its neighbours aside.
 */
const styles = StyleSheet.create({
  quick: { flex: 1, alignItems: 'center', gap: 6 },
  pressed: { opacity: 0.7 },
  label: { fontSize: 12, fontWeight: '600', textAlign: 'center', color: c.text },
});
