import { type ReactElement, useEffect, useRef } from 'react';
import { FlatList, StyleSheet } from 'react-native';
import { space } from '../../theme/tokens';

/** This close to the end, the list follows what arrives. */
const NEAR = 56;

interface TalkListProps<M> {
  /** The oldest first. */
  messages: readonly M[];
  /** Stays the same when the server gives a message its id. */
  keyOf: (message: M) => string;
  isOwn: (message: M) => boolean;
  children: (message: M) => ReactElement;
  /** Stands above the oldest message. */
  top?: ReactElement | false;
  /** Stands under the newest one. */
  bottom?: ReactElement;
}

/** What members say to each other. The list runs upside down, so that it starts at its newest end. */
export function TalkList<M>(props: TalkListProps<M>) {
  const { messages, keyOf, isOwn, children, top, bottom } = props;
  const list = useRef<FlatList<M>>(null);
  const away = useRef(0);
  const newest = messages.at(-1);
  const end = newest && keyOf(newest);
  const endsWithOwn = newest !== undefined && isOwn(newest);

  // biome-ignore lint/correctness/useExhaustiveDependencies: for each new message at the end
  useEffect(() => {
    if (away.current > 0 && (endsWithOwn || away.current < NEAR)) {
      list.current?.scrollToOffset({ offset: 0, animated: false });
    }
  }, [end]);

  return (
    <FlatList
      ref={list}
      inverted
      data={[...messages].reverse()}
      keyExtractor={keyOf}
      renderItem={({ item }) => children(item)}
      onScroll={({ nativeEvent }) => {
        away.current = nativeEvent.contentOffset.y;
      }}
      scrollEventThrottle={16}
      // A member who reads further up stays there when something arrives.
      maintainVisibleContentPosition={{ minIndexForVisible: 0 }}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.content}
      ListHeaderComponent={bottom}
      ListFooterComponent={top || undefined}
    />
  );
}

const styles = StyleSheet.create({
  // Upside down: a short talk begins at the upper edge.
  content: { flexGrow: 1, justifyContent: 'flex-end', padding: space.md },
});
