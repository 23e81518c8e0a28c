import { type ReactElement, useEffect, useRef } from 'react';
import { FlatList, StyleSheet } from 'react-native';
import { space } from '@/theme/tokens';

/** Within this many points of the end, the list scrolls to new messages. */
const NEAR_END = 56;

interface MessageListProps<M> {
  /** The oldest first. */
  messages: readonly M[];
  /** Must stay the same when the server gives a message its id. */
  keyOf: (message: M) => string;
  isOwn: (message: M) => boolean;
  children: (message: M) => ReactElement;
  /** Shown above the oldest message. */
  top?: ReactElement | false;
  /** Shown under the newest message. */
  bottom?: ReactElement;
}

/** The messages of a chat. The list is inverted, so that it starts at the newest message. */
export function MessageList<M>(props: MessageListProps<M>) {
  const { messages, keyOf, isOwn, children, top, bottom } = props;
  const list = useRef<FlatList<M>>(null);
  const distanceToEnd = useRef(0);
  const newestMessage = messages.at(-1);
  const newestKey = newestMessage && keyOf(newestMessage);
  const endsWithOwn = newestMessage !== undefined && isOwn(newestMessage);

  // biome-ignore lint/correctness/useExhaustiveDependencies: for each new message at the end
  useEffect(() => {
    if (distanceToEnd.current > 0 && (endsWithOwn || distanceToEnd.current < NEAR_END)) {
      list.current?.scrollToOffset({ offset: 0, animated: false });
    }
  }, [newestKey]);

  return (
    <FlatList
      ref={list}
      inverted
      data={[...messages].reverse()}
      keyExtractor={keyOf}
      renderItem={({ item }) => children(item)}
      onScroll={({ nativeEvent }) => {
        distanceToEnd.current = nativeEvent.contentOffset.y;
      }}
      scrollEventThrottle={16}
      // The messages that the member is reading stay in place when others arrive.
      maintainVisibleContentPosition={{ minIndexForVisible: 0 }}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.content}
      ListHeaderComponent={bottom}
      ListFooterComponent={top || undefined}
    />
  );
}

const styles = StyleSheet.create({
  // The list is inverted, so this moves a short chat to the top.
  content: { flexGrow: 1, justifyContent: 'flex-end', padding: space.md },
});
