import { memo, useEffect, useRef, useState } from 'react';
import { FlatList, StyleSheet, Text, View } from 'react-native';
import type { ChatAttachment } from '@/api/chat';
import { openShareCard } from '@/member-frame/cards/openShareCard';
import type { ShareCardMeta } from '@/member-frame/data/shares';
import { Heading } from '@/member-frame/kit/Heading';
import { LoadingState } from '@/member-frame/kit/LoadingState';
import { Problem } from '@/member-frame/kit/Problem';
import { ErrorState } from '@/member-frame/kit/states';
import { LiveRegionText } from '@/platform/LiveRegion';
import { textStyles } from '@/screens/chat/look';
import { isSent } from '@/services/chat/chatHistory';
import type { OpenConversation } from '@/services/chat/conversation';
import type { ThreadMessage } from '@/services/chat/threadMessage';
import { c } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { Bubble } from './Bubble';
import { TextBubble } from './Content';
import { Gifts } from './gifts';
import { keyOf, type MessageRow, toMessageRows } from './messageRows';
import { quoteOf } from './QuotedMessage';
import { toggleReaction } from './toggleReaction';
import type { Peer } from './usePeer';

/** If the list is this close to its end, it scrolls to new messages. */
const NEAR_END = 56;
/** The distance between the upper edge and a quoted message after the list has scrolled to it. */
const QUOTE_OFFSET = 90;

interface MessagesProps {
  conversation: OpenConversation;
  peer: Pick<Peer, 'title' | 'avatar' | 'isGroup'>;
  onActions: (message: ThreadMessage) => void;
  onOpenImage: (attachment: ChatAttachment) => void;
  onNavigate: Navigate;
}

/** Shows the messages of a chat. The list is inverted, so that it starts at the newest message. */
export function Messages(props: MessagesProps) {
  const { conversation, peer, onActions, onOpenImage, onNavigate } = props;
  const messages = useStore(conversation, (state) => state.messages);
  const loading = useStore(conversation, (state) => state.loading);
  const failure = useStore(conversation, (state) => state.failure);
  const myId = useStore(conversation, (state) => state.myId);
  const [gifts] = useState(() => new Gifts());
  useEffect(() => void gifts.loadStates(messages), [gifts, messages]);
  const list = useRef<FlatList<MessageRow>>(null);
  const distanceToEnd = useRef(0);
  const rows = toMessageRows(messages, peer.isGroup);
  const [newestRow] = rows;
  const newestKey = newestRow && keyOf(newestRow);
  const isNewestMine = newestRow?.message.mine;

  // biome-ignore lint/correctness/useExhaustiveDependencies: for each new message at the end
  useEffect(() => {
    if (isNewestMine || distanceToEnd.current < NEAR_END)
      list.current?.scrollToOffset({ offset: 0, animated: true });
  }, [newestKey]);

  const onReact = (id: number, emoji: string) => void toggleReaction(conversation, id, emoji);
  const onOpenShare = (card: ShareCardMeta) => void openShareCard(card, onNavigate);
  const onJump = (id: string) => {
    const index = toMessageRows(conversation.get().messages, false).findIndex(
      ({ message }) => `${message.id}` === id,
    );
    if (index < 0) return;
    list.current?.scrollToIndex({ index, viewPosition: 1, viewOffset: -QUOTE_OFFSET });
  };

  if (loading) return <LoadingState />;
  if (failure && rows.length === 0) {
    return <ErrorState text={failure} onRetry={() => conversation.tryAgain()} />;
  }
  return (
    <FlatList
      ref={list}
      inverted
      // In heights of the window. Each new message makes React compare all the rendered rows, so
      // keep few.
      windowSize={7}
      data={rows}
      keyExtractor={keyOf}
      renderItem={({ item }) => (
        <Row
          {...item}
          myId={myId}
          chatTitle={peer.title}
          avatar={peer.avatar}
          gifts={gifts}
          onActions={onActions}
          onJump={onJump}
          onReact={onReact}
          onOpenShare={onOpenShare}
          onOpenImage={onOpenImage}
        />
      )}
      onScroll={({ nativeEvent }) => {
        distanceToEnd.current = nativeEvent.contentOffset.y;
      }}
      scrollEventThrottle={16}
      onEndReached={() => void conversation.loadEarlier()}
      onEndReachedThreshold={0.5}
      // Members who are reading older messages stay there when a new one arrives.
      maintainVisibleContentPosition={{ minIndexForVisible: 0, autoscrollToTopThreshold: NEAR_END }}
      onScrollToIndexFailed={({ index, averageItemLength }) => {
        // The message isn't rendered yet. Scroll close to it first, then to the message itself.
        list.current?.scrollToOffset({ offset: index * averageItemLength, animated: false });
        setTimeout(() => {
          list.current?.scrollToIndex({ index, viewPosition: 1, viewOffset: -QUOTE_OFFSET });
        }, 100);
      }}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.content}
      ListHeaderComponent={<End conversation={conversation} />}
      ListFooterComponent={
        rows.length === 0 ? (
          <NoMessages title={conversation.id && peer.title} />
        ) : (
          <Beginning conversation={conversation} />
        )
      }
    />
  );
}

