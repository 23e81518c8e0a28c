import { colors } from '../../theme/colors';

/** A percentage by how good it is. The yellow of fills is too pale for words. */
export function accuracyColor(percent: number): string {
  if (percent >= 70) return colors.greenVal;
  return percent >= 40 ? colors.goldVal : colors.red;
}
