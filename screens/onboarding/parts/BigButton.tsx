/*
 * Draws a wide button, solid or outlined, with optional content on either side of its title. It
 * takes its colours and corners straight from the theme tokens and keeps no state.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, type ViewStyle } from 'react-native';
import { c, radius } from '../../../theme/tokens';

interface BigButtonProps {
  title: string;
  onPress: () => void;
  /**
   * Replaces the title for screen readers; without it they get the title itself.
   */
  accessibilityLabel?: string;
  outlined?: boolean;
  disabled?: boolean;
  /** Before or after the title. */
  before?: ReactNode;
  after?: ReactNode;
  /**
   * Applied last, so it can override the button's own look, including the dimming.
   */
  style?: StyleProp<ViewStyle>;
}

/** The button of the signed-out pages, which load before any kit does. */
export function BigButton(props: BigButtonProps) {
  const { title, onPress, accessibilityLabel, outlined, disabled, before, after, style } = props;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel ?? title}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        outlined ? styles.outlined : styles.solid,
        (pressed || disabled) && styles.dimmed,
        style,
      ]}
    >
      {before}
      <Text style={[styles.title, outlined && styles.outlinedTitle]}>{title}</Text>
      {after}
    </Pressable>
  );
}

/**
 * The height is a minimum and the title may shrink, so a long title wraps and the button grows
 * instead of cutting it off.
 */
const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    minHeight: 52,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: radius.md,
  },
  solid: { backgroundColor: c.green },
  outlined: { borderWidth: 1.5, borderColor: c.green, backgroundColor: c.white },
  dimmed: { opacity: 0.6 },
  title: { flexShrink: 1, fontSize: 16, fontWeight: '700', textAlign: 'center', color: c.white },
  outlinedTitle: { color: c.greenDark },
});