interface RowProps extends MessageRow {
  myId: number;
  chatTitle: string;
  avatar?: string;
  gifts: Gifts;
  onActions: (message: ThreadMessage) => void;
  onJump: (id: string) => void;
  onReact: (id: number, emoji: string) => void;
  onOpenShare: (card: ShareCardMeta) => void;
  onOpenImage: (attachment: ChatAttachment) => void;
}

/** Memoized, so that new messages don't render the others again. */
const Row = memo(function Row(props: RowProps) {
  const {
    message,
    day,
    quotedMessage,
    myId,
    chatTitle,
    gifts,
    onActions,
    onJump,
    onReact,
    ...bubbleProps
  } = props;
  const { id, replyTo, gift } = message;
  const status = useStore(gifts, (states) => states[gift?.sendId ?? 0]);
  return (
    // Needs one view around both, because the inverted list would reverse their order.
    <View>
      {day && <Day label={day} />}
      <Bubble
        {...bubbleProps}
        {...status}
        message={message}
        onClaim={(sendId) => void gifts.claim(sendId)}
        onReact={(emoji) => onReact(id, emoji)}
        replyQuote={quoteOf(message, quotedMessage, myId, chatTitle)}
        onJumpToQuote={replyTo && (() => onJump(replyTo.id))}
        onLongPress={() => {
          // A message that is being sent still arrives, even if it is deleted here.
          if (isSent(message) || message.failed) onActions(message);
        }}
      />
    </View>
  );
});

function Day({ label }: { label: string }) {
  return <Heading style={styles.day}>{label}</Heading>;
}

function NoMessages({ title }: { title: string }) {
  return (
    <View>
      <Day label="Today" />
      {title ? <Text style={styles.note}>{`No messages yet. Say hello to ${title}.`}</Text> : null}
    </View>
  );
}

/**
 * Shown above the oldest message. If earlier messages could not be loaded, the list doesn't retry
 * automatically.
 */
function Beginning({ conversation }: { conversation: OpenConversation }) {
  const lacksEarlier = useStore(conversation, (state) => state.lacksEarlier);
  if (!lacksEarlier) return null;
  return (
    <Problem
      text="Could not load earlier messages."
      onRetry={() => void conversation.loadEarlier()}
    />
  );
}

/** Shown below the newest message: whether somebody is typing, and the last error. */
function End({ conversation }: { conversation: OpenConversation }) {
  const isTyping = useStore(conversation, (state) => state.isTyping);
  const problem = useStore(conversation, (state) => state.banner ?? state.failure);
  return (
    <View>
      {isTyping && (
        <View style={styles.typing}>
          <TextBubble message={{ text: 'typing…', mine: false }} />
        </View>
      )}
      {problem ? (
        <LiveRegionText urgent style={styles.banner}>
          {problem}
        </LiveRegionText>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  // The list is inverted. So `flex-end` puts a short chat at the top, and `paddingTop` is the space
  // at the bottom.
  content: { flexGrow: 1, justifyContent: 'flex-end', paddingTop: 18, paddingHorizontal: 14 },
  day: {
    ...textStyles.contactStatus,
    fontWeight: '600',
    marginTop: 14,
    textAlign: 'center',
    color: c.muted,
  },
  note: { marginTop: 14, fontSize: 14, textAlign: 'center', color: c.muted },
  typing: { marginTop: 8, marginLeft: 42 },
  banner: { marginTop: 10, fontSize: 13, textAlign: 'center', color: c.red },
});
