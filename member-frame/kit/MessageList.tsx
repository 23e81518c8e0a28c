import { type ReactElement, useEffect, useRef } from 'react';
import { FlatList, StyleSheet } from 'react-native';
import { space } from '../../theme/tokens';

/** Within this many points of the end, the list scrolls to new messages. */
const NEAR = 56;

interface TalkListProps<M> {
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
export function MessageList<M>(props: TalkListProps<M>) {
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
