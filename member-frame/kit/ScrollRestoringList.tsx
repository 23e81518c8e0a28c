/*
 * Wraps a FlatList so that a return to a history step can start at the rows seen before. The
 * heights belong to the step object: the first render looks them up, and rows report theirs
 * through a context as they are laid out. With those heights, the start offset from
 * useScrollPosition becomes the index of the first row to render. The first scroll event then
 * releases that index.
 */
import {
  createContext,
  type Ref,
  useContext,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import {
  type CellRendererProps,
  FlatList,
  type FlatListProps,
  useWindowDimensions,
  View,
} from 'react-native';
import { HistoryStep } from './historyStep';
import { RowHeights } from './rowHeights';
import { ScrollingPage } from './scrollingPage';
import { useScrollPosition } from './useScrollPosition';

/**
 * The keys are weak, so the heights can be freed once nothing else holds the step.
 */
const heightsByStep = new WeakMap<object, RowHeights>();
const RowHeightsContext = createContext(new RowHeights());

interface ScrollRestoringListProps<T> extends FlatListProps<T> {
  data: readonly T[];
  keyExtractor: (item: T, index: number) => string;
  ref?: Ref<FlatList<T>>;
}

/**
 * A virtualised list that keeps its scroll position. It remembers the heights of its rows from the
 * last visit, so it can start in the middle without rendering everything above.
 */
export function ScrollRestoringList<T>(props: ScrollRestoringListProps<T>) {
  const step = useContext(HistoryStep);
  const window = useWindowDimensions();
  const list = useRef<FlatList<T>>(null);
  useImperativeHandle(props.ref, () => list.current as FlatList<T>, []);
  const [rowHeights] = useState(() => rowHeightsAt(step));
  const keys = props.data.map(props.keyExtractor);
  const { startOffset, scrollProps, scrollToTop } = useScrollPosition(
    (offset) => list.current?.scrollToOffset({ offset, animated: false }),
    (y) => rowHeights.newOffsetOf(y, keys),
  );
  // Held in state, so later renders keep the first answer even when heights or keys change. A
  // negative index becomes 0.
  const [firstIndex] = useState(() =>
    startOffset > 0 ? Math.max(0, rowHeights.indexAt(startOffset, keys)) : 0,
  );
  const [hasArrived, setArrived] = useState(false);
  // Without a dependency list this runs after each render, so rowHeights follows the data.
  useEffect(() => rowHeights.setKeys(keys));

  // At offset 0 this is false and adds no props. Otherwise the first batch has to fill the window:
  // with a height of 800 and no usable row height, 1 + 800 / 50 makes 17 rows.
  const positionProps = startOffset > 0 && {
    getItemLayout: (_: unknown, index: number) => ({
      index,
      offset: rowHeights.offsetOf(index, keys),
      length: rowHeights.heightOf(keys[index]),
    }),
    // If this stayed set, the top of the list would never be rendered.
    initialScrollIndex: hasArrived ? undefined : firstIndex,
    initialNumToRender: 1 + Math.ceil(window.height / (rowHeights.heightOf(undefined) || 50)),
  };
  return (
    <RowHeightsContext value={rowHeights}>
      <ScrollingPage value={{ scrollToTop, getView: () => list.current?.getNativeScrollRef() }}>
        <FlatList
          {...scrollProps}
          {...positionProps}
          tabIndex={0}
          {...props}
          ref={list}
          CellRendererComponent={Row}
          onScroll={(event) => {
            scrollProps.onScroll(event);
            props.onScroll?.(event);
            if (startOffset > 0) setArrived(true);
          }}
        />
      </ScrollingPage>
    </RowHeightsContext>
  );
}

function Row<T>({ cellKey, index, item: _, onLayout, ...cell }: CellRendererProps<T>) {
  const rowHeights = useContext(RowHeightsContext);
  return (
    <View
      {...cell}
      onLayout={(event) => {
        rowHeights.setHeight(cellKey, index, event.nativeEvent.layout);
        onLayout?.(event);
      }}
    />
  );
}

/** Outside the frame there is no step to go back to, so the rows start empty. */
function rowHeightsAt(step: object | undefined): RowHeights {
  // A known step gives back the same object, so heights measured now serve the next visit too.
  const rowHeights = (step && heightsByStep.get(step)) ?? new RowHeights();
  if (step) heightsByStep.set(step, rowHeights);
  return rowHeights;
}
