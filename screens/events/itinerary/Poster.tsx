/*
 * Draws a photo card for an event's itinerary, with a small line above the title and icon lines
 * for the date and the place below it. It has no state and reacts to no taps.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { type EventInfo, placeOf } from '@/member-frame/data/events';
import { Picture } from '@/platform/Picture';
import { IconLine } from '@/screens/events/IconLine';
import { c, radius, space } from '@/theme/tokens';

/** Shows the event on a card with its photo in the background. */
export function Poster({ event, dayCount }: { event: EventInfo; dayCount: number }) {
  const { image, title, when } = event;
  // The picture and the scrim come first so that the text is painted over them. A dayCount of 3
  // gives "3 DAYS", while 1 or 0 gives "ITINERARY", which avoids "1 DAYS".
  return (
    <View style={styles.card}>
      <Picture source={mediaSource(image)} style={[StyleSheet.absoluteFill, styles.photo]} />
      <View style={[StyleSheet.absoluteFill, styles.scrim]} />
      <Text style={styles.eyebrow}>{dayCount > 1 ? `${dayCount} DAYS` : 'ITINERARY'}</Text>
      <Text numberOfLines={2} maxFontSizeMultiplier={1.2} style={styles.title}>
        {title}
      </Text>
      <IconLine light icon="calendar-outline" text={when} />
      <IconLine light icon="location-outline" text={placeOf(event)} />
    </View>
  );
}

/**
 * The text sits at the lower edge while it needs less than the minimum height of 170; beyond that
 * the card grows.
 */
const styles = StyleSheet.create({
  card: {
    minHeight: 170,
    justifyContent: 'flex-end',
    gap: 4,
    padding: space.md,
    borderRadius: radius.md,
    overflow: 'hidden',
  },
  photo: { backgroundColor: c.greenDark },
  scrim: { backgroundColor: 'rgba(0,0,0,0.45)' },
  eyebrow: { fontSize: 12, fontWeight: '800', letterSpacing: 1.2, color: c.white },
  title: { fontSize: 21, lineHeight: 26, fontWeight: '800', color: c.white },
});
