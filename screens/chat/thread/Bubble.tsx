import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { PersonAvatar } from '../../../member-frame/cards/PersonAvatar';
import { LinkedText } from '../../../member-frame/kit/LinkedText';
import type { ThreadMessage } from '../../../services/threadMessage';
import { c } from '../../../theme/tokens';
import { METRICS, T } from '../look';
import { type MessageQuote, QuotedMessage } from './QuotedMessage';
import { Ticks } from './Ticks';

interface BubbleProps {
  m: ThreadMessage;
  /** The picture of the chat, for who has none of their own. */
  avatar?: string;
  showAvatar: boolean;
  showName: boolean;
  onLongPress?: () => void;
  replyQuote?: MessageQuote;
  onJumpToQuote?: () => void;
}

/** One message of a chat, with its time and, for an own one, how far it has come. */
export function Bubble(props: BubbleProps) {
  const { m, avatar, showAvatar, showName, onLongPress, replyQuote, onJumpToQuote } = props;
  if (m.system) return <SystemLine text={m.text} />;
  return (
    <View style={[styles.row, m.mine && styles.myRow]}>
      {!m.mine && (
        <View style={styles.slot}>
          {showAvatar && (
            <PersonAvatar uri={m.senderAvatarUrl || avatar} name={m.senderName} size={34} />
          )}
        </View>
      )}
      <Pressable onLongPress={onLongPress} style={styles.column}>
        {showName && !m.mine && m.senderName ? (
          <Text style={styles.name}>{m.senderName}</Text>
        ) : null}
        <TextBubble m={m}>
          <QuotedMessage quote={replyQuote} mine={m.mine} onPress={onJumpToQuote} />
        </TextBubble>
        <View style={[styles.foot, m.mine && styles.myFoot]}>
          <Text style={styles.time}>{m.time}</Text>
          {m.mine && <Ticks read={m.read} status={m.status} />}
        </View>
      </Pressable>
    </View>
  );
}

export function SystemLine({ text }: { text: string }) {
  return (
    <View style={styles.system}>
      <Text style={styles.systemText}>{text}</Text>
    </View>
  );
}

interface TextBubbleProps {
  m: Pick<ThreadMessage, 'text' | 'mine' | 'failed'>;
  children?: ReactNode;
}

export function TextBubble({ m: { text, mine, failed }, children }: TextBubbleProps) {
  return (
    <View style={[styles.bubble, mine ? styles.mine : styles.theirs]}>
      {children}
      <LinkedText
        text={failed ? `${text}  ⚠️` : text}
        style={[styles.text, mine && styles.myText]}
        linkStyle={!mine && styles.link}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: 8, marginTop: 8 },
  myRow: { justifyContent: 'flex-end' },
  slot: { width: 34, height: 34 },
  column: { maxWidth: '78%' },
  name: { ...T.profileLabel, fontWeight: '700', marginBottom: 2, color: c.green },
  foot: { flexDirection: 'row', alignItems: 'center', gap: 4, marginTop: 3 },
  myFoot: { justifyContent: 'flex-end' },
  time: { ...T.timestamp, color: c.muted },
  bubble: {
    alignSelf: 'flex-start',
    paddingHorizontal: METRICS.messagePadH,
    paddingVertical: METRICS.messagePadV,
    borderRadius: METRICS.messageRadius,
  },
  mine: { alignSelf: 'flex-end', borderTopRightRadius: 5, backgroundColor: c.greenDark },
  theirs: { borderTopLeftRadius: 5, backgroundColor: c.chip },
  text: { ...T.messageText, color: c.text },
  myText: { color: c.white },
  link: { color: c.green },
  system: {
    alignSelf: 'center',
    maxWidth: '88%',
    marginTop: 10,
    paddingHorizontal: 12,
    paddingVertical: 5,
    borderRadius: 12,
    backgroundColor: c.chip,
  },
  systemText: { fontSize: 12.5, textAlign: 'center', color: c.muted },
});
