/*
 * Shows a line of text beside an icon, in the colours that KINDS assigns to the given kind.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import { colors } from '@/theme/colors';
import { c, radius } from '@/theme/tokens';

/**
 * `as const` keeps the icon names as literal types, and BannerProps takes its kinds from these
 * keys, so a new entry here is at once a valid kind.
 */
const KINDS = {
  notice: { icon: 'information-circle-outline', color: c.greenDark, background: c.greenSoft },
  problem: { icon: 'alert-circle-outline', color: colors.red, background: c.redSoft },
  terms: { icon: 'shield-checkmark-outline', color: c.greenDark, background: c.greenSoft },
} as const;

interface BannerProps {
  kind: keyof typeof KINDS;
  text: ReactNode;
  /**
   * Hides the banner but keeps its space, so that a second tap hits the same button as the first.
   */
  hidden?: boolean;
}

/**
 * A hidden banner is still laid out and gets its height from the text, so the caller must keep
 * passing the same text to keep the same space.
 */
export function Banner({ kind, text, hidden }: BannerProps) {
  const { icon, color, background } = KINDS[kind];
  return (
    <View style={[styles.banner, { backgroundColor: background }, hidden && styles.blank]}>
      <Icon name={icon} size={18} color={color} />
      <Text style={[styles.text, { color }]}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    gap: 8,
    marginTop: 14,
    paddingHorizontal: 12,
    paddingVertical: 10,
    borderRadius: radius.sm,
  },
  blank: { opacity: 0 },
  text: { flex: 1, fontSize: 13, lineHeight: 18 },
});
