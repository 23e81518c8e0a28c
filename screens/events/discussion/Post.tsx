/*
 * Renders one message: a centred line of text for a system message, or otherwise a bubble with a
 * name and a time. An own post goes to the right without an avatar, and a failed one also gets a
 * red border and a warning for screen readers.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import { LiveRegionText } from '@/platform/LiveRegion';
import { UNCONFIRMED } from '@/services/chat/conversation';
import type { ThreadMessage } from '@/services/chat/threadMessage';
import { c, radius, space } from '@/theme/tokens';
import { clockWithDay } from '@/utils/dates';
import { withoutGaps } from '@/utils/gaps';

/** Memoized, so that new posts don't render the others again. */
export const Post = memo(function Post({ post }: { post: ThreadMessage }) {
  // memo compares the post by identity, so a changed message has to arrive as a new object. One
  // that was changed in place would keep its old look.
  const { mine, failed, text, at, senderName, senderAvatarUrl } = post;
  // System messages leave here, so they get no name, time or failure warning.
  if (post.system) return <Text style={styles.system}>{text}</Text>;
  // The warning depends on whether mayFollow is undefined, not on whether it is truthy: a value of
  // 0 has to give the UNCONFIRMED text, and "Not sent" appears if there is no value at all. An
  // empty senderName falls back to "Member".
  return (
    <View style={[styles.row, mine && styles.myRow]}>
      {!mine && <PersonAvatar uri={senderAvatarUrl} name={senderName} size={36} />}
      <View style={[styles.column, mine && styles.myColumn]}>
        <View style={styles.head}>
          <Text numberOfLines={1} style={styles.name}>
            {mine ? 'You' : senderName || 'Member'}
          </Text>
          <Text style={styles.time}>{clockWithDay(at)}</Text>
        </View>
        <View style={[styles.bubble, mine && styles.mine, failed && styles.failed]}>
          <Text style={[styles.text, mine && styles.myText]}>{withoutGaps(text)}</Text>
        </View>
        {failed && (
          <LiveRegionText urgent style={styles.problem}>
            {post.mayFollow === undefined ? 'Not sent — check your connection.' : UNCONFIRMED}
          </LiveRegionText>
        )}
      </View>
    </View>
  );
});

/**
 * The order in which Post lists these styles matters: failed comes after mine, so its red border
 * replaces the green one on an own post.
 */
const styles = StyleSheet.create({
  system: {
    alignSelf: 'center',
    maxWidth: '88%',
    marginTop: 12,
    fontSize: 12.5,
    textAlign: 'center',
    color: c.muted,
  },
  row: { flexDirection: 'row', gap: space.sm, marginTop: 12 },
  myRow: { justifyContent: 'flex-end' },
  column: { maxWidth: '80%', alignItems: 'flex-start', gap: 3 },
  myColumn: { alignItems: 'flex-end' },
  head: { flexDirection: 'row', alignItems: 'baseline', gap: 6 },
  name: { flexShrink: 1, fontSize: 13, fontWeight: '700', color: c.text },
  time: { fontSize: 11, color: c.muted },
  bubble: {
    // Also limits long web addresses, which have no spaces to break at.
    maxWidth: '100%',
    paddingHorizontal: 13,
    paddingVertical: 9,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.card,
  },
  mine: { borderColor: c.green, backgroundColor: c.green },
  failed: { borderWidth: 2, borderColor: c.red },
  text: { fontSize: 15, lineHeight: 21, color: c.text },
  myText: { color: c.white },
  problem: { fontSize: 12, color: c.red },
});
