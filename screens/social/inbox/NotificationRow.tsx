/*
 * Draws one notification as a row in the card of its day, with three separate press areas: the
 * body opens it, the bin deletes it and the dot switches its read state. The bin and the dot sit
 * beside the body, not inside it. The row keeps no copy of the notification, so a change shows
 * when the parent passes a new `item`. Colours for the tag, the tile and the unread dot come from
 * the look of the notification's type.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useAction } from '@/member-frame/kit/useAction';
import { isBlindTap } from '@/platform/tapRule';
import { colors, mintType } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import type { InboxNotification } from './records';
import { Glyph, styleOf, Tile } from './styles';

interface NotificationRowProps {
  item: InboxNotification;
  /** Whether it is the first or last one in the card of its day. */
  isFirst: boolean;
  isLast: boolean;
  onOpen: () => void;
  /**
   * Gets no argument, so the parent must choose the direction from the current `is_read`.
   */
  onToggleRead: () => void;
  onDelete: () => Promise<void>;
}

export function NotificationRow(props: NotificationRowProps) {
  const { item, isFirst, isLast, onOpen, onToggleRead, onDelete } = props;
  // `busy` dims the bin and sets `aria-busy`; the other two press areas don't depend on it.
  const removing = useAction(onDelete);
  const { title, message, tag, cta_label, time_ago, is_read } = item;
  const { ink, iconBg, iconBorder } = styleOf(item.notification_type);
  // Builds the spoken label of the body. `filter(Boolean)` later drops `false` and empty strings,
  // so no stray full stops are left: an unread item titled "Paid" with no message or action, from
  // "2h ago", gives "Unread. Paid. 2h ago".
  const labelParts = [!is_read && 'Unread', title, message, cta_label, time_ago];
  // The time is hidden from screen readers because the body's label already includes it. In the
  // bin's handler, a true `isBlindTap()` short-circuits the `||`, so the deletion doesn't start.
  return (
    <View
      style={[
        styles.row,
        !is_read && styles.unread,
        isFirst && styles.first,
        isLast && styles.last,
      ]}
    >
      <Pressable
        role="button"
        aria-label={labelParts.filter(Boolean).join('. ')}
        onPress={onOpen}
        style={({ pressed }) => [styles.open, pressed && styles.pressed]}
      >
        <Tile type={item.notification_type} />
        <View style={styles.words}>
          <View style={styles.head}>
            <Text numberOfLines={2} style={[styles.title, !is_read && styles.heavy]}>
              {title}
            </Text>
            {tag !== '' && (
              <Text
                numberOfLines={1}
                style={[
                  styles.tag,
                  { color: ink, backgroundColor: iconBg, borderColor: iconBorder },
                ]}
              >
                {tag.toUpperCase()}
              </Text>
            )}
          </View>
          {message !== '' && (
            <Text numberOfLines={2} style={styles.message}>
              {message}
            </Text>
          )}
          {cta_label !== '' && <Text style={styles.cta}>{cta_label}</Text>}
        </View>
      </Pressable>
      <View style={styles.side}>
        <Text aria-hidden numberOfLines={2} maxFontSizeMultiplier={1.2} style={styles.time}>
          {time_ago}
        </Text>
        <View style={styles.controls}>
          <Pressable
            role="button"
            aria-label={`Delete: ${title}`}
            aria-busy={removing.busy}
            onPress={() => isBlindTap() || void removing.run()}
            style={({ pressed }) => [styles.control, (pressed || removing.busy) && styles.pressed]}
          >
            <Glyph name="trash" size={16} color={colors.text3} />
          </Pressable>
          <Pressable
            role="button"
            aria-label={`${is_read ? 'Mark as unread' : 'Mark as read'}: ${title}`}
            onPress={onToggleRead}
            style={({ pressed }) => [styles.control, pressed && styles.pressed]}
          >
            <View
              style={[
                styles.dot,
                is_read ? styles.hollow : { borderColor: ink, backgroundColor: ink },
              ]}
            />
          </Pressable>
        </View>
      </View>
    </View>
  );
}

/**
 * Rows have no top border, so two neighbours share a single line. `first` puts it back for the top
 * row, and therefore must come after `row` in the style array. A row alone in its day gets both
 * `first` and `last`, and so four round corners. The `side` column is 88 wide to hold the two
 * 44-wide controls.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    borderWidth: 1,
    borderTopWidth: 0,
    borderColor: colors.border,
    backgroundColor: colors.bg1,
  },
  unread: { backgroundColor: colors.bg2 },
  first: { borderTopWidth: 1, borderTopLeftRadius: radius.md, borderTopRightRadius: radius.md },
  last: { borderBottomLeftRadius: radius.md, borderBottomRightRadius: radius.md },
  open: { flex: 1, minWidth: 0, flexDirection: 'row', gap: 12, padding: 12, paddingRight: 4 },
  pressed: { opacity: 0.6 },
  words: { flex: 1, minWidth: 0, gap: 2 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  title: { flexShrink: 1, fontSize: 15, fontWeight: '500', color: colors.text1 },
  heavy: { fontWeight: '800' },
  tag: {
    maxWidth: 90,
    paddingHorizontal: 6,
    paddingVertical: 1,
    borderWidth: 1,
    borderRadius: 6,
    fontSize: 10,
    fontWeight: '800',
  },
  message: mintType.small,
  cta: { marginTop: 2, fontSize: 13, fontWeight: '700', color: colors.greenVal },
  side: { width: 88, alignItems: 'flex-end', justifyContent: 'space-between', paddingTop: 12 },
  time: { paddingRight: 12, fontSize: 11, textAlign: 'right', color: colors.text3 },
  controls: { flexDirection: 'row' },
  control: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  dot: { width: 12, height: 12, borderWidth: 2, borderRadius: 6 },
  hollow: { borderColor: colors.border },
});
