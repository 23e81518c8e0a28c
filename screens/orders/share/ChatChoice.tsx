/*
 * Renders one conversation as a radio row, for a list where one chat is chosen. A chat with an
 * `other` person shows when it was last active, and one without shows its member count. The
 * selected state comes from the caller, and a press is only reported back.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Conversation } from '@/api/chat';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import { Icon } from '@/platform/Icon';
import { c, type } from '@/theme/tokens';
import { shortDate } from '@/utils/dates';
import { pluralize } from '@/utils/pluralize';
import { serverNow, serverTime } from '@/utils/time';

/**
 * Uses `||`, so an empty title also falls back to the person's name, and an empty name to
 * "Conversation".
 */
export const nameOf = ({ title, other }: Conversation): string =>
  title || other?.name || 'Conversation';

interface ChatChoiceProps {
  chat: Conversation;
  selected: boolean;
  onPress: () => void;
}

export function ChatChoice({ chat, selected, onPress }: ChatChoiceProps) {
  const { other, avatarUrl, memberCount, lastMessageAt } = chat;
  const name = nameOf(chat);
  return (
    <Pressable
      role="radio"
      aria-checked={selected}
      aria-label={name}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <PersonAvatar uri={other?.avatarUrl ?? avatarUrl} name={name} size={46} isTopic={!other} />
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Text style={type.small}>
          {other ? activeText(serverTime(lastMessageAt)) : pluralize(memberCount ?? 0, 'member')}
        </Text>
      </View>
      <Icon
        name={selected ? 'checkmark-circle' : 'ellipse-outline'}
        size={24}
        color={selected ? c.green : c.muted}
      />
    </Pressable>
  );
}

/** Returns "Active just now", "Active 5 min ago", "Active 3 h ago" or "Active 5 Mar". */
export function activeText(ms: number, now = serverNow()): string {
  // Without this, an unreadable time would fail both comparisons below and reach shortDate.
  if (Number.isNaN(ms)) return '';
  const minutes = Math.floor((now - ms) / 60_000);
  // Also covers a time slightly ahead of `now`, which gives negative minutes. Since minutes are
  // rounded down, 119 seconds still counts as just now.
  if (minutes <= 1) return 'Active just now';
  if (minutes < 60) return `Active ${minutes} min ago`;
  const hours = Math.floor(minutes / 60);
  // Hours are rounded down too: 1,439 minutes gives "23 h ago", and 1,440 gives 24 hours and so
  // the date.
  return `Active ${hours < 24 ? `${hours} h ago` : shortDate(ms)}`;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 64 },
  pressed: { opacity: 0.7 },
  words: { flex: 1, gap: 2 },
  name: { fontSize: 15, fontWeight: '600', color: c.text },
});
