/*
 * Shows a conversation as one list made from two stores: the messages that the server has
 * returned, and those in the outbox that it hasn't returned yet. A sent message moves from the
 * second to the first when a poll brings it back. The rows are built anew for each render, and the
 * bubbles are memoised to make up for that.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { LinkedText } from '@/member-frame/kit/LinkedText';
import { MessageList } from '@/member-frame/kit/MessageList';
import { Avatar } from '@/screens/social/messages/Avatar';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { useStore } from '@/utils/store';
import type { SentMessage } from './outbox';
import type { DmMessage, PolledChat } from './polledChat';

/**
 * One shared array, because a new `[]` from the selector would look like a change each time.
 */
const NO_MESSAGES: readonly DmMessage[] = [];

interface ThreadProps {
  chat: PolledChat;
  name: string;
}

export function Thread({ chat, name }: ThreadProps) {
  const messages = useStore(chat, ({ thread }) => thread?.messages ?? NO_MESSAGES);
  const outbox = useStore(chat.outbox);
  // These are new objects on each render. `Bubble` can still skip its own, since the row is spread
  // into plain texts and booleans, which `memo` compares one by one.
  const rows = toRows(messages, outbox);
  return (
    <MessageList
      messages={rows}
      keyOf={({ key }) => key}
      isOwn={({ isMine }) => isMine}
      top={rows.length === 0 && <NoMessages name={name} />}
      bottom={<Typing chat={chat} />}
    >
      {({ key: _, ...row }) => <Bubble {...row} />}
    </MessageList>
  );
}

interface Row extends Omit<DmMessage, 'id'> {
  /**
   * The server's id as a text, or the outbox name until there is one. A message therefore gets a
   * new key, and a new bubble, when it arrives.
   */
  key: string;
  /** The time, shown above the first message with that time. */
  heading?: string;
}

/** Returns the messages, with those that are still being sent at the end. */
function toRows(messages: readonly DmMessage[], outbox: readonly SentMessage[]): Row[] {
  const threadRows = messages.map(({ id, ...message }, index): Row => {
    const { time } = message;
    // Times of 10:02, 10:02 and 10:05 give headings to the first and third messages. The first
    // message of all has none before it to compare with, so it gets one unless its time is empty
    // or "now".
    const isNewTime = time !== '' && time !== 'now' && time !== messages[index - 1]?.time;
    return { ...message, key: String(id), heading: isNewTime ? time : undefined };
  });
  // Lost messages are left out because their text goes back to the field, and would otherwise be
  // seen twice.
  const outboxRows = outbox
    .filter(({ fate }) => fate !== 'lost')
    .map(({ name, text }): Row => ({ key: name, text, isMine: true, time: 'now', read: false }));
  return [...threadRows, ...outboxRows];
}

/** Renders again only if its own message changes. */
const Bubble = memo(function Bubble({ text, isMine, time, read, heading }: Omit<Row, 'key'>) {
  return (
    <View>
      {heading && <Text style={styles.chip}>{heading}</Text>}
      <View style={[styles.bubble, isMine ? styles.mine : styles.theirs]}>
        <LinkedText selectable text={text} style={[styles.text, isMine && styles.myText]} />
        <Text style={[styles.time, isMine && styles.myTime]}>
          {time}
          {isMine && <Text aria-label={read ? 'Read' : 'Sent'}>{read ? ' ✓✓' : ' ✓'}</Text>}
        </Text>
      </View>
    </View>
  );
});

/**
 * Reads the store itself, so that a change of typing alone doesn't build all rows again.
 */
function Typing({ chat }: { chat: PolledChat }) {
  const isTyping = useStore(chat, (state) => state.isTyping);
  return isTyping && <Text style={styles.typing}>typing...</Text>;
}

/**
 * Also appears in a thread that did load but is empty, and goes as soon as the first message is in
 * the outbox.
 */
function NoMessages({ name }: { name: string }) {
  return (
    <View style={styles.nothing}>
      <Avatar name={name} size={84} />
      <Text style={styles.name}>{name}</Text>
      <Text style={styles.hint}>Send a message to start the conversation</Text>
    </View>
  );
}

/**
 * Each bubble has one corner of 5 instead of 17, on the side of its sender. The chip hides its
 * overflow so that its background follows the rounded corners.
 */
const styles = StyleSheet.create({
  chip: {
    alignSelf: 'center',
    marginTop: space.md,
    marginBottom: space.xs,
    paddingHorizontal: 10,
    paddingVertical: 3,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 12,
    color: colors.text2,
    backgroundColor: colors.bg3,
  },
  bubble: {
    maxWidth: '82%',
    marginTop: 6,
    paddingHorizontal: 13,
    paddingVertical: space.sm,
    borderRadius: 17,
  },
  mine: { alignSelf: 'flex-end', borderBottomRightRadius: 5, backgroundColor: colors.btnBg },
  theirs: {
    alignSelf: 'flex-start',
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
    borderBottomLeftRadius: 5,
    backgroundColor: colors.bg1,
  },
  text: { fontSize: 16, lineHeight: 22, color: colors.text1 },
  myText: { color: colors.btnInk },
  time: { alignSelf: 'flex-end', marginTop: 2, fontSize: 11, color: colors.text3 },
  myTime: { color: colors.btnInk },
  typing: { marginTop: space.sm, fontSize: 14, fontStyle: 'italic', color: colors.text2 },
  nothing: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: space.lg },
  name: {
    marginTop: space.md,
    fontSize: 20,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.text1,
  },
  hint: { marginTop: space.xs, fontSize: 15, textAlign: 'center', color: colors.text2 },
});
