import { colors } from '@/theme/colors';

/** Returns the text colour for a percentage. The yellow of bars is too pale for text. */
export function accuracyColor(percent: number): string {
  if (percent >= 70) return colors.greenVal;
  return percent >= 40 ? colors.goldVal : colors.red;
}
