import { type ReactNode, useState } from 'react';
import {
  ActivityIndicator,
  Pressable,
  ScrollView,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
} from 'react-native';
import type { RailHeight } from '../../member-frame/cards';
import { c, space } from '../../theme/tokens';

export function SeeAll({ of, onPress }: { of: string; onPress: () => void }) {
  return (
    <Pressable role="button" aria-label={`See all ${of}`} hitSlop={8} onPress={onPress}>
      <Text style={styles.seeAll}>See all{'  '}›</Text>
    </Pressable>
  );
}

export function Spinner({ height = 80 }: { height?: number }) {
  return (
    <View role="status" aria-busy aria-label="Loading" style={[styles.spinner, { height }]}>
      <ActivityIndicator color={c.green} />
    </View>
  );
}

/** No card is narrower. */
const CARD_WIDTH = 100;

interface RailProps<T> {
  load: { loading: boolean };
  list: readonly T[] | undefined;
  /** Kept free while the cards load, so that the page below stays where it is. */
  height: RailHeight;
  children: (item: T) => ReactNode;
}

/** Cards side by side, from edge to edge of the window. */
export function Rail<T>({ load, list = [], height, children }: RailProps<T>) {
  const { width, fontScale } = useWindowDimensions();
  const [moved, setMoved] = useState(false);
  const tallest = height.fixed + height.text * fontScale;
  if (load.loading) return <Spinner height={tallest} />;
  if (list.length === 0) return null;
  // Pictures cost the member data: those far beyond the edge wait until the rail is moved.
  const shown = moved ? list : list.slice(0, Math.ceil(width / CARD_WIDTH) + 1);
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      onScroll={() => setMoved(true)}
      scrollEventThrottle={100}
      style={styles.rail}
      contentContainerStyle={[styles.cards, { minHeight: tallest }]}
    >
      {shown.map(children)}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  seeAll: { paddingVertical: 6, fontSize: 13, fontWeight: '700', color: c.green },
  spinner: { alignItems: 'center', justifyContent: 'center' },
  rail: { marginHorizontal: -space.lg },
  cards: { paddingLeft: space.lg, paddingRight: space.sm },
});
