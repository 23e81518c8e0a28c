/*
 * Draws a pill-shaped button that swaps its chat icon for a spinner and ignores presses while
 * `busy` is set. The caller owns that flag and the work behind `onPress`.
 */
import { ActivityIndicator, type StyleProp, StyleSheet, Text, type ViewStyle } from 'react-native';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, radius } from '@/theme/tokens';

interface MessageButtonProps {
  /**
   * Goes into the spoken label, since the visible text "Message" is the same for each person in a
   * list.
   */
  name: string;
  busy?: boolean;
  onPress: () => void;
  /**
   * Applied last, so it overrides the button's own styles.
   */
  style?: StyleProp<ViewStyle>;
}

/** Opens the chat with a person. */
export function MessageButton({ name, busy = false, onPress, style }: MessageButtonProps) {
  return (
    <Touch
      role="button"
      aria-label={`Message ${name}`}
      aria-busy={busy}
      disabled={busy}
      hitSlop={5}
      onPress={onPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed, style]}
    >
      {busy ? (
        <ActivityIndicator size={14} color={c.white} />
      ) : (
        <Icon name="chatbubble" size={14} color={c.white} />
      )}
      <Text style={styles.label}>Message</Text>
    </Touch>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    minHeight: 38,
    paddingHorizontal: 12,
    borderRadius: radius.pill,
    backgroundColor: c.green,
  },
  pressed: { opacity: 0.8 },
  label: { fontSize: 13, fontWeight: '700', color: c.white },
});
