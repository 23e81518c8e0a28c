import { type ReactNode, useState } from 'react';
import { FlatList, StyleSheet, Text, useWindowDimensions } from 'react-native';
import { Touch } from '@/platform/Touch';
import { c, space } from '@/theme/tokens';
import { usePageWidth } from './Column';
import { LoadingState } from './LoadingState';

export function SeeAll({ listName, onPress }: { listName: string; onPress: () => void }) {
  return (
    <Touch role="button" aria-label={`See all ${listName}`} hitSlop={8} onPress={onPress}>
      <Text style={styles.seeAll}>See all{'  '}›</Text>
    </Touch>
  );
}

/** The height of the cards: a fixed part, and the text at normal size. */
export interface RailHeight {
  fixed: number;
  text: number;
}

/** No card is narrower than this. */
const CARD_WIDTH = 100;

interface RailProps<T> {
  load: { loading: boolean };
  list: readonly T[] | undefined;
  /** Reserved while the cards load, so that the page below doesn't move. */
  height: RailHeight;
  /** The distance of the first card from the window's edge, and the gap between cards. */
  spaces?: { gutter: number; gap: number };
  children: (item: T) => ReactNode;
}

/** A row of cards that scrolls sideways, from edge to edge of the window. */
export function Rail<T>({ load, list = [], height, spaces, children }: RailProps<T>) {
  const width = usePageWidth();
  const { fontScale } = useWindowDimensions();
  const [hasScrolled, setScrolled] = useState(false);
  const minHeight = height.fixed + height.text * fontScale;
  if (load.loading) return <LoadingState height={minHeight} />;
  if (list.length === 0) return null;
  return (
    <FlatList
      horizontal
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      data={list}
      // The cards have their own keys.
      keyExtractor={(_, index) => String(index)}
      renderItem={({ item }) => <>{children(item)}</>}
      initialNumToRender={Math.ceil(width / CARD_WIDTH) + 1}
      // Pictures cost the member data, so those beyond the edge only load once the member scrolls.
      // Then more cards are rendered, as a quick swipe would stop at the last one.
      windowSize={hasScrolled ? 9 : 1}
      onScroll={() => setScrolled(true)}
      scrollEventThrottle={100}
      style={[styles.rail, spaces && { marginHorizontal: -spaces.gutter }]}
      contentContainerStyle={[
        styles.cards,
        { minHeight },
        spaces && { gap: spaces.gap, paddingHorizontal: spaces.gutter },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  seeAll: { paddingVertical: 6, fontSize: 13, fontWeight: '700', color: c.greenDark },
  rail: { marginHorizontal: -space.lg },
  cards: { paddingLeft: space.lg, paddingRight: space.sm },
});
