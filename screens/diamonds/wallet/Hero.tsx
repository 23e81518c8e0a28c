/*
 * Draws the banner at the top of the wallet: the balance, what it is worth, the exchange rate and
 * the buttons that lead on. The balance comes ready with the wallet, while the rate is loaded
 * separately, so a failed rate replaces only its own line and can be retried there. The buttons do
 * nothing but navigate through `go`.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { DiamondBalance, DiamondRate } from '@/member-frame/data/diamonds';
import { Button, ErrorState } from '@/member-frame/kit';
import { Gem } from '@/member-frame/kit/Gem';
import type { AsyncState } from '@/member-frame/kit/useAsync';
import { V1_TRANSFERS_ENABLED } from '@/theme/flags';
import { c, radius, space } from '@/theme/tokens';
import { formatCount, useMoney } from '@/utils/currency';
import type { Navigate } from '@/utils/routes';

interface HeroProps {
  wallet: DiamondBalance;
  /**
   * An error is checked before the data, so it hides a rate that may still be present. `reload`
   * serves as the retry of the error view.
   */
  rate: AsyncState<DiamondRate>;
  go: Navigate;
}

export function Hero({ wallet: { earned, total }, rate, go }: HeroProps) {
  // The worth line is given both `earned` and `total`, while the rate line is simply the worth of
  // a single diamond.
  const { fmtSpendable, fmtDiamondWorth } = useMoney();
  // Until the rate has loaded, a single space holds its line open, so that the buttons below do
  // not jump when the text arrives. The button for sending exists only while
  // `V1_TRANSFERS_ENABLED` is on.
  return (
    <View style={styles.hero}>
      <Gem size={130} color="rgba(255,255,255,0.12)" style={styles.behind} />
      <Text style={styles.label}>Available balance</Text>
      <View style={styles.line}>
        <Text style={styles.total}>{formatCount(total)}</Text>
        <Gem size={28} color={c.white} />
      </View>
      <Text style={styles.worth}>{fmtSpendable(earned, total)}</Text>
      {rate.error ? (
        <View style={styles.failed}>
          <ErrorState code={rate.error} onRetry={rate.reload} />
        </View>
      ) : (
        <Text style={styles.rate}>
          {rate.data
            ? `1 diamond = ${fmtDiamondWorth(1)} off at participating Bazelo merchants`
            : ' '}
        </Text>
      )}
      <View style={styles.buttons}>
        <Button
          title="Earn diamonds"
          variant="secondary"
          onPress={() => go('community-quizzes')}
          style={styles.half}
        />
        <Button
          title="Spend diamonds"
          variant="secondary"
          onPress={() => go('community-merchants')}
          style={styles.half}
        />
      </View>
      {V1_TRANSFERS_ENABLED && (
        <Button
          title="Send to a member"
          icon="paper-plane-outline"
          color={c.greenDark}
          onPress={() => go('community-send-diamonds')}
        />
      )}
    </View>
  );
}

/**
 * `behind` lets the large gem stick out 22 past the right edge, and `overflow: 'hidden'` on `hero`
 * cuts it off at the rounded corner. `failed` has a white background to set the error view apart
 * from the green.
 */
const styles = StyleSheet.create({
  hero: {
    gap: 6,
    marginBottom: space.md,
    padding: 18,
    borderRadius: radius.lg,
    overflow: 'hidden',
    backgroundColor: c.green,
  },
  behind: { position: 'absolute', top: 18, right: -22 },
  label: { fontSize: 14, fontWeight: '600', color: c.white },
  line: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  total: { fontSize: 40, lineHeight: 48, fontWeight: '800', color: c.white },
  worth: { fontSize: 14, lineHeight: 19, color: c.white },
  rate: {
    marginTop: 6,
    paddingTop: 10,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: 'rgba(255,255,255,0.5)',
    fontSize: 13,
    lineHeight: 18,
    color: c.white,
  },
  failed: { marginTop: 6, borderRadius: radius.md, backgroundColor: c.white },
  buttons: { flexDirection: 'row', gap: 10, marginTop: 8, marginBottom: 4 },
  half: { flex: 1 },
});
