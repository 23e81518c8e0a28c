/*
 * Draws a short label on a rounded, tinted background, cut off after one line.
 */
import { StyleSheet, Text } from 'react-native';
import { c, colorNamed } from '@/theme/tokens';

interface PillProps {
  label: string;
  /** The name of a colour, which may come from the server. */
  tint?: string;
}

/**
 * Without a tint, the colour named "chip" is used.
 */
export function Pill({ label, tint = 'chip' }: PillProps) {
  return (
    <Text numberOfLines={1} style={[styles.pill, { backgroundColor: colorNamed(tint) }]}>
      {label}
    </Text>
  );
}

/**
 * iOS only rounds the background of a text if its overflow is hidden.
 */
const styles = StyleSheet.create({
  pill: {
    flexShrink: 0,
    maxWidth: '100%',
    paddingHorizontal: 7,
    paddingVertical: 3,
    borderRadius: 7,
    overflow: 'hidden',
    fontSize: 11,
    fontWeight: '600',
    color: c.textSoft,
  },
});
