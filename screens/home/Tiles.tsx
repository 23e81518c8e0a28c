/*
 * Draws two groups of link tiles for the home screen, shortcuts and ways to earn diamonds. Their
 * content sits in two constant tables, so a tile is added or reworded there and not in the markup.
 * Pressing a tile passes its route to `go`. Each group asks `useHasRoom` which layout to use, with
 * a threshold of its own.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { Icon, type IconName } from '@/platform/Icon';
import { c, radius, space } from '@/theme/tokens';
import type { Navigate, RouteKey } from '@/utils/routes';

interface Shortcut {
  title: string;
  caption: string;
  badge?: string;
  icon: IconName;
  route: RouteKey;
}

/**
 * Tiles appear in this order. The title is also the React key, so it must be unique within the
 * table.
 */
const SHORTCUTS: readonly Shortcut[] = [
  {
    title: 'Quizzes',
    caption: 'Play & earn',
    badge: 'Earn more',
    icon: 'game-controller-outline',
    route: 'community-quizzes',
  },
  {
    title: 'Referrals',
    caption: 'Invite friends',
    icon: 'person-add-outline',
    route: 'referral',
  },
  {
    title: 'Saved',
    caption: 'Your saved items and shops',
    icon: 'heart-outline',
    route: 'community-saved',
  },
  {
    title: 'Redemptions',
    caption: 'Track your activity',
    icon: 'receipt-outline',
    route: 'community-history',
  },
];

/**
 * `tint` fills the square behind the icon and `accent` colours the icon itself, so the two must be
 * chosen to contrast.
 */
interface WayToEarn {
  title: string;
  text: string;
  icon: IconName;
  tint: string;
  accent: string;
  route: RouteKey;
}

/**
 * Routes may repeat, as the quizzes do here, because only the title serves as the key.
 */
const WAYS_TO_EARN: readonly WayToEarn[] = [
  {
    title: 'Play quizzes',
    text: 'Test your knowledge and earn Diamonds.',
    icon: 'game-controller-outline',
    tint: c.greenSoft,
    accent: c.green,
    route: 'community-quizzes',
  },
  {
    title: 'Invite friends',
    text: 'Get bonus Diamonds when they play.',
    icon: 'people-outline',
    tint: c.greenSoft,
    accent: c.green,
    route: 'referral',
  },
  {
    title: 'Complete challenges',
    text: 'Take on quick challenges for rewards.',
    icon: 'trophy-outline',
    tint: '#FDF3E0',
    accent: '#B4730B',
    route: 'community-quizzes',
  },
];

export function Shortcuts({ go }: { go: Navigate }) {
  // With room, four tiles at 22% take 88% of the width, which leaves space for the gaps, and they
  // grow to fill one row. Without it, each takes 46%, which makes two rows of two. A fifth entry
  // would need 110% and wrap onto a row of its own.
  const hasRoom = useHasRoom(380);
  return (
    <View style={styles.tiles}>
      {SHORTCUTS.map(({ title, caption, badge, icon, route }) => (
        <Pressable
          key={title}
          role="button"
          aria-label={`${title}, ${caption}`}
          onPress={() => go(route)}
          style={({ pressed }) => [styles.tile, !hasRoom && styles.half, pressed && styles.pressed]}
        >
          <View style={styles.glyph}>
            <Icon name={icon} size={22} color={c.green} />
          </View>
          <Text numberOfLines={1} style={[styles.title, styles.name]}>
            {title}
          </Text>
          <Text numberOfLines={2} style={[styles.text, styles.caption]}>
            {caption}
          </Text>
          {badge && (
            <Text maxFontSizeMultiplier={1.2} style={styles.badge}>
              {badge}
            </Text>
          )}
        </Pressable>
      ))}
    </View>
  );
}

export function WaysToEarn({ go }: { go: Navigate }) {
  // With room, the tiles are equal columns with the icon above the text. Otherwise they are
  // stacked at full width with the icon beside it, and the text then needs `beside` to take the
  // remaining width and wrap there.
  const hasRoom = useHasRoom(350);
  return (
    <View style={[styles.tiles, !hasRoom && styles.list]}>
      {WAYS_TO_EARN.map(({ title, text, icon, tint, accent, route }) => (
        <Pressable
          key={title}
          role="button"
          aria-label={`${title}. ${text}`}
          onPress={() => go(route)}
          style={({ pressed }) => [hasRoom ? styles.way : styles.row, pressed && styles.pressed]}
        >
          <View style={[styles.glyph, { backgroundColor: tint }]}>
            <Icon name={icon} size={22} color={accent} />
          </View>
          <View style={[styles.words, !hasRoom && styles.beside]}>
            <Text numberOfLines={2} style={styles.title}>
              {title}
            </Text>
            <Text numberOfLines={3} style={styles.text}>
              {text}
            </Text>
          </View>
        </Pressable>
      ))}
    </View>
  );
}

/**
 * Shared by `tile`, `way` and `row`, so a change here alters both groups. It is spread first,
 * which lets each style override parts of it.
 */
const frame = {
  borderWidth: 1,
  borderColor: c.border,
  borderRadius: radius.md,
  backgroundColor: c.white,
} as const;

/**
 * Some styles build on others and rely on their place in the style array: `name` lowers the size
 * of `title` from 12 to 11.5, and `caption` lowers `text` from 11 to 10.5. The badge is positioned
 * absolutely, so it overlaps the tile's corner without moving the content. Its text grows by at
 * most 1.2, from 9 to 10.8, so that large system fonts don't make it cover the tile.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  list: { flexDirection: 'column', flexWrap: 'nowrap' },
  tile: {
    ...frame,
    flexGrow: 1,
    flexBasis: '22%',
    alignItems: 'center',
    gap: 4,
    paddingTop: 14,
    paddingBottom: 10,
    paddingHorizontal: 4,
  },
  half: { flexBasis: '46%' },
  way: { ...frame, flex: 1, gap: space.sm, padding: 9 },
  row: { ...frame, flexDirection: 'row', alignItems: 'center', gap: 12, padding: 12 },
  words: { gap: 2 },
  beside: { flex: 1 },
  pressed: { opacity: 0.8 },
  glyph: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.sm,
    backgroundColor: c.greenSoft,
  },
  title: { fontSize: 12, fontWeight: '700', color: c.text },
  text: { fontSize: 11, lineHeight: 15, color: c.muted },
  name: { fontSize: 11.5 },
  caption: { fontSize: 10.5, letterSpacing: -0.3, textAlign: 'center' },
  badge: {
    position: 'absolute',
    top: -6,
    right: -2,
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 7,
    overflow: 'hidden',
    fontSize: 9,
    fontWeight: '800',
    color: c.white,
    backgroundColor: '#E4572E',
  },
});
