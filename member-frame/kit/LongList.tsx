import { FlatList, type FlatListProps, StyleSheet, View } from 'react-native';
import { PullToRefresh } from '../../platform/PullToRefresh';
import { space } from '../../theme/tokens';
import type { Pull } from './useAsync';

interface LongListProps<T> extends Omit<FlatListProps<T>, 'refreshing' | 'onRefresh'> {
  refresh?: Pull;
}

/**
 * The body of a `Screen` with `scroll` off: a list without an end, of which the phone draws what is
 * near the window. Import it by itself, since most screens do without the weight of it.
 */
export function LongList<T>({ refresh, ...list }: LongListProps<T>) {
  return (
    <View style={styles.body}>
      <FlatList
        keyboardShouldPersistTaps="handled"
        refreshControl={refresh && <PullToRefresh {...refresh} />}
        contentContainerStyle={styles.content}
        {...list}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  // It scrolls to the edges of the page, whose padding moves with the content.
  body: { flex: 1, margin: -space.lg, marginBottom: -48 },
  content: { flexGrow: 1, padding: space.lg, paddingBottom: 48 },
});
