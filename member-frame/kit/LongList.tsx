import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { PullToRefresh } from '../../platform/PullToRefresh';
import { space } from '../../theme/tokens';
import { Outdated } from './PageScroll';
import { PlacedList, type PlacedListProps } from './PlacedList';
import type { Pull } from './useAsync';

type Replaced = 'refreshing' | 'onRefresh' | 'ListHeaderComponent';

interface LongListProps<T> extends Omit<PlacedListProps<T>, Replaced> {
  ListHeaderComponent?: ReactElement;
  refresh?: Pull;
}

/**
 * The body of a `Screen` with `scroll` off: a list without an end, of which the phone draws what is
 * near the window. Import it by itself, since most screens do without the weight of it.
 */
export function LongList<T>({ refresh, ListHeaderComponent: header, ...list }: LongListProps<T>) {
  return (
    <View style={styles.body}>
      <PlacedList
        keyboardShouldPersistTaps="handled"
        refreshControl={
          refresh && <PullToRefresh refreshing={refresh.refreshing} onRefresh={refresh.onRefresh} />
        }
        contentContainerStyle={styles.content}
        ListHeaderComponent={
          <>
            {refresh?.outdated && <Outdated style={styles.outdated} />}
            {header}
          </>
        }
        {...list}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  // It scrolls to the edges of the page, whose padding moves with the content.
  body: { flex: 1, margin: -space.lg, marginBottom: -48 },
  content: { flexGrow: 1, padding: space.lg, paddingBottom: 48 },
  outdated: { top: -space.lg },
});
