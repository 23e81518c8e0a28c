/*
 * Draws a warning card with one button for each notification it is given, and hands the pressed
 * item back through `onOpen`. The caller decides which notifications belong here, because the
 * component doesn't filter, sort or store them. The tile and the deadline text take their colour
 * from the same `styleOf` lookup, so they match for a given type.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Card, Heading } from '@/member-frame/kit';
import { colors, mintType } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import type { InboxNotification } from './records';
import { styleOf, Tile } from './styles';

interface NeedsYouProps {
  items: readonly InboxNotification[];
  onOpen: (item: InboxNotification) => void;
}

/** Notifications that the member must act on by a certain time, even if they have been read. */
export function NeedsYou({ items, onOpen }: NeedsYouProps) {
  // Without this, an empty list would still show the card, with the text "0 items have a clock on
  // them."
  if (items.length === 0) return null;
  const countText =
    items.length === 1
      ? 'One item has a clock on it.'
      : `${items.length} items have a clock on them.`;
  // An empty `message` or `due_label` leaves out its text, while an empty `cta_label` falls back
  // to "View", so the pill still has a word in it.
  return (
    <Card tone="warn">
      <Heading style={styles.heading}>Needs you</Heading>
      <Text style={styles.text}>{countText} Marking them read does not clear them.</Text>
      {items.map((item) => (
        <Pressable
          key={item.id}
          role="button"
          onPress={() => onOpen(item)}
          style={({ pressed }) => [styles.item, pressed && styles.pressed]}
        >
          <Tile type={item.notification_type} />
          <View style={styles.words}>
            <Text style={styles.title}>{item.title}</Text>
            {item.message !== '' && (
              <Text numberOfLines={2} style={styles.text}>
                {item.message}
              </Text>
            )}
            {item.due_label !== '' && (
              <Text style={[styles.due, { color: styleOf(item.notification_type).ink }]}>
                {item.due_label}
              </Text>
            )}
          </View>
          <Text style={styles.action}>{item.cta_label || 'View'}</Text>
        </Pressable>
      ))}
    </Card>
  );
}

/**
 * `flex: 1` with `minWidth: 0` lets the words shrink beside the pill instead of pushing it out of
 * the card.
 */
const styles = StyleSheet.create({
  heading: mintType.h3,
  item: { flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: 14 },
  pressed: { opacity: 0.75 },
  words: { flex: 1, minWidth: 0, gap: 2 },
  title: mintType.label,
  text: mintType.small,
  due: { fontSize: 13, fontWeight: '700' },
  action: {
    maxWidth: 120,
    paddingHorizontal: 14,
    paddingVertical: 9,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '700',
    color: colors.btnInk,
    backgroundColor: colors.btnBg,
  },
});
