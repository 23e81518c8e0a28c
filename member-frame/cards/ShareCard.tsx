/*
 * Draws a shared card as a chat bubble, from top to bottom: heading, picture, texts, rows, note,
 * progress, price, button and small print. The sender's data first goes through `toShareCard`, and
 * everything shown is read from that result, while `onOpen` gets the data as it came in. Parts
 * without content are left out, so a card with no data still has a heading and a button. Whether
 * the member sent it decides the colours, the heading's wording and the corner that is less round.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { sharedSource } from '@/api/media';
import { type ShareCardMeta, shareTypeFor, toShareCard } from '@/member-frame/data/shares';
import type { ShareType } from '@/member-frame/data/shareTypes';
import { Icon, iconNamed } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c } from '@/theme/tokens';
import { withoutGaps } from '@/utils/gaps';
import { siteOf } from '@/utils/url';

interface ShareCardProps {
  meta: ShareCardMeta;
  /** The signed-in member sent it. */
  isMine: boolean;
  /** What the sender wrote with it. */
  note?: string;
  /**
   * Gets `meta` untouched, not the card prepared for display. Without it, the button is still
   * shown but does nothing.
   */
  onOpen?: (meta: ShareCardMeta) => void;
}

/**
 * Limits only what is drawn. Further rows remain in the `meta` that is passed on.
 */
const MAX_ROWS = 3;

/** Shows what a member recommended or shared in a chat. */
export function ShareCard({ meta, isMine, note, onOpen }: ShareCardProps) {
  // Read display values from `card` from here on, not from `meta`.
  const card = toShareCard(meta);
  const { imageUrl, metaRows = [], progressPct, raisedLabel, priceLabel } = card;
  // Uses `||` so that an empty text also becomes “View”. The button would otherwise have neither a
  // visible label nor a name for screen readers.
  const cta = card.cta || 'View';
  // Undefined for a type that the app doesn't know. The icon and the heading then fall back to
  // general ones.
  const kind = shareTypeFor(card.shareType);
  // Gives a source without the member's session, because the sender chooses the address.
  const picture = sharedSource(imageUrl);
  // Set only if the route leads to a website. The card then says “Opens …” under the button, so
  // the member knows the destination whatever the title claims. A route within the app, such as
  // `community-event?id=4`, shows no such line.
  const site = siteOf(card.route ?? '');
  // Both palettes need the same keys, as the rest of the card uses these names without asking
  // again who sent it. The button is the exception and chooses its colours itself.
  const { text, soft, accent, line, track } = isMine ? OWN_COLOURS : RECEIVED_COLOURS;
  const textStyle = { color: text };
  return (
    <View style={[styles.card, isMine ? styles.own : styles.received]}>
      <View style={styles.kicker}>
        <Icon name={kind?.icon ?? 'share-social'} size={15} color={accent} />
        <Text style={[styles.kickerText, { color: accent }]}>{kickerOf(kind, isMine)}</Text>
      </View>
      {picture && <Picture source={picture} style={styles.picture} />}
      <View style={styles.body}>
        {card.title ? (
          <Text numberOfLines={2} style={[styles.title, textStyle]}>
            {card.title}
          </Text>
        ) : null}
        {card.subtitle ? (
          <Text numberOfLines={2} style={[styles.subtitle, { color: soft }]}>
            {card.subtitle}
          </Text>
        ) : null}
        {metaRows.slice(0, MAX_ROWS).map((row, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the rows of a card never move
          <View key={index} style={styles.row}>
            <Icon name={iconNamed(row.icon) ?? 'ellipse-outline'} size={14} color={accent} />
            <Text numberOfLines={2} style={[styles.rowText, textStyle]}>
              {row.text}
            </Text>
          </View>
        ))}
        {note ? (
          <Text style={[styles.note, textStyle, { borderTopColor: line }]}>
            {withoutGaps(note)}
          </Text>
        ) : null}
        {progressPct !== undefined && (
          <View style={[styles.track, { backgroundColor: track }]}>
            <View
              style={[styles.bar, { width: `${within100(progressPct)}%`, backgroundColor: accent }]}
            />
          </View>
        )}
        {progressPct !== undefined && raisedLabel ? (
          <Text numberOfLines={2} style={[styles.raised, { color: soft }]}>
            {raisedLabel}
          </Text>
        ) : null}
        {priceLabel ? (
          <Text numberOfLines={2} style={[styles.price, textStyle]}>
            {priceLabel}
          </Text>
        ) : null}
        <Pressable
          role="button"
          aria-label={cta}
          onPress={() => onOpen?.(meta)}
          style={({ pressed }) => [
            styles.button,
            { backgroundColor: isMine ? c.white : c.green },
            pressed && styles.pressed,
          ]}
        >
          <Text numberOfLines={1} style={[styles.cta, { color: isMine ? c.green : c.white }]}>
            {cta}
          </Text>
          <Icon name="chevron-forward" size={16} color={isMine ? c.green : c.white} />
        </Pressable>
        {site && <Text style={[styles.raised, { color: soft }]}>{`Opens ${site}`}</Text>}
        {card.commission && (
          <Text style={[styles.disclosure, { color: soft }]}>
            Recommender may earn commission if you buy.
          </Text>
        )}
      </View>
    </View>
  );
}

