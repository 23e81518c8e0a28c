/*
 * Shows what the owner can withdraw and, while a payout is possible, the smallest payout and a
 * button to ask for one. It keeps no state: the caller says through minPayout whether payouts are
 * open, and the button only calls onRequest.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/member-frame/kit/Button';
import { FitText } from '@/platform/FitText';
import { Icon } from '@/platform/Icon';
import { shillings } from '@/screens/merchant/texts';
import { c, radius, space } from '@/theme/tokens';

interface BalanceProps {
  /**
   * The earnings screen passes whole shillings, rounded down, so a balance of 902.5 comes in as
   * 902.
   */
  availableKes: number;
  /** Undefined while no payout is possible. */
  minPayout?: number;
  onRequest: () => void;
}

/**
 * With a minPayout of 100, a balance of 99 shows just the minimum, and 100 shows the button too.
 * Undefined hides both.
 */
export function Balance({ availableKes, minPayout, onRequest }: BalanceProps) {
  return (
    <View style={styles.panel}>
      <View
        accessible
        aria-label={`Available for payout ${shillings(availableKes)}`}
        style={styles.row}
      >
        <View style={styles.words}>
          <Text style={styles.text}>Available for payout</Text>
          <FitText size={34} style={styles.figure}>
            {shillings(availableKes)}
          </FitText>
          <Text style={styles.text}>From completed, settled orders</Text>
        </View>
        <Icon name="wallet-outline" size={34} color={c.white} />
      </View>
      {minPayout !== undefined && availableKes >= minPayout && (
        <Button title="Request payout" variant="secondary" onPress={onRequest} />
      )}
      {minPayout !== undefined && (
        <Text style={styles.text}>{`Minimum payout ${shillings(minPayout)}`}</Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    gap: space.md,
    marginBottom: space.md,
    padding: space.lg,
    borderRadius: radius.md,
    backgroundColor: c.green,
  },
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: space.md },
  words: { flex: 1, gap: 2 },
  text: { fontSize: 14, color: c.white },
  figure: { fontWeight: '800', color: c.white },
});
