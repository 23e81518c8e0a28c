/*
 * Draws the two kinds of row on the messages screen: an existing conversation, and a member found
 * by searching. Both make the whole row one button with a single spoken label, and share the same
 * frame and avatar. They keep no state and leave the action to `onPress`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { MaybeButton } from '@/member-frame/kit';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { Avatar } from './Avatar';
import type { DmConversation, UserSearchResult } from './conversations';

interface RowProps {
  onPress: () => void;
}

export function ConversationRow({ row, onPress }: { row: DmConversation } & RowProps) {
  const { name, lastMessage, time, unreadCount, online, isGroup, pinned } = row;
  const isUnread = unreadCount > 0;
  // Shared by the label and the visible text, so a conversation without messages reads the same in
  // both.
  const preview = lastMessage || 'No messages yet';
  // False and empty parts are dropped before joining. A pinned chat with Baraka that has 5 unread,
  // no last message and the time "10:20" gives "Baraka, 5 unread, No messages yet, 10:20, pinned".
  const labelParts = [
    name,
    isGroup && 'group',
    online && 'online',
    isUnread && `${unreadCount} unread`,
    preview,
    time,
    pinned && 'pinned',
  ];
  // The ticks need both a last message and nothing unread, so the "No messages yet" text doesn't
  // get them. The badge shows 99 as it is and 100 as "99+", while the spoken label keeps the exact
  // number.
  return (
    <MaybeButton
      label={labelParts.filter(Boolean).join(', ')}
      onPress={onPress}
      pressedOpacity={0.7}
      style={styles.row}
    >
      <Avatar name={name} isGroup={isGroup} isOnline={online} />
      <View style={styles.words}>
        <View style={styles.line}>
          <Text numberOfLines={1} style={[styles.name, isUnread && styles.newName]}>
            {name}
          </Text>
          <Text style={[styles.time, isUnread && styles.newTime]}>{time}</Text>
        </View>
        <View style={styles.line}>
          <Text numberOfLines={1} style={styles.said}>
            {isUnread || !lastMessage ? preview : `✓✓ ${preview}`}
          </Text>
          {pinned && <Text style={styles.pin}>📌</Text>}
          {isUnread && <Text style={styles.badge}>{unreadCount > 99 ? '99+' : unreadCount}</Text>}
        </View>
      </View>
    </MaybeButton>
  );
}

export function MemberResultRow({ row, onPress }: { row: UserSearchResult } & RowProps) {
  const { name, contact } = row;
  // The word "Message" on the right is plain text, not a button of its own; a press there counts
  // for the row.
  return (
    <MaybeButton
      label={`Message ${name}, ${contact}`}
      onPress={onPress}
      pressedOpacity={0.7}
      style={styles.row}
    >
      <Avatar name={name} />
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Text numberOfLines={1} style={styles.said}>
          {contact}
        </Text>
      </View>
      <Text style={styles.pill}>Message</Text>
    </MaybeButton>
  );
}

/**
 * `flex: 1` on `name` and `said` pushes the time, pin and badge to the right edge. The badge's
 * smallest width equals its line height of 21, so a single digit sits in a circle and longer
 * numbers widen it to a pill.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 68,
    paddingVertical: space.sm,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  words: { flex: 1, minWidth: 0, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  name: { flex: 1, fontSize: 16, fontWeight: '600', color: colors.text1 },
  newName: { fontWeight: '800' },
  time: { fontSize: 12, color: colors.text3 },
  newTime: { fontWeight: '700', color: colors.greenVal },
  said: { ...mintType.body, flex: 1 },
  pin: { fontSize: 13 },
  badge: {
    minWidth: 21,
    paddingHorizontal: 6,
    borderRadius: 11,
    overflow: 'hidden',
    fontSize: 12,
    lineHeight: 21,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.btnInk,
    backgroundColor: colors.btnBg,
  },
  pill: {
    paddingHorizontal: space.md,
    paddingVertical: 7,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '700',
    color: colors.btnInk,
    backgroundColor: colors.btnBg,
  },
});
