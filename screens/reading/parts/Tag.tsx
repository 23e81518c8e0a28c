/*
 * Draws a text label as a small pill whose text, rim and fill all come from one colour through
 * badgeIn.
 */
import { StyleSheet, Text } from 'react-native';
import type { HexColor } from '@/theme/palettes';
import { badgeIn } from './tint';

interface TagProps {
  label: string;
  color: HexColor;
  /** On the large card at the top. */
  strong?: boolean;
}

export function Tag({ label, color, strong }: TagProps) {
  // An empty label would otherwise leave a bare coloured pill.
  if (label === '') return null;
  // The strings are alpha digits appended to the six-digit colour: '#112233' gets the fill
  // '#11223322' and the rim '#11223355', both denser than badgeIn's defaults.
  const look = strong ? badgeIn(color, '22', '55') : badgeIn(color);
  return <Text style={[styles.tag, look]}>{label}</Text>;
}

const styles = StyleSheet.create({
  tag: {
    alignSelf: 'flex-start',
    paddingHorizontal: 9,
    paddingVertical: 3,
    borderWidth: 1,
    borderRadius: 999,
    fontSize: 12,
    fontWeight: '700',
  },
});
