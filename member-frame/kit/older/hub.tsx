import type { ReactNode } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { colors } from '../../../theme/colors';
import { bp, space } from '../../../theme/tokens';
import { Card } from '../Card';
import { TextLink } from '../forms/TextLink';
import { LoadingState } from '../LoadingState';
import { Row } from '../layout';
import type { AsyncState } from '../useAsync';
import { Figure, type FigureProps } from './Figure';

/** What hubs are drawn with: pages of several views on one load. */

interface BesideProps {
  /** The second column's width; without one both are equally wide. */
  side?: number;
  /** How wide the window must be for both. */
  from?: number;
  children: [ReactNode, ReactNode];
}

/** Two columns where there is room, else one under the other. */
export function Beside({ side, from = bp.tablet, children: [first, second] }: BesideProps) {
  const isWide = useWindowDimensions().width >= from;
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

/**
 * One of several loads of a view: its failure takes a line, not the page, and what was read before
 * stays under that.
 */
export function Loaded<T>({ state, failed, children }: LoadedProps<T>) {
  const { data, loading, error, reload, refresh } = state;
  const isHeld = data !== undefined;
  if (loading && !isHeld) return <LoadingState />;
  return (
    <>
      {(error || !isHeld) && (
        <Card>
          <Text role="alert" style={styles.failed}>
            {failed}
          </Text>
          <View style={styles.again}>
            <TextLink title="Try again" onPress={isHeld ? refresh : reload} />
          </View>
        </Card>
      )}
      {isHeld && children(data)}
    </>
  );
}

export function CardHeading({ title }: { title: string }) {
  return (
    <Text role="heading" aria-level={2} style={styles.heading}>
      {title}
    </Text>
  );
}

export function StatsGrid({ stats }: { stats: readonly FigureProps[] }) {
  return (
    <Row style={styles.stats}>
      {stats.map((stat) => (
        <Figure key={stat.label} {...stat} />
      ))}
    </Row>
  );
}

const styles = StyleSheet.create({
  beside: { flexDirection: 'row', maxWidth: 1560, alignItems: 'flex-start', gap: space.lg },
  column: { flex: 1, minWidth: 0 },
  failed: { fontSize: 14, fontWeight: '700', color: colors.text1 },
  // Its words stand under those above, and its room to be touched reaches into the card's margin.
  again: { alignSelf: 'flex-start', marginLeft: -8, marginBottom: -10 },
  heading: { marginBottom: 6, fontSize: 17, fontWeight: '800', color: colors.text1 },
  stats: { flexWrap: 'wrap', alignItems: 'stretch', gap: 10, marginBottom: space.lg },
});

/** What stands in place of a figure: dots while it loads, a dash when it could not be read. */
export const missing = ({ loading }: Pick<AsyncState<unknown>, 'loading'>): string =>
  loading ? '…' : '—';
