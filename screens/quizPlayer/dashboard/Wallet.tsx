/*
 * Shows the balance, how far the member is from a withdrawal, and their coins. Most of it comes
 * from the figures passed in, but whether they have to play first is read separately, so that card
 * can appear after the rest. No money moves here: both buttons just open the wallet page.
 */
import { StyleSheet, Text, View } from 'react-native';
import { FirstPlay, hasToPlayFirst } from '@/member-frame/cards/FirstPlay';
import { readWithdrawalInfo } from '@/member-frame/data/cash';
import { Button, Card, Progress, Row } from '@/member-frame/kit';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { useAsync } from '@/member-frame/kit/useAsync';
import { FitText } from '@/platform/FitText';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import type { TabProps } from './tab';
import { useCashText } from './useCashText';

export function Wallet({ figures, onNavigate: go }: TabProps) {
  // withdrawalProgress is shown as received, not worked out from the balance and leastWithdrawal.
  // A full bar therefore doesn't prove that a withdrawal is allowed.
  const { leastWithdrawal, withdrawalProgress, diamonds, gold, coins } = figures;
  // One text serves the spoken label, the large figure and the progress line, so that they agree
  // even when the balance isn't a number and is shown as sent.
  const balance = useCashText(figures);
  // The rest of the tab doesn't wait for this. The FirstPlay card is added only once
  // hasToPlayFirst accepts the info.
  const { data: info } = useAsync(readWithdrawalInfo, []);
  return (
    <>
      <Card>
        <View accessible aria-label={`Balance: ${balance}`}>
          <Text style={styles.label}>Balance</Text>
          <FitText size={34} style={styles.balance}>
            {balance}
          </FitText>
        </View>
        <Row style={styles.buttons}>
          <Button title="Withdraw" onPress={() => go('wallet')} style={styles.button} />
          <Button
            title="Add Funds"
            variant="secondary"
            onPress={() => go('wallet')}
            style={styles.button}
          />
        </Row>
      </Card>
      {hasToPlayFirst(info) && <FirstPlay info={info} onNavigate={go} />}
      <Card>
        <Text style={styles.label}>Withdrawal Progress</Text>
        <View style={styles.bar}>
          <Progress pct={withdrawalProgress} accessibilityLabel="Withdrawal Progress" />
        </View>
        <Text style={styles.progress}>{`${balance} / $${leastWithdrawal}`}</Text>
      </Card>
      <Figures
        figures={[
          { label: '💎 Diamonds', value: formatCount(diamonds), color: colors.goldVal },
          { label: '🥇 Gold', value: formatCount(gold) },
          { label: 'Total Coins', value: formatCount(coins) },
        ]}
      />
    </>
  );
}

/**
 * Both buttons have flex 1 and so share the row equally, whatever the length of their titles.
 */
const styles = StyleSheet.create({
  label: { fontSize: 14, fontWeight: '600', color: colors.text2 },
  balance: { marginVertical: 4, fontWeight: '800', color: colors.greenVal },
  buttons: { gap: 10, marginTop: space.sm },
  button: { flex: 1 },
  bar: { marginVertical: 10 },
  progress: { fontSize: 14, fontWeight: '700', color: colors.text1 },
});
