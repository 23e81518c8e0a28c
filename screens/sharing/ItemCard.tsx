/*
 * Draws an item of a catalogue as a card that can be chosen, and exports its picture and detail
 * rows for use on their own. The look passed in decides between a round avatar and a square
 * picture with an optional icon. Which item is chosen is up to the parent: the card shows isChosen
 * and reports presses, but keeps no state.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import { Icon, type IconName } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { Touch } from '@/platform/Touch';
import { c, radius, space, type } from '@/theme/tokens';
import type { CatalogueItem, MetaRow } from './catalogues/catalogue';

/**
 * Applies wherever MetaRows is used, not just on the cards.
 */
const MAX_ROWS = 3;

/**
 * onPress carries no item, so the parent has to bind it to the right one. It must also see to it
 * that one card at most has isChosen.
 */
interface ItemCardProps {
  item: CatalogueItem;
  look: Look;
  isChosen: boolean;
  onPress: () => void;
}

/** How the items of a catalogue are shown. */
export interface Look {
  /** For people and groups. Without a picture, their first letter is shown. */
  isRound: boolean;
  /** Shown for other items without a picture. */
  icon?: IconName;
}

/** Shows one item of a catalogue. The member can choose one. */
export function ItemCard({ item, look, isChosen, onPress }: ItemCardProps) {
  const { title, subtitle, metaRows, tail } = item;
  // The label takes the place of the card's inner text for screen readers, so they hear the title
  // and subtitle but not the detail rows or the tail. The pressed style comes last and changes
  // only the opacity, so a chosen card stays green while it is held.
  return (
    <Touch
      role="radio"
      aria-checked={isChosen}
      aria-label={subtitle ? `${title}, ${subtitle}` : title}
      onPress={onPress}
      style={({ pressed }) => [styles.card, isChosen && styles.chosen, pressed && styles.pressed]}
    >
      <ItemPicture item={item} look={look} size={58} />
      <View style={styles.words}>
        <Text numberOfLines={2} style={styles.title}>
          {title}
        </Text>
        {subtitle ? (
          <Text numberOfLines={1} style={type.small}>
            {subtitle}
          </Text>
        ) : null}
        <MetaRows rows={metaRows} lines={1} />
        {tail ? <Text style={styles.tail}>{tail}</Text> : null}
      </View>
      <Icon
        name={isChosen ? 'checkmark-circle' : 'ellipse-outline'}
        size={24}
        color={isChosen ? c.green : c.muted}
      />
    </Touch>
  );
}

interface ItemPictureProps {
  item: CatalogueItem;
  look: Look;
  size: number;
  /** As wide as its parent. */
  wide?: boolean;
}

/**
 * A round look returns early, so wide has no effect on avatars, and neither does the look's icon.
 */
export function ItemPicture({ item, look, size, wide }: ItemPictureProps) {
  const { image, title } = item;
  if (look.isRound) return <PersonAvatar uri={image} name={title} size={size} />;
  // The icon is half the picture's size but at most 56: a card's 58 gives 29, and a picture of 200
  // gives 56 instead of 100. With wide, size still sets the height and the icon. A look without an
  // icon leaves just the soft green area.
  return (
    <Picture
      source={mediaSource(image)}
      style={[styles.picture, { width: wide ? '100%' : size, height: size }]}
      fallback={
        look.icon && <Icon name={look.icon} size={Math.min(size / 2, 56)} color={c.green} />
      }
    />
  );
}

/**
 * Shows the first three rows and drops the rest, so a catalogue should put the most important ones
 * first. The icon is the React key, so the rows of one item need different icons. lines limits
 * each row's text, and a card passes 1.
 */
export function MetaRows({ rows, lines }: { rows: readonly MetaRow[]; lines: number }) {
  return rows.slice(0, MAX_ROWS).map(({ icon, text }) => (
    <View key={icon} style={styles.row}>
      <Icon name={icon} size={14} color={c.green} />
      <Text numberOfLines={lines} style={styles.rowText}>
        {text}
      </Text>
    </View>
  ));
}

/**
 * The chosen style changes colours but not the border's width, so a card keeps its size when it is
 * selected. The rows' text may shrink, which lets a long one be cut off beside its icon instead of
 * overflowing.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginBottom: 10,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.card,
  },
  chosen: { borderColor: c.green, backgroundColor: c.greenSoft },
  pressed: { opacity: 0.85 },
  picture: { borderRadius: radius.sm, backgroundColor: c.greenSoft },
  words: { flex: 1, gap: 3 },
  title: { fontSize: 15, fontWeight: '700', lineHeight: 20, color: c.text },
  row: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  rowText: { flexShrink: 1, fontSize: 13, lineHeight: 18, color: c.textSoft },
  tail: { ...type.small, marginTop: space.xs / 2 },
});
