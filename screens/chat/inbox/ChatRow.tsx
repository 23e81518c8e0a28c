/*
 * Draws one chat of the inbox: photo, name, time, a preview of the last message and an unread
 * badge. It works out these texts first and uses them both on the screen and in a single label for
 * screen readers. A message that is still unsent on this device replaces the preview from the
 * server. Presses, long presses and screen reader actions all go to callbacks from the parent.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Conversation } from '@/api/chat';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import { Disc } from '@/member-frame/kit/Disc';
import { Icon } from '@/platform/Icon';
import { METRICS, textStyles } from '@/screens/chat/look';
import type { ThreadMessage } from '@/services/chat/threadMessage';
import { useLastUnsent } from '@/services/chat/unsent';
import { c, space } from '@/theme/tokens';
import { clockOrDay } from '@/utils/dates';
import { serverTime } from '@/utils/time';
import { hasUnread, isGroup } from './chats';
import type { SwipeAction } from './SwipeRow';

interface ChatRowProps {
  chat: Conversation;
  isArchived: boolean;
  /** The actions of a swipe, for members who use a screen reader. */
  actions: readonly SwipeAction[];
  onPress: () => void;
  /**
   * Called on every long press of 400 ms. The caller decides whether the finger was still enough
   * for it to count.
   */
  onArchive: () => void;
}

export function ChatRow({ chat, isArchived, actions, onPress, onArchive }: ChatRowProps) {
  const isGroupChat = isGroup(chat);
  const name = nameOf(chat);
  const isUnread = hasUnread(chat);
  const time = clockOrDay(serverTime(chat.lastMessageAt));
  const unsentMessage = useLastUnsent(String(chat.id));
  // The unsent message goes first, because the chat's own last message would hide that something
  // is still waiting.
  const preview = unsentMessage ? unsentPreviewOf(unsentMessage) : previewOf(chat);
  // Is false for a chat that has been read, and the label's `filter(Boolean)` then drops it.
  const unreadText = isUnread && `${chat.unread} unread`;
  // With 2 unread messages from Anne, the label reads "Anne, 2 unread, Hi" and then the time.
  // Screen readers can't swipe the row, so `onAccessibilityAction` finds the swipe action by its
  // key and runs it. `Boolean(chat.memberCount)` matters too: a bare 0 would be rendered outside a
  // `Text`, which React Native rejects.
  return (
    <Pressable
      role="button"
      aria-label={[name, unreadText, preview, time].filter(Boolean).join(', ')}
      accessibilityHint={isArchived ? 'Long press to unarchive' : 'Long press to archive'}
      accessibilityActions={actions.map(({ key, label }) => ({ name: key, label }))}
      onAccessibilityAction={({ nativeEvent }) =>
        actions.find(({ key }) => key === nativeEvent.actionName)?.run()
      }
      onPress={onPress}
      onLongPress={onArchive}
      delayLongPress={400}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View>
        <PersonAvatar
          uri={isGroupChat ? chat.avatarUrl : chat.other?.avatarUrl}
          name={name}
          size={58}
          isTopic={isGroupChat}
        />
        {isGroupChat && (
          <Disc size={22} background={c.green} style={styles.group}>
            <Icon name="people" size={12} color={c.white} />
          </Disc>
        )}
      </View>
      <View style={styles.words}>
        <View style={styles.line}>
          <Text
            numberOfLines={1}
            style={[
              isUnread ? textStyles.conversationNameUnread : textStyles.conversationName,
              styles.name,
            ]}
          >
            {name}
          </Text>
          {isGroupChat && Boolean(chat.memberCount) && (
            <Text style={[textStyles.timestamp, styles.members]}>{chat.memberCount}</Text>
          )}
          {chat.isMuted && <Icon name="notifications-off" size={13} color={c.muted} />}
          <View style={styles.gap} />
          <Text style={[textStyles.listTimestamp, styles.time, isUnread && styles.freshTime]}>
            {time}
          </Text>
        </View>
        <View style={styles.line}>
          <Text
            numberOfLines={1}
            style={[
              isUnread ? textStyles.conversationPreviewUnread : textStyles.conversationPreview,
              styles.preview,
              isUnread && styles.freshPreview,
            ]}
          >
            {preview}
          </Text>
          {isUnread && (
            <Text maxFontSizeMultiplier={1.2} style={[textStyles.badgeText, styles.badge]}>
              {chat.unread}
            </Text>
          )}
        </View>
      </View>
    </Pressable>
  );
}

/**
 * Uses `||`, so an empty title or name gets the fallback too, not just a missing one.
 */
function nameOf(chat: Conversation): string {
  return isGroup(chat) ? chat.title || 'Group' : chat.other?.name || 'Member';
}

/**
 * In a group, "Hi" from Brian gives "Brian: Hi", and in a direct chat just "Hi". A group message
 * without text gives "Brian: Attachment".
 */
function previewOf(chat: Conversation): string {
  const { lastBody, lastSenderName, lastMessageAt } = chat;
  // Both must be missing. A message without text still has a time, and must not be shown as an
  // empty chat.
  if (!lastBody && !lastMessageAt) return 'No messages yet';
  // A photo or a file may have no text.
  const body = lastBody || 'Attachment';
  // Without a sender's name, a group shows the body alone and no stray colon.
  return isGroup(chat) && lastSenderName ? `${lastSenderName}: ${body}` : body;
}

/** Otherwise, members who have left the chat would think that the message was sent. */
const unsentPreviewOf = ({ text, mayFollow }: ThreadMessage): string =>
  `${mayFollow === undefined ? 'Not sent yet' : 'Not confirmed yet'}: ${text || 'Attachment'}`;

/**
 * The empty `gap` view takes up the free width, which pushes the time to the right edge. The
 * badge's radius of 10.5 is half of its line height of 21, so one digit sits in a circle and
 * longer numbers stretch it into a pill.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: METRICS.avatarGap,
    minHeight: METRICS.rowMinHeight,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
  },
  pressed: { backgroundColor: c.surface },
  group: { position: 'absolute', right: -2, bottom: -2, borderWidth: 2, borderColor: c.white },
  words: { flex: 1, gap: 3 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { flexShrink: 1, color: c.text },
  members: { color: c.muted },
  gap: { flex: 1 },
  time: { flexShrink: 0, color: c.muted },
  freshTime: { fontWeight: '700', color: c.greenDark },
  preview: { flex: 1, color: c.muted },
  freshPreview: { color: c.textSoft },
  badge: {
    minWidth: 21,
    paddingHorizontal: 6,
    borderRadius: 10.5,
    overflow: 'hidden',
    lineHeight: 21,
    textAlign: 'center',
    color: c.white,
    backgroundColor: c.green,
  },
});
