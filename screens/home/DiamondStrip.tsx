/*
 * Draws one pressable strip with the member's diamonds, the part of them that shops accept, and
 * this month's savings. It keeps no state and works out no figures. The same facts are put
 * together twice, as a spoken label and as styled text, so a change to one usually needs the
 * other.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { Gem } from '@/member-frame/kit/Gem';
import { Icon } from '@/platform/Icon';
import { c, space } from '@/theme/tokens';
import { ksh } from '@/utils/currency';

interface DiamondStripProps {
  /** Undefined until it has loaded. */
  balance: number | undefined;
  /**
   * How many diamonds can be used in shops. Undefined if all can, because none are bonus diamonds.
   */
  shopBalance: number | undefined;
  /** How many shillings the member has saved this month. */
  savings: number;
  onPress: () => void;
}

export function DiamondStrip({ balance, shopBalance, savings, onPress }: DiamondStripProps) {
  // Compared with `undefined`, so that 0 diamonds for shops is still announced.
  const shopsText = shopBalance === undefined ? '' : `, ${shopBalance} of them for shops`;
  // With 40, 30 and 200 this starts "40 diamonds ready to use, 30 of them for shops. Saved KSh 200
  // this month". The label names savings of 0 too, while the visible text leaves them out.
  const label = `${balance ?? 'Your'} diamonds ready to use${shopsText}. Saved ${ksh(savings)} this month. Use your Diamonds.`;
  // The no-break space keeps the currency and the amount on one line.
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.strip, pressed && styles.pressed]}
    >
      <Gem size={20} />
      <Text style={styles.text}>
        <Text style={styles.strong}>{balance ?? '—'}</Text> Diamonds
        {shopBalance !== undefined && (
          <Text>
            {' '}
            · <Text style={styles.strong}>{shopBalance}</Text> for shops
          </Text>
        )}
        {savings > 0 && (
          <Text>
            {' '}
            · saved <Text style={styles.strong}>{ksh(savings).replace(' ', '\u00a0')}</Text>
          </Text>
        )}
      </Text>
      <Text style={styles.use}>Use</Text>
      <Icon name="arrow-forward" size={16} color={c.greenDark} />
    </Pressable>
  );
}

/**
 * The negative side margin cancels the page's padding of `space.lg`, so the colour reaches both
 * edges.
 */
const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 52,
    marginHorizontal: -space.lg,
    marginBottom: space.lg,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
    backgroundColor: c.greenSoft,
  },
  pressed: { opacity: 0.8 },
  text: { flex: 1, fontSize: 14, lineHeight: 18, color: c.textSoft },
  strong: { fontWeight: '800', color: c.greenDark },
  use: { fontSize: 14, fontWeight: '800', color: c.greenDark },
});