/**
 * Builds both headings from one phrase. “recommended a course” becomes “You recommended a course”
 * for the sender, and “Recommended a course” for the others by raising the first letter. The verbs
 * therefore have to be in lower case and fit after “You”.
 */
function kickerOf(kind: ShareType | undefined, isMine: boolean): string {
  if (!kind) return isMine ? 'You shared this' : 'Shared with you';
  const phrase = `${kind.verb} ${kind.kicker}`;
  return isMine ? `You ${phrase}` : phrase.charAt(0).toUpperCase() + phrase.slice(1);
}

/**
 * Keeps the bar inside its track: 130 becomes 100, and -5 becomes 0. The label beside it is the
 * sender's text and isn't adjusted.
 */
const within100 = (percent: number) => Math.min(Math.max(percent, 0), 100);

/**
 * For the dark green bubble of the member's own cards. The softer shades are see-through white, so
 * they take on the green behind them.
 */
const OWN_COLOURS = {
  text: c.white,
  soft: 'rgba(255,255,255,0.85)',
  accent: c.white,
  line: 'rgba(255,255,255,0.25)',
  track: 'rgba(255,255,255,0.25)',
};

/**
 * For the white bubble of cards from others. Add a new key to both palettes, or one kind of card
 * will lack the colour.
 */
const RECEIVED_COLOURS = {
  text: c.text,
  soft: c.muted,
  accent: c.green,
  line: c.border,
  track: c.tintGrey,
};

/**
 * `overflow: 'hidden'` on the card cuts the picture to the round corners. The corner of 5 is at
 * the bottom right for own cards and at the bottom left for received ones.
 */
const styles = StyleSheet.create({
  card: { width: '100%', maxWidth: 310, overflow: 'hidden', borderRadius: 18, borderWidth: 1 },
  own: { borderColor: c.greenDark, borderBottomRightRadius: 5, backgroundColor: c.greenDark },
  received: { borderColor: c.border, borderBottomLeftRadius: 5, backgroundColor: c.white },
  kicker: { flexDirection: 'row', alignItems: 'center', gap: 6, padding: 12, paddingBottom: 10 },
  kickerText: { flex: 1, fontSize: 13, fontWeight: '700' },
  picture: { width: '100%', height: 148, marginBottom: 10 },
  body: { gap: 8, padding: 12, paddingTop: 0 },
  title: { fontSize: 17, fontWeight: '800', lineHeight: 22 },
  subtitle: { fontSize: 14, lineHeight: 19 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 7 },
  rowText: { flex: 1, fontSize: 13.5 },
  note: { paddingTop: 9, borderTopWidth: 1, fontSize: 15, lineHeight: 21 },
  track: { height: 8, overflow: 'hidden', borderRadius: 4 },
  bar: { height: 8, borderRadius: 4 },
  raised: { fontSize: 13 },
  price: { fontSize: 20, fontWeight: '800' },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 5,
    minHeight: 44,
    marginTop: 2,
    paddingHorizontal: 12,
    borderRadius: 12,
  },
  pressed: { opacity: 0.85 },
  cta: { flexShrink: 1, fontSize: 15, fontWeight: '700' },
  disclosure: { fontSize: 11.5, lineHeight: 15 },
});
