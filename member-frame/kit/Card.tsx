/*
 * Frames its children in a rounded, bordered box that can take a tint or act as one large button.
 * Colours come from the current palette, and the presence of a press handler decides between a
 * plain view and a pressable.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { radius, space } from '@/theme/tokens';
import { paletteStyles, usePalette } from './palette';

interface CardProps {
  children?: ReactNode;
  /** Tints the card. */
  tone?: 'good' | 'warn' | 'bad';
  style?: StyleProp<ViewStyle>;
  /** Makes the whole card a button, so it can't contain other buttons. */
  onPress?: () => void;
  /** Read out instead of the card's texts. */
  accessibilityLabel?: string;
}

export function Card({ children, tone, style, onPress, accessibilityLabel }: CardProps) {
  const styles = stylesFor(usePalette());
  // Later entries win, so a tone replaces the card's border and background colours, and the
  // caller's style can override both.
  const look = [styles.card, tone && styles[tone], style];
  if (!onPress) return <View style={look}>{children}</View>;
  return (
    <Pressable
      role="button"
      aria-label={accessibilityLabel}
      onPress={onPress}
      style={({ pressed }) => [look, pressed && styles.pressed]}
    >
      {children}
    </Pressable>
  );
}

/**
 * The names good, warn and bad have to match the tone values, because the tone is used as the key.
 */
const stylesFor = paletteStyles((p) => ({
  card: {
    marginBottom: space.md,
    padding: space.md,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: p.border,
    borderRadius: radius.md,
    backgroundColor: p.card,
  },
  good: { borderColor: p.accentBorder, backgroundColor: p.goodSoft },
  warn: { borderColor: p.warn, backgroundColor: p.warnSoft },
  bad: { borderColor: p.bad, backgroundColor: p.badSoft },
  pressed: { opacity: 0.75 },
}));
