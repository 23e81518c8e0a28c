import type { ReactNode } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { Battle, Outcome } from '../../../member-frame/data/battles';
import { Card, Chip, LoadingState, Row } from '../../../member-frame/kit';
import { TextLink } from '../../../member-frame/kit/forms/TextLink';
import { Figure } from '../../../member-frame/kit/older/Figure';
import { StatusPill, type Tone } from '../../../member-frame/kit/StatusPill';
import type { AsyncState } from '../../../member-frame/kit/useAsync';
import { colors } from '../../../theme/colors';
import { bp, space } from '../../../theme/tokens';
import type { Money } from '../../../utils/currency';

/** What the views of the hub are drawn with, beside the kit. */

interface BesideProps {
  /** The second column's width; without one both are equally wide. */
  side?: number;
  children: [ReactNode, ReactNode];
}

/** Two columns where there is room, else one under the other. */
export function Beside({ side, children: [first, second] }: BesideProps) {
  const isWide = useWindowDimensions().width >= bp.tablet;
  if (!isWide) {
    return (
      <>
        {first}
        {second}
      </>
    );
  }
  return (
    <View style={styles.beside}>
      <View style={styles.column}>{first}</View>
      <View style={side ? { width: side } : styles.column}>{second}</View>
    </View>
  );
}

interface LoadedProps<T> {
  state: AsyncState<T>;
  /** "Could not load your team." */
  failed: string;
  children: (data: T) => ReactNode;
}

/** One of several loads of a view: its failure takes a line, not the page. */
export function Loaded<T>({ state, failed, children }: LoadedProps<T>) {
  const { data, loading, reload } = state;
  if (data !== undefined) return children(data);
  if (loading) return <LoadingState />;
  return (
    <Card>
      <Text role="alert" style={styles.what}>
        {failed}
      </Text>
      <TextLink title="Try again" onPress={reload} />
    </Card>
  );
}

interface Stat {
  label: string;
  value: string | number;
  note?: string;
  color?: string;
}

export function StatsGrid({ stats }: { stats: readonly Stat[] }) {
  return (
    <Row style={styles.stats}>
      {stats.map((stat) => (
        <Figure key={stat.label} {...stat} />
      ))}
    </Row>
  );
}

interface PillSelectorProps<Value> {
  /** What is chosen with it. */
  label: string;
  options: readonly { value: Value; label: string }[];
  value: Value;
  onChange: (value: Value) => void;
}

export function PillSelector<Value>({ label, options, value, onChange }: PillSelectorProps<Value>) {
  return (
    <View role="group" aria-label={label}>
      <Text style={styles.choose}>{label}</Text>
      <Row style={styles.pills}>
        {options.map((option) => (
          <Chip
            key={option.label}
            label={option.label}
            selected={option.value === value}
            onPress={() => onChange(option.value)}
          />
        ))}
      </Row>
    </View>
  );
}

/** How something ended for the member. */
export interface Result {
  id: number;
  /** "Won" */
  result: string;
  tone: Tone;
  what: string;
  when?: string;
  /** "+$1.80" */
  delta: string;
}

export function HistoryTable({ results }: { results: readonly Result[] }) {
  return (
    <Card style={styles.table}>
      {results.map(({ id, result, tone, what, when, delta }, at) => (
        <Row key={id} style={[styles.result, at > 0 && styles.ruled]}>
          <View>
            <StatusPill dot={false} tone={tone} label={result} />
          </View>
          <View style={styles.words}>
            <Text style={styles.what}>{what}</Text>
            {when && <Text style={styles.when}>{when}</Text>}
          </View>
          <Text style={[styles.delta, { color: INK[tone] }]}>{delta}</Text>
        </Row>
      ))}
    </Card>
  );
}

const INK: Partial<Record<Tone, string>> = { good: colors.greenVal, bad: colors.red };

const ENDED: Record<Outcome, Pick<Result, 'result' | 'tone'>> = {
  won: { result: 'Won', tone: 'good' },
  lost: { result: 'Lost', tone: 'bad' },
  tie: { result: 'Drawn', tone: 'quiet' },
};

/** A duel that is over, from the member's side. */
export function toResult(battle: Battle, { fmtWalletUSD }: Money): Result {
  const { id, own, other, outcome, winnings, wager } = battle;
  const deltas = {
    won: `+${fmtWalletUSD(winnings)}`,
    lost: `−${fmtWalletUSD(wager)}`,
    tie: 'Refunded',
  };
  return {
    id,
    ...ENDED[outcome],
    what: other.name || 'Opponent',
    when: `${own.score ?? 0} – ${other.score ?? 0}`,
    delta: deltas[outcome],
  };
}

const styles = StyleSheet.create({
  beside: { flexDirection: 'row', maxWidth: 1560, alignItems: 'flex-start', gap: space.lg },
  column: { flex: 1, minWidth: 0 },
  stats: { flexWrap: 'wrap', alignItems: 'stretch', gap: 10, marginBottom: space.lg },
  choose: { marginBottom: 6, fontSize: 13, fontWeight: '600', color: colors.text2 },
  pills: { flexWrap: 'wrap', marginBottom: space.xs },
  table: { paddingVertical: space.xs },
  result: { gap: 10, minHeight: 54, paddingVertical: space.sm },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  words: { flex: 1, minWidth: 0 },
  what: { fontSize: 14, fontWeight: '700', color: colors.text1 },
  when: { marginTop: 1, fontSize: 13, color: colors.text2 },
  delta: { fontSize: 14, fontWeight: '800', color: colors.text2 },
});
