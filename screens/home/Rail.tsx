import type { ReactNode } from 'react';
import { ActivityIndicator, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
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

interface RailProps<T> {
  load: { loading: boolean };
  list: readonly T[] | undefined;
  height: number;
  children: (item: T) => ReactNode;
}

/** Cards side by side, from edge to edge of the window. */
export function Rail<T>({ load, list = [], height, children }: RailProps<T>) {
  if (load.loading) return <Spinner height={height} />;
  if (list.length === 0) return null;
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.rail}
      contentContainerStyle={[styles.cards, { minHeight: height }]}
    >
      {list.map(children)}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  seeAll: { paddingVertical: 6, fontSize: 13, fontWeight: '700', color: c.green },
  spinner: { alignItems: 'center', justifyContent: 'center' },
  rail: { marginHorizontal: -space.lg },
  cards: { paddingLeft: space.lg, paddingRight: space.sm },
});
