import { Text } from 'react-native';
import { radius } from '@/theme/tokens';
import { paletteStyles, usePalette } from './palette';

/**
 * How many items need attention in a tab or behind a chip. 0 isn't shown. The label of the tab has
 * to include the number for screen readers.
 */
export function CountBadge({ count }: { count: number | string | undefined }) {
  const styles = stylesFor(usePalette());
  return count ? <Text style={styles.badge}>{count}</Text> : null;
}

const stylesFor = paletteStyles((p) => ({
  badge: {
    minWidth: 19,
    paddingHorizontal: 5,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 11,
    lineHeight: 19,
    fontWeight: '800',
    textAlign: 'center',
    color: '#FFFFFF',
    backgroundColor: p.bad,
  },
}));
