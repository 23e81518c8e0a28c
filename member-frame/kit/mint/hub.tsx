import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { usePageWidth } from '@/member-frame/kit/Column';
import { Heading } from '@/member-frame/kit/Heading';
import { Row } from '@/member-frame/kit/layout';
import { mintType } from '@/theme/colors';
import { bp, space } from '@/theme/tokens';
import { Figure, type FigureProps } from './Figure';

/** The parts of hub pages, which show several views of one load. */

interface TwoColumnsProps {
  /** The second column's width. Without it, both columns are equally wide. */
  secondWidth?: number;
  /** The minimum width of the window for two columns. */
  minWidth?: number;
  children: [ReactNode, ReactNode];
}

/** Two columns if there is room. Otherwise, the second is under the first. */
export function TwoColumns({
  secondWidth,
  minWidth = bp.tablet,
  children: [first, second],
}: TwoColumnsProps) {
  const isWide = usePageWidth() >= minWidth;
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
      <View style={secondWidth ? { width: secondWidth } : styles.column}>{second}</View>
    </View>
  );
}

export function CardHeading({ title }: { title: string }) {
  return <Heading style={styles.heading}>{title}</Heading>;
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
  heading: { ...mintType.h3, marginBottom: 6 },
  stats: { flexWrap: 'wrap', alignItems: 'stretch', gap: 10, marginBottom: space.lg },
});
