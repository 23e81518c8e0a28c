/*
 * Shows finished duels as a card of rows, and prepares the data for them. toResult turns a duel
 * into display texts and a tone, and HistoryTable draws these without knowing about outcomes or
 * currencies. The tone links the two: it colours both the pill and the amount.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Battle, Outcome } from '@/member-frame/data/battles';
import { Card, Row } from '@/member-frame/kit';
import { StatusPill, type Tone } from '@/member-frame/kit/StatusPill';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import type { Money } from '@/utils/currency';

/** Components that several views share. */

/** How a duel ended for the member. */
interface Result {
  /**
   * Serves as the React key of the row, so two results in one table must not share it.
   */
  id: number;
  /** "Won" */
  result: string;
  tone: Tone;
  title: string;
  score?: string;
  /** "+$1.80" */
  delta: string;
}

/**
 * A rule is drawn above every row but the first, so that lines appear only between rows.
 */
export function HistoryTable({ results }: { results: readonly Result[] }) {
  return (
    <Card style={styles.table}>
      {results.map(({ id, result, tone, title, score, delta }, index) => (
        <Row key={id} style={[styles.result, index > 0 && styles.ruled]}>
          <View>
            <StatusPill dot={false} tone={tone} label={result} />
          </View>
          <View style={styles.words}>
            <Text style={styles.title}>{title}</Text>
            {score && <Text style={styles.score}>{score}</Text>}
          </View>
          <Text style={[styles.delta, { color: INK[tone] }]}>{delta}</Text>
        </Row>
      ))}
    </Card>
  );
}

const INK: Partial<Record<Tone, string>> = { good: colors.greenVal, bad: colors.red };

/**
 * The Record type makes the compiler demand an entry here when Outcome gains a member.
 */
const OUTCOMES: Record<Outcome, Pick<Result, 'result' | 'tone'>> = {
  won: { result: 'Won', tone: 'good' },
  lost: { result: 'Lost', tone: 'bad' },
  tie: { result: 'Drawn', tone: 'quiet' },
};

/** Returns how a finished duel ended for the member. */
export function toResult(battle: Battle, { fmtWalletUSD }: Money): Result {
  const { id, member, rival, outcome, winnings, wager } = battle;
  // A win shows the winnings and a loss shows the wager, each with its sign put before the
  // formatted amount. All three texts are built first, and the outcome then picks one.
  const deltas = {
    won: `+${fmtWalletUSD(winnings)}`,
    lost: `−${fmtWalletUSD(wager)}`,
    tie: 'Refunded',
  };
  // A missing score counts as 0, so a rival who has none gives "3 – 0".
  return {
    id,
    ...OUTCOMES[outcome],
    title: rival.name || 'Opponent',
    score: `${member.score ?? 0} – ${rival.score ?? 0}`,
    delta: deltas[outcome],
  };
}

const styles = StyleSheet.create({
  table: { paddingVertical: space.xs },
  result: { gap: 10, minHeight: 54, paddingVertical: space.sm },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  words: { flex: 1, minWidth: 0 },
  title: { fontSize: 14, fontWeight: '700', color: colors.text1 },
  score: { marginTop: 1, fontSize: 13, color: colors.text2 },
  delta: { fontSize: 14, fontWeight: '800', color: colors.text2 },
});
