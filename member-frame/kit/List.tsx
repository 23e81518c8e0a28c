import { isValidElement, type ReactElement, type ReactNode, type Ref, useState } from 'react';
import { type FlatList, StyleSheet, View } from 'react-native';
import { PullToRefresh } from '@/platform/PullToRefresh';
import { space } from '@/theme/tokens';
import { piecesOf } from '@/utils/piecesOf';
import { sameContent } from '@/utils/same';
import { Button } from './Button';
import { type ChipOption, Chips } from './Chips';
import { LoadingState } from './LoadingState';
import { Outdated } from './PageScroll';
import { ScrollRestoringList } from './ScrollRestoringList';
import { SearchField } from './SearchField';
import { EmptyState, type EmptyStateProps, ErrorState, type Failure } from './states';
import type { AsyncState } from './useAsync';
import type { EndInView } from './useEndInView';
import type { MorePages } from './usePages';

interface ListProps<T, Key extends string> extends ListStateProps {
  /** The rows to show. They may be filtered. */
  rows: readonly T[] | undefined;
  keyOf: (row: T, index: number) => string | number;
  children: (row: T, index: number) => ReactNode;
  /** How many rows are side by side. */
  columns?: number;

  /** The header, search and filters stay while the rows load, fail or are empty. */
  header?: ReactNode;
  search?: { value: string; onChange: (query: string) => void; placeholder: string };
  filters?: { value: Key; options: readonly ChipOption<Key>[]; onChange: (key: Key) => void };
  /** Keeps the rows until the next reply arrives, for searches that run while the member types. */
  steady?: boolean;

  /**
   * From `usePages`. The next page loads near the end of the list, or when the member presses the
   * button under the rows. With `byHand`, only the button loads it.
   */
  morePages?: MorePages & { label?: string; byHand?: boolean };
  /** Shown under the rows as soon as they have loaded. */
  footer?: ReactNode;
  /** From `useEndInView`, for a chat whose end stays in view. */
  end?: EndInView;
  /** For scrolling to a place in the header. */
  listRef?: Ref<FlatList>;
}

/** The load of a list, and the texts for waiting, a failure and an empty list. */
interface ListStateProps {
  /** Undefined if the rows needn't be loaded. */
  load?: Omit<AsyncState<unknown>, 'data'>;
  loadingText?: string;
  failure?: Failure;
  empty?: EmptyStateProps | ReactElement;
}

const NO_ROWS: readonly never[] = [];

/**
 * A virtualised list with search, filters and further pages. Use it as the body of a `Screen` with
 * `scroll` off. It isn't exported from the kit's index, as most screens don't need its code.
 */
export function List<T, Key extends string = string>(props: ListProps<T, Key>) {
  const { load, rows = NO_ROWS, keyOf, children, columns = 1, search, filters } = props;
  const { morePages, end } = props;
  const keyOfLine = ([first]: readonly T[], lineIndex: number) =>
    first === undefined ? '' : String(keyOf(first, lineIndex * columns));
  const lines = useSameItems(piecesOf(rows, columns), keyOfLine);
  const isWaiting = load?.loading && !(props.steady && lines.length > 0);
  const isSettled = !isWaiting && !load?.error;
  return (
    <View style={styles.body}>
      <ScrollRestoringList
        ref={(end?.view as Ref<FlatList>) ?? props.listRef}
        {...end?.scrollProps}
        data={isSettled ? lines : NO_ROWS}
        keyExtractor={keyOfLine}
        renderItem={({ item, index }) => (
          <Line items={item} firstIndex={index * columns} columns={columns}>
            {children}
          </Line>
        )}
        // Renders one window ahead and one behind. Rows further away would already load their
        // pictures.
        windowSize={3}
        keyboardShouldPersistTaps="handled"
        refreshControl={
          load && <PullToRefresh refreshing={load.refreshing} onRefresh={load.refresh} />
        }
        contentContainerStyle={[styles.content, end && styles.close]}
        onEndReachedThreshold={0.3}
        onEndReached={morePages && !morePages.byHand ? morePages.load : undefined}
        ListHeaderComponent={
          <>
            {load && <Outdated load={load} style={styles.outdated} />}
            {props.header}
            {search && (
              <View style={styles.search}>
                <SearchField {...search} />
              </View>
            )}
            {filters && <Chips {...filters} />}
          </>
        }
        ListEmptyComponent={<ListState {...props} />}
        ListFooterComponent={
          isSettled ? (
            <>
              {morePages && <MoreButton {...morePages} />}
              {props.footer}
            </>
          ) : undefined
        }
      />
    </View>
  );
}

/** Shown instead of the rows. */
function ListState({ load, loadingText, failure, empty }: ListStateProps) {
  if (load?.loading) return <LoadingState label={loadingText} />;
  if (load?.error) return <ErrorState {...failure} code={load.error} onRetry={load.reload} />;
  return isValidElement(empty) ? empty : empty && <EmptyState {...empty} />;
}

interface LineProps<T> {
  items: readonly T[];
  firstIndex: number;
  columns: number;
  children: (row: T, index: number) => ReactNode;
}

function Line<T>({ items, firstIndex, columns, children }: LineProps<T>) {
  const [onlyItem] = items;
  if (columns === 1) return onlyItem === undefined ? null : children(onlyItem, firstIndex);
  return (
    <View style={styles.line}>
      {Array.from({ length: columns }, (_, index) => {
        const item = items[index];
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: the cells of a line never move
          <View key={index} style={styles.cell}>
            {item !== undefined && children(item, firstIndex + index)}
          </View>
        );
      })}
    </View>
  );
}

/**
 * Keeps its height while a page loads. If the list became shorter and then longer again, it would
 * load page after page although nobody scrolls.
 */
function MoreButton({
  hasMore,
  loading,
  load,
  label = 'Load more',
}: MorePages & { label?: string }) {
  return (
    hasMore && (
      <Button title={label} variant="secondary" busy={loading} onPress={load} style={styles.more} />
    )
  );
}

/** Keeps the earlier object if an item has the same content, so that it doesn't render again. */
function useSameItems<Item>(
  items: readonly Item[],
  keyOf: (item: Item, index: number) => string,
): readonly Item[] {
  const [list, setList] = useState({ from: items, items });
  if (list.from === items) return list.items;
  const earlierItems = new Map(list.items.map((item, index) => [keyOf(item, index), item]));
  const newItems = items.map((item, index) => {
    const earlier = earlierItems.get(keyOf(item, index));
    return earlier !== undefined && sameContent(earlier, item) ? earlier : item;
  });
  setList({ from: items, items: newItems });
  return newItems;
}

const styles = StyleSheet.create({
  // The list scrolls to the edges of the page, so its padding is inside the content.
  body: { flex: 1, margin: -space.lg, marginBottom: -48 },
  content: { flexGrow: 1, padding: space.lg, paddingBottom: 48 },
  outdated: { top: -space.lg },
  close: { paddingBottom: space.sm },
  search: { marginBottom: space.md },
  line: { flexDirection: 'row', gap: space.md },
  cell: { flex: 1, minWidth: 0 },
  more: { marginVertical: space.md },
});
