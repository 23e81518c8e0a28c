/*
 * Lays out one entry of a chat thread: the avatar, the sender's name, the content, the reactions
 * and the time. A system message leaves early as a centred line. The sender decides the side, and
 * whether there is an avatar or ticks. The outer pressable opens the menu, but onLongPress also
 * goes down to Content, because links and attachments take touches themselves.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import { textStyles } from '@/screens/chat/look';
import { ReactionRow } from '@/screens/chat/ReactionRow';
import { c } from '@/theme/tokens';
import { dayHeading } from '@/utils/dates';
import { Content, type ContentProps } from './Content';
import { type MessageQuote, QuotedMessage } from './QuotedMessage';
import { Ticks } from './Ticks';

/**
 * The quote is left out because Bubble builds it from replyQuote and onJumpToQuote.
 */
interface BubbleProps extends Omit<ContentProps, 'quote'> {
  /** The picture of the chat, for senders without a photo. */
  avatar?: string;
  /**
   * Without the avatar its slot of 34 remains, so that the messages of one sender stay aligned.
   */
  showAvatar: boolean;
  showName: boolean;
  replyQuote?: MessageQuote;
  onJumpToQuote?: () => void;
  onReact: (emoji: string) => void;
}

/**
 * Offers the menu to screen readers as a named action. As there is just one action, the handler
 * doesn't look at its name.
 */
const MENU = [{ name: 'longpress', label: 'Message options' }];

/**
 * Shows one message with its time. The member's own messages also show whether they were delivered
 * and read.
 */
export function Bubble(props: BubbleProps) {
  // Takes out what Bubble uses itself. The rest goes on to Content, so a new prop of Content needs
  // no change here.
  const { avatar, showAvatar, showName, replyQuote, onJumpToQuote, onReact, ...content } = props;
  const { message, onLongPress } = content;
  if (message.system) return <SystemLine text={message.text} />;
  // A screen reader reads the newest message first, and the name and day above it only later. So
  // each message repeats them.
  const spokenNote = [
    message.mine ? 'You' : message.senderName,
    message.at && dayHeading(message.at),
    message.time,
  ]
    .filter(Boolean)
    .join(', ');
  // A tap does nothing on a normal message, but on a failed one it opens the same menu as a long
  // press. Shared cards and gifts may take 88% of the width instead of 78%. The avatar falls back
  // with "||", so an empty photo address also leads to the chat's picture. The spoken note
  // replaces the bare time for screen readers, and leaves out parts that are missing.
  return (
    <View style={[styles.row, message.mine && styles.myRow]}>
      {!message.mine && (
        <View style={styles.slot}>
          {showAvatar && (
            <PersonAvatar
              uri={message.senderAvatarUrl || avatar}
              name={message.senderName}
              size={34}
            />
          )}
        </View>
      )}
      <Pressable
        onPress={message.failed ? onLongPress : undefined}
        onLongPress={onLongPress}
        accessibilityActions={MENU}
        onAccessibilityAction={onLongPress}
        style={message.share || message.gift ? styles.wide : styles.column}
      >
        {showName && !message.mine && message.senderName ? (
          <Text style={styles.name}>{message.senderName}</Text>
        ) : null}
        <Content
          {...content}
          quote={<QuotedMessage quote={replyQuote} isMine={message.mine} onPress={onJumpToQuote} />}
        />
        <ReactionRow reactions={message.reactions} isMine={message.mine} onPress={onReact} />
        <View style={[styles.foot, message.mine && styles.myFoot]}>
          <Text role="note" aria-label={spokenNote} style={styles.time}>
            {message.time}
          </Text>
          {message.mine && <Ticks {...message} />}
        </View>
      </Pressable>
    </View>
  );
}

function SystemLine({ text }: { text: string }) {
  return (
    <View style={styles.system}>
      <Text style={styles.systemText}>{text}</Text>
    </View>
  );
}

/**
 * The slot has a fixed size, while the two column styles just set a maximum, so a short message
 * stays narrow.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: 8, marginTop: 8 },
  myRow: { justifyContent: 'flex-end' },
  slot: { width: 34, height: 34 },
  column: { maxWidth: '78%' },
  wide: { maxWidth: '88%' },
  name: { ...textStyles.profileLabel, fontWeight: '700', marginBottom: 2, color: c.green },
  foot: { flexDirection: 'row', alignItems: 'center', gap: 4, marginTop: 3 },
  myFoot: { justifyContent: 'flex-end' },
  time: { ...textStyles.timestamp, color: c.muted },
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
