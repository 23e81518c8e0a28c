/*
 * Lists what a round can pay, worked out from its entry fee alone. The fee is turned into diamonds
 * per right answer, and that number decides between a single practice row and the rows for
 * diamonds and jackpot. Each row is drawn by `Stake`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { colors } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { jackpotFor } from '@/utils/quizPay';

/**
 * Multiplies the diamonds for one answer into the "Win up to" value; the jackpot's label states
 * the same 10 as fixed text.
 */
const QUESTION_COUNT = 10;

/** Returns one diamond for each 50 cents. Halves are rounded up. */
const diamondsPerCorrect = (fee: number): number =>
  fee > 0 ? Math.max(1, Math.round(fee / 0.5)) : 0;

interface StakesProps {
  /** In US dollars. */
  fee: number;
  /** Adds what one right answer pays. */
  isDetailed?: boolean;
}

/** What a member can win in a round. */
export function Stakes({ fee, isDetailed }: StakesProps) {
  // Must stay above the early return, since hooks have to run in the same order on every render.
  const { fmtWalletUSD } = useMoney();
  const perAnswer = diamondsPerCorrect(fee);
  // Only a fee that isn't above 0 gives 0 here, because any paid round yields at least one
  // diamond: 0.20 rounds to 0 and is raised to 1.
  if (!perAnswer) return <Stake emoji="🥈" label="Reward" value="Silver (practice)" />;
  // A fee of 1.25 makes 2.5, rounded to 3 diamonds per answer, so the first row says "30
  // Diamonds".
  return (
    <>
      <Stake emoji="◇" label="Win up to" value={`${perAnswer * QUESTION_COUNT} Diamonds`} />
      <Stake
        emoji="🏆"
        label="Jackpot (10/10)"
        value={fmtWalletUSD(jackpotFor(fee))}
        color={colors.goldVal}
      />
      {isDetailed && (
        <Stake
          emoji="⚡"
          label="Per correct"
          value={`${perAnswer} ${perAnswer > 1 ? 'Diamonds' : 'Diamond'}`}
        />
      )}
    </>
  );
}

interface StakeProps {
  emoji: string;
  label: string;
  value: string;
  color?: string;
}

function Stake({ emoji, label, value, color = colors.text1 }: StakeProps) {
  // The row is read out as one element, label before value, and the emoji is left out.
  return (
    <View accessible aria-label={`${label}: ${value}`} style={styles.stake}>
      <Text style={styles.sign}>{emoji}</Text>
      <Text style={styles.label}>{label}</Text>
      <Text style={[styles.value, { color }]}>{value}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  // In large text, the value moves to the next line.
  stake: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    gap: 10,
    minHeight: 32,
  },
  sign: { minWidth: 24, fontSize: 16, textAlign: 'center', color: colors.greenVal },
  label: { flexGrow: 1, flexShrink: 1, fontSize: 14, color: colors.text2 },
  value: { flexShrink: 1, marginLeft: 'auto', fontSize: 15, fontWeight: '700' },
});
