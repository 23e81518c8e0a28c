/*
 * Passes a loaded list on to `Rail`, and otherwise draws two grey placeholders or nothing.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Rail, type RailHeight } from '@/member-frame/kit';
import { useMetrics } from '@/member-frame/kit/metrics';
import { c } from '@/theme/tokens';

interface PageRailProps<T> {
  /** Undefined until the first reply. */
  list: readonly T[] | undefined;
  loading: boolean;
  width: number;
  height: RailHeight;
  children: (item: T) => React.ReactNode;
}

/** A row of cards that scrolls sideways. Shows empty cards until the first ones have loaded. */
export function PageRail<T>({ list, loading, width, height, children }: PageRailProps<T>) {
  const spaces = useMetrics();
  const { fontScale } = useWindowDimensions();
  // An empty array counts as loaded, so it goes to `Rail` and not to the placeholders. A list that
  // is already there also stays visible while `loading` is true again.
  if (list) {
    return (
      <Rail load={{ loading: false }} list={list} height={height} spaces={spaces}>
        {children}
      </Rail>
    );
  }
  // No list and no request under way, for example after a failed first load.
  if (!loading) return null;
  // Only the text part grows with the font size: 226 fixed and 33 for text make 259 at scale 1 and
  // 275.5 at 1.5.
  const ghost = { width, height: height.fixed + height.text * fontScale };
  return (
    <View aria-busy style={[styles.ghosts, { gap: spaces.gap, marginRight: -spaces.gutter }]}>
      <View style={[styles.ghost, ghost]} />
      <View style={[styles.ghost, ghost]} />
    </View>
  );
}

const styles = StyleSheet.create({
  ghosts: { flexDirection: 'row', overflow: 'hidden' },
  ghost: { borderRadius: 14, backgroundColor: c.surface2 },
});
