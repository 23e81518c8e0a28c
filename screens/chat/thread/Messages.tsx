import { memo, useEffect, useRef, useState } from 'react';
import { FlatList, StyleSheet, Text, View } from 'react-native';
import type { ChatAttachment } from '../../../api/chat';
import { openShareCard } from '../../../member-frame/cards/openShareCard';
import type { ShareCardMeta } from '../../../member-frame/data/shares';
import { Heading } from '../../../member-frame/kit/Heading';
import { LoadingState } from '../../../member-frame/kit/LoadingState';
import { Problem } from '../../../member-frame/kit/Problem';
import { ErrorState } from '../../../member-frame/kit/states';
import { LiveRegionText } from '../../../platform/LiveRegion';
import { isSent } from '../../../services/chatHistory';
import type { OpenConversation } from '../../../services/conversation';
import type { ThreadMessage } from '../../../services/threadMessage';
import { c } from '../../../theme/tokens';
import type { Navigate } from '../../../utils/routes';
import { useStore } from '../../../utils/store';
import { T } from '../look';
import { Bubble } from './Bubble';
import { TextBubble } from './Content';
import { Gifts } from './gifts';
import { keyOf, type Line, linesOf } from './lines';
import { quoteOf } from './QuotedMessage';
import { react } from './react';
import type { Peer } from './usePeer';

/** If the list is this close to its end, it scrolls to new messages. */
const NEAR = 56;
/** The distance between the upper edge and a quoted message after the list has scrolled to it. */
const BELOW_EDGE = 90;

interface MessagesProps {
  conversation: OpenConversation;
  peer: Pick<Peer, 'title' | 'avatar' | 'isGroup'>;
  onActions: (m: ThreadMessage) => void;
  onOpenImage: (att: ChatAttachment) => void;
  onNavigate: Navigate;
}

/** Shows the messages of a chat. The list is inverted, so that it starts at the newest message. */
export function Messages(props: MessagesProps) {
  const { conversation, peer, onActions, onOpenImage, onNavigate } = props;
  const messages = useStore(conversation, (state) => state.messages);
  const loading = useStore(conversation, (state) => state.loading);
  const failure = useStore(conversation, (state) => state.failure);
  const me = useStore(conversation, (state) => state.me);
  const [gifts] = useState(() => new Gifts());
  useEffect(() => void gifts.follow(messages), [gifts, messages]);
  const list = useRef<FlatList<Line>>(null);
  const away = useRef(0);
  const lines = linesOf(messages, peer.isGroup);
  const [newest] = lines;
  const end = newest && keyOf(newest);
  const isOwn = newest?.m.mine;

  // biome-ignore lint/correctness/useExhaustiveDependencies: for each new message at the end
  useEffect(() => {
    if (isOwn || away.current < NEAR) list.current?.scrollToOffset({ offset: 0, animated: true });
  }, [end]);

  const onReact = (id: number, emoji: string) => void react(conversation, id, emoji);
  const onOpenShare = (card: ShareCardMeta) => void openShareCard(card, onNavigate);
  const onJump = (id: string) => {
    const index = linesOf(conversation.get().messages, false).findIndex(
      ({ m }) => `${m.id}` === id,
    );
    if (index < 0) return;
    list.current?.scrollToIndex({ index, viewPosition: 1, viewOffset: -BELOW_EDGE });
  };

  if (loading) return <LoadingState />;
  if (failure && lines.length === 0) {
    return <ErrorState text={failure} onRetry={() => conversation.tryAgain()} />;
  }
  return (
    <FlatList
      ref={list}
      inverted
      // In heights of the window. Each new message makes React compare all the rendered rows, so
      // keep few.
      windowSize={7}
      data={lines}
      keyExtractor={keyOf}
      renderItem={({ item }) => (
        <Row
          {...item}
          me={me}
          title={peer.title}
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
        away.current = nativeEvent.contentOffset.y;
      }}
      scrollEventThrottle={16}
      onEndReached={() => void conversation.readEarlier()}
      onEndReachedThreshold={0.5}
      // Members who are reading older messages stay there when a new one arrives.
      maintainVisibleContentPosition={{ minIndexForVisible: 0, autoscrollToTopThreshold: NEAR }}
      onScrollToIndexFailed={({ index, averageItemLength }) => {
        // The message isn't rendered yet. Scroll close to it first, then to the message itself.
        list.current?.scrollToOffset({ offset: index * averageItemLength, animated: false });
        setTimeout(() => {
          list.current?.scrollToIndex({ index, viewPosition: 1, viewOffset: -BELOW_EDGE });
        }, 100);
      }}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.content}
      ListHeaderComponent={<End conversation={conversation} />}
      ListFooterComponent={
        lines.length === 0 ? (
          <Nothing title={conversation.id && peer.title} />
        ) : (
          <Beginning conversation={conversation} />
        )
      }
    />
  );
}

interface RowProps extends Line {
  me: number;
  title: string;
  avatar?: string;
  gifts: Gifts;
  onActions: (m: ThreadMessage) => void;
  onJump: (id: string) => void;
  onReact: (id: number, emoji: string) => void;
  onOpenShare: (card: ShareCardMeta) => void;
  onOpenImage: (att: ChatAttachment) => void;
}

/** Memoized, so that new messages don't render the others again. */
const Row = memo(function Row(props: RowProps) {
  const { m, day, quoted, me, title, gifts, onActions, onJump, onReact, ...shown } = props;
  const { id, replyTo, gift } = m;
  const status = useStore(gifts, (states) => states[gift?.sendId ?? 0]);
  return (
    // Needs one view around both, because the inverted list would reverse their order.
    <View>
      {day && <Day label={day} />}
      <Bubble
        {...shown}
        {...status}
        m={m}
        onClaim={(sendId) => void gifts.claim(sendId)}
        onReact={(emoji) => onReact(id, emoji)}
        replyQuote={quoteOf(m, quoted, me, title)}
        onJumpToQuote={replyTo && (() => onJump(replyTo.id))}
        onLongPress={() => {
          // A message that is being sent still arrives, even if it is deleted here.
          if (isSent(m) || m.failed) onActions(m);
        }}
      />
    </View>
  );
});

function Day({ label }: { label: string }) {
  return <Heading style={styles.day}>{label}</Heading>;
}

function Nothing({ title }: { title: string }) {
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
      onRetry={() => void conversation.readEarlier()}
    />
  );
}

/** Shown below the newest message: whether somebody is typing, and the last error. */
function End({ conversation }: { conversation: OpenConversation }) {
  const typing = useStore(conversation, (state) => state.typing);
  const problem = useStore(conversation, (state) => state.banner ?? state.failure);
  return (
    <View>
      {typing && (
        <View style={styles.typing}>
          <TextBubble m={{ text: 'typing…', mine: false }} />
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
    ...T.contactStatus,
    fontWeight: '600',
    marginTop: 14,
    textAlign: 'center',
    color: c.muted,
  },
  note: { marginTop: 14, fontSize: 14, textAlign: 'center', color: c.muted },
  typing: { marginTop: 8, marginLeft: 42 },
  banner: { marginTop: 10, fontSize: 13, textAlign: 'center', color: c.red },
});
