/*
 * Draws a pressable button with a title and an optional icon or spinner. Its colours come from a
 * colour passed by the caller or from a variant that picks them out of the current palette. The
 * room on the page then adjusts the padding, the maximum width and the icon, while the disabled
 * and busy states together decide whether presses count.
 */
import type { ViewStyle } from 'react-native';
import { ActivityIndicator, Pressable, type StyleProp, StyleSheet, Text } from 'react-native';
import { Icon, type IconName } from '@/platform/Icon';
import { type HexColor, inkOn, type Palette } from '@/theme/palettes';
import { radius, space } from '@/theme/tokens';
import { MAX_COLUMN_WIDTH, usePageWidth } from './Column';
import { LARGE_PHONE, useHasRoom } from './metrics';
import { usePalette } from './palette';
import { pressedState } from './pressed';

/**
 * A function instead of fixed colours, because the palette comes from a hook while the button
 * renders.
 */
type Look = (palette: Palette) => { fill: string; ink: string; border: string };

const FILLED: Look = ({ fill, onFill }) => ({ fill, ink: onFill, border: fill });

/**
 * The check with satisfies keeps the literal keys, so the variant prop accepts exactly these four
 * names.
 */
const VARIANTS = {
  primary: FILLED,
  diamond: FILLED,
  secondary: ({ card, text, border }) => ({ fill: card, ink: text, border }),
  danger: ({ card, bad }) => ({ fill: card, ink: bad, border: bad }),
} satisfies Record<string, Look>;

interface ButtonProps {
  title: string;
  onPress?: () => void;
  variant?: keyof typeof VARIANTS;
  /** A colour of its own, such as that of a payment service. */
  color?: HexColor;
  disabled?: boolean;
  /** Shows a spinner and ignores presses while its work is running. */
  busy?: boolean;
  icon?: IconName;
  /** For a button that can be switched on and off. */
  selected?: boolean;
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
}

export function Button(props: ButtonProps) {
  const { title, variant = 'primary', color, disabled, busy, icon, style, onPress } = props;
  const palette = usePalette();
  const hasRoom = useHasRoom(300);
  // In a narrow column the page width is at most 630, so this holds just for pages outside one
  // that are more than 640 wide.
  const isPageWide = usePageWidth() > MAX_COLUMN_WIDTH;
  // A colour of its own wins over the variant, and the text colour is derived from it.
  const { fill, ink, border } = color
    ? { fill: color, ink: inkOn(color), border: color }
    : VARIANTS[variant](palette);
  // Busy blocks presses as disabled does, but the faded style below depends on disabled alone, so
  // a busy button keeps its full colour.
  const isOff = Boolean(disabled || busy);
  return (
    <Pressable
      role="button"
      aria-label={props.accessibilityLabel ?? title}
      aria-disabled={isOff}
      aria-busy={Boolean(busy)}
      {...pressedState(props.selected)}
      disabled={isOff}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: fill, borderColor: border },
        !hasRoom && styles.narrow,
        isPageWide && styles.short,
        pressed && styles.pressed,
        disabled && styles.disabled,
        style,
      ]}
    >
      {busy ? (
        <ActivityIndicator size={17} color={ink} />
      ) : (
        icon && hasRoom && <Icon name={icon} size={17} color={ink} />
      )}
      <Text maxFontSizeMultiplier={1.2} style={[styles.title, { color: ink }]}>
        {title}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 7,
    minHeight: 46,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderWidth: 1,
    borderRadius: radius.sm,
  },
  // Leaves room for two buttons side by side, also on narrow phones and in large type.
  narrow: { paddingHorizontal: 8 },
  // In the wide layouts, some cards are 1,200 points wide.
  short: { maxWidth: LARGE_PHONE },
  title: { flexShrink: 1, minWidth: 0, fontSize: 15, fontWeight: '700', textAlign: 'center' },
  pressed: { opacity: 0.8 },
  disabled: { opacity: 0.45 },
});
