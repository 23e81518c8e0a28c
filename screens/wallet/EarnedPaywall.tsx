/*
 * Explains a refused withdrawal and points the member to the paid challenges. The route may carry
 * a reason, which then replaces the standard headline and drops the text about diamonds. Balances
 * come from `useBalance`, with separate flags for coins and cash, so one can show a dash while the
 * other already has its value. The conversion of diamonds to money comes from `useMoney`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, LoadingState } from '@/member-frame/kit';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useBalance } from '@/services/balance';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { formatWhole, useMoney } from '@/utils/currency';
import { text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { DottedRow } from './page/DottedRow';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/**
 * The note and the headline text below spell this number out, so change all three together.
 */
const MIN_DIAMONDS = 1_000;

/** Says why a withdrawal was refused, and how to win diamonds that can be redeemed for cash. */
export default function EarnedPaywallScreen({ params, onNavigate: go, onBack }: Props) {
  // An empty text means that no reason was given, and the page falls back to its own explanation.
  const reason = text(params.reason);
  const { config, diamondsToUSD, fmtWalletUSD } = useMoney();
  const { diamonds, gold, cash, hasLoadedCash, hasLoadedCoins, loading } = useBalance();
  // Converted through `useMoney`, so the note follows the rate held there instead of repeating an
  // amount.
  const worth = `${config.baseSymbol}${formatWhole(diamondsToUSD(MIN_DIAMONDS))}`;
  // Pairs of a sign and its words. The words also serve as the React key, so no two notes may read
  // the same.
  const notes = [
    ['★', 'Win paid challenges to earn redeemable coins'],
    ['💸', `1,000 Diamonds = ${worth} of goods at participating shops`],
    ['🎁', 'Gold unlocks cosmetics, power-ups & task boosts'],
  ];
  // Shows a dash until the coins have been loaded, because a 0 would tell the member that there
  // are none.
  const coinText = (amount: number) => (hasLoadedCoins ? formatWhole(amount) : '—');
  return (
    <MintPage
      onBack={onBack}
      footer={
        <View style={styles.buttons}>
          <Button title="Play a Paid Challenge" onPress={() => go('explore')} />
          <Button title="Back to Wallet" variant="secondary" onPress={onBack} />
        </View>
      }
    >
      <Headline
        symbol={
          <Text allowFontScaling={false} style={styles.lock}>
            🔒
          </Text>
        }
        title={reason || 'You need Diamonds 💎 to withdraw'}
        text={
          // A reason from the server has nothing to do with diamonds.
          reason
            ? undefined
            : 'Only Diamonds won from paid solo-play challenges can be redeemed to cash (min 1,000). Gold coins are for boosting tasks, power-ups, and cosmetics — never cash.'
        }
      />
      {loading ? (
        <LoadingState />
      ) : (
        <Card>
          <DottedRow label="Diamonds 💎" value={coinText(diamonds)} color={colors.goldVal} />
          <DottedRow label="Gold 🥇" value={coinText(gold)} color={colors.purple} />
          <DottedRow
            label="Cash Balance"
            value={hasLoadedCash ? fmtWalletUSD(cash) : '—'}
            color={colors.greenVal}
          />
        </Card>
      )}
      {notes.map(([emoji, note]) => (
        <View key={note} style={styles.note}>
          <Text aria-hidden allowFontScaling={false} style={styles.sign}>
            {emoji}
          </Text>
          <Text style={styles.words}>{note}</Text>
        </View>
      ))}
    </MintPage>
  );
}

/**
 * The `lineHeight` of `lock` equals its height, which centres the symbol vertically. It relies on
 * font scaling being off for that text.
 */
const styles = StyleSheet.create({
  buttons: { gap: space.sm },
  lock: {
    width: 76,
    height: 76,
    overflow: 'hidden',
    borderRadius: 22,
    fontSize: 36,
    lineHeight: 76,
    textAlign: 'center',
    backgroundColor: colors.goldBg,
  },
  note: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: 8 },
  sign: { width: 26, fontSize: 18, textAlign: 'center', color: colors.goldVal },
  words: { flex: 1, fontSize: 14, lineHeight: 20, color: colors.text1 },
});
