/*
 * Arranges the content of a page: titled sections, plain rows, and a grid that takes its number of
 * columns from the page width. Colors come from the palette and distances from the theme's tokens,
 * so the parts line up with each other.
 */
import { Children, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { layoutFor, space, type } from '@/theme/tokens';
import { usePageWidth } from './Column';
import { Heading } from './Heading';
import { usePalette } from './palette';

interface SectionProps {
  title: string;
  action?: ReactNode;
  /** The section ends with a card, which has its own margin. */
  cards?: boolean;
  children?: ReactNode;
}

/**
 * With `cards`, the later style replaces the bottom margin with one that is `space.md` smaller, to
 * make up for the margin of the last card.
 */
export function Section({ title, action, cards, children }: SectionProps) {
  const { text } = usePalette();
  return (
    <View style={[styles.section, cards && styles.cards]}>
      <View style={styles.head}>
        <Heading style={[type.h2, styles.title, { color: text }]}>{title}</Heading>
        {action}
      </View>
      {children}
    </View>
  );
}

interface RowProps {
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

export function Row({ children, style }: RowProps) {
  return <View style={[styles.row, style]}>{children}</View>;
}

/** One column on a phone, two or three in wider windows. */
export function ResponsiveGrid({ children }: { children?: ReactNode }) {
  const { columns } = layoutFor(usePageWidth());
  // A single column needs no cells. When the window changes between one column and more, the
  // children move in the tree, so React mounts them anew and their state is lost.
  if (columns === 1) return children;
  return (
    <View style={styles.grid}>
      {Children.map(children, (child) =>
        child ? <View style={[styles.cell, { width: `${100 / columns}%` }]}>{child}</View> : null,
      )}
    </View>
  );
}

/**
 * The grid's negative margin cancels the outer padding of its cells. The outer cells thus align
 * with the rest of the page, and neighbors stand two `space.xs` apart.
 */
const styles = StyleSheet.create({
  section: { marginBottom: space.xl },
  cards: { marginBottom: space.xl - space.md },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.sm,
    marginBottom: space.md,
  },
  title: { flexShrink: 1 },
  row: { flexDirection: 'row', alignItems: 'center' },
  grid: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -space.xs },
  cell: { paddingHorizontal: space.xs },
});
