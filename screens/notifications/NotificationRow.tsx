/*
 * Draws one notification and handles a press on it. The kind gives the icon and colors, and
 * openerOf decides from the notification and its older notice whether there is a page to open. A
 * press on an unread row with an older notice starts the mark request and then navigates without
 * waiting for it. The row keeps no read state of its own, so it looks unread until its parent
 * passes a notification with read set to true.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import type { MemberNotification } from '@/member-frame/data/members';
import { MaybeButton } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { Icon } from '@/platform/Icon';
import { refreshFigures } from '@/services/headerFigures';
import { c, radius, type } from '@/theme/tokens';
import { withoutGaps } from '@/utils/gaps';
import type { Navigate } from '@/utils/routes';
import { kindOf, type OlderNotice, openerOf } from './inbox';

interface NotificationRowProps {
  notification: MemberNotification;
  /**
   * Undefined if the older inbox has no notice with the same id and title, or hasn't loaded. The
   * row can then still open a page, but sends no mark request.
   */
  olderNotice: OlderNotice | undefined;
  /**
   * An empty string if the notification has no valid time. The line is then left out.
   */
  age: string;
  onNavigate: Navigate;
}

/**
 * Marks a notification as read, and updates the number on the bell. If this fails, the notification
 * stays unread.
 */
const markRead = (id: number): Promise<void> =>
  api.markNotificationRead(id).then(refreshFigures, () => undefined);

export function NotificationRow({
  notification,
  olderNotice,
  age,
  onNavigate,
}: NotificationRowProps) {
  const { title, body, read } = notification;
  const { icon, color, background } = kindOf(notification);
  // Undefined if neither a url nor the kind leads to a page. The row then gets no onPress, so
  // handlePress always has an opener to call.
  const openPage = openerOf(notification, olderNotice);
  const handlePress = (open: NonNullable<typeof openPage>) => {
    // Sends the id from the older inbox, as the two inboxes may number differently. A failed
    // request is swallowed in markRead, so void leaves no unhandled rejection.
    if (!read && olderNotice) void markRead(olderNotice.id);
    open(onNavigate);
  };
  // Says in words what the dot and the bold title only show. The filter drops false and empty
  // parts: an unread "Order ready" without a body, 20 hours old, becomes "Unread. Order ready. 20
  // hrs ago".
  const label = [!read && 'Unread', title, body, age].filter(Boolean).join('. ');
  return (
    <MaybeButton
      label={label}
      onPress={openPage && (() => handlePress(openPage))}
      pressedOpacity={0.8}
      style={[styles.row, !read && { borderColor: color, backgroundColor: background }]}
    >
      <Disc size={38} background={read ? c.surface : c.white}>
        <Icon name={icon} size={20} color={color} />
      </Disc>
      <View style={styles.words}>
        <Text style={[type.body, read ? styles.seen : styles.unseen]}>{title}</Text>
        {body !== '' && <Text style={[type.small, !read && styles.dark]}>{withoutGaps(body)}</Text>}
        {age !== '' && <Text style={[type.tiny, !read && styles.dark]}>{age}</Text>}
      </View>
      {!read && <View style={[styles.dot, { backgroundColor: color }]} />}
    </MaybeButton>
  );
}

/**
 * An unread row lays the colors of its kind over the border and background in row. They win
 * because they come later in the style array.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  words: { flex: 1, gap: 2 },
  seen: { fontWeight: '500' },
  unseen: { fontWeight: '700' },
  dark: { color: c.textSoft },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
