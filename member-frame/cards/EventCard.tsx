/*
 * Draws an event as a card, either narrow for a horizontal rail or as wide as the page. The start
 * time is parsed once into a weekday, day and month, which feed both the chip on the picture and
 * the spoken label. The category decides the palette of the picture and of the first tag. Sizes in
 * the styles and the exported rail height depend on each other.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { UpcomingEvent } from '@/member-frame/data/upcoming';
import { Gem } from '@/member-frame/kit/Gem';
import { usePictureHeight } from '@/member-frame/kit/metrics';
import type { RailHeight } from '@/member-frame/kit/Rail';
import { Icon } from '@/platform/Icon';
import { c, space } from '@/theme/tokens';
import { shortMonth, shortWeekday } from '@/utils/dates';
import { serverTime } from '@/utils/time';
import { eventPaletteFor } from './palettes';
import { CardFrame, CardPicture, type CardVariant } from './parts';

/**
 * The rail style adds a right margin of 10, so each card takes up 182 in a rail.
 */
export const EVENT_CARD_WIDTH = 172;

/**
 * `text` is the sum of the line heights: 18 for the title, 15 for the venue, 15 for the count and
 * 15 for the tags make 63. `fixed` has to cover what doesn't grow with the font, such as the
 * picture of 104, the body's padding of 20, three gaps of 5 and the tags' padding of 4. Change
 * these numbers together with the styles.
 */
export const EVENT_RAIL_HEIGHT: RailHeight = { fixed: 145, text: 63 };

interface EventCardProps {
  event: UpcomingEvent;
  variant?: CardVariant;
  onPress?: (event: UpcomingEvent) => void;
}

export function EventCard({ event, variant = 'rail', onPress }: EventCardProps) {
  const { title, venue, goingCount, diamondCost, photo, photoUrl, tags } = event;
  const palette = eventPaletteFor(event.category);
  const isRail = variant === 'rail';
  // Matters only for the full variant, where an event without a picture gets a low strip of 68. A
  // rail card is 104 high in both cases, so that the cards line up.
  const hasPicture = Boolean(photo || photoUrl);
  // Called for rail cards too, although they don't use the result, because hooks must run in the
  // same order in each render.
  const fullHeight = usePictureHeight(150);
  const date = dateOf(event);
  // A cost of 0 counts as free here and in the last row, where the gem is then left out as well.
  const price = diamondCost > 0 ? `${diamondCost} diamonds to join` : 'free to join';
  const names = [title, venue].join(', ');
  // Without a valid date, `filter` drops that part and leaves no empty gap between commas. A full
  // label reads like "Quiz Night, City Hall, FRI 5 MAY, 12 going, 20 diamonds to join".
  const label = [names, date?.join(' '), `${goingCount} going`, price].filter(Boolean).join(', ');

  // Without `onPress`, the frame gets `undefined` and not a function that does nothing.
  return (
    <CardFrame
      label={label}
      onPress={onPress && (() => onPress(event))}
      style={isRail ? styles.rail : styles.full}
    >
      <CardPicture
        photo={photo}
        photoUrl={photoUrl}
        palette={palette}
        height={isRail ? 104 : hasPicture ? fullHeight : 68}
        iconSize={isRail ? 34 : 26}
      >
        {date && <DateChip date={date} />}
      </CardPicture>
      <View style={styles.body}>
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        <View style={styles.row}>
          <Icon name="location-outline" size={13} color={c.muted} />
          <Text numberOfLines={1} style={styles.detail}>
            {venue}
          </Text>
        </View>
        <View style={styles.row}>
          <Icon name="people-outline" size={13} color={c.muted} />
          <Text numberOfLines={1} style={styles.detail}>
            {goingCount} going
          </Text>
          {diamondCost > 0 && <Gem size={11} />}
          <Text style={styles.price}>{diamondCost > 0 ? diamondCost : 'Free'}</Text>
        </View>
        {tags.length > 0 && (
          <View style={styles.row}>
            {tags.slice(0, 2).map((tag, index) => (
              <Text
                // biome-ignore lint/suspicious/noArrayIndexKey: the same tag may appear twice
                key={index}
                numberOfLines={1}
                style={[
                  styles.tag,
                  index === 0 && { backgroundColor: palette.tint, color: palette.accent },
                ]}
              >
                {tag}
              </Text>
            ))}
          </View>
        )}
      </View>
    </CardFrame>
  );
}

/** Returns the weekday, day and month, or `undefined` if the server's text isn't a date. */
function dateOf({ startsAt }: UpcomingEvent) {
  const at = serverTime(startsAt);
  // `NaN` would otherwise reach the chip as text. With `undefined`, both the chip and the date in
  // the label are left out.
  if (Number.isNaN(at)) return undefined;
  return [
    shortWeekday(at).toUpperCase(),
    new Date(at).getDate(),
    shortMonth(at).toUpperCase(),
  ] as const;
}

/**
 * The tuple's order is the order from top to bottom. The cap of 1.3 lets the day grow from 15 to
 * 19.5 at most, so the chip can't cover much of the picture with large system fonts.
 */
function DateChip({ date: [weekday, day, month] }: { date: readonly [string, number, string] }) {
  return (
    <View style={styles.chip}>
      <Text maxFontSizeMultiplier={1.3} style={styles.chipWord}>
        {weekday}
      </Text>
      <Text maxFontSizeMultiplier={1.3} style={styles.chipDay}>
        {day}
      </Text>
      <Text maxFontSizeMultiplier={1.3} style={styles.chipWord}>
        {month}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  rail: { width: EVENT_CARD_WIDTH, marginRight: 10 },
  full: { width: '100%', marginBottom: 12 },
  body: { gap: 5, padding: 10 },
  title: { fontSize: 14, lineHeight: 18, fontWeight: '700', color: c.text },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  detail: { flex: 1, fontSize: 12, lineHeight: 15, color: c.muted },
  price: { fontSize: 12, lineHeight: 15, fontWeight: '700', color: c.green },
  tag: {
    maxWidth: '55%',
    paddingHorizontal: 7,
    paddingVertical: 2,
    borderRadius: 6,
    overflow: 'hidden',
    fontSize: 11,
    lineHeight: 15,
    fontWeight: '600',
    color: c.muted,
    backgroundColor: c.surface,
  },
  chip: {
    position: 'absolute',
    top: 8,
    left: 8,
    minWidth: 38,
    alignItems: 'center',
    paddingHorizontal: 6,
    paddingVertical: 4,
    borderRadius: 8,
    backgroundColor: c.green,
  },
  chipWord: { fontSize: 9, fontWeight: '700', color: c.white },
  chipDay: { fontSize: 15, lineHeight: 17, fontWeight: '800', color: c.white },
});
