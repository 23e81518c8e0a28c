/*
 * Draws a summary card for an event's photos: a darkened picture behind the place, the title and a
 * row of figures. The totals, the title and the place come from the photo set, while the event
 * supplies the date text and the picture to use when the set has none.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import type { EventPhotoSet } from '@/member-frame/data/eventPhotos';
import type { EventInfo } from '@/member-frame/data/events';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius, space } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';

/** Shows the event with the number of photos and members. */
export function Recap({ event, wall }: { event: EventInfo; wall: EventPhotoSet }) {
  const { image, title, city, country, total, members } = wall;
  // Keeps the part before the first separator: "4 May · 18:00" gives "4 May". Text without the
  // separator is kept whole.
  const [day = ''] = event.when.split(' · ');
  // The filter drops an empty day, so no blank figure is drawn. The texts double as React keys
  // below, so they must differ from one another.
  const figures = [pluralize(total, 'photo'), pluralize(members, 'member'), day].filter(Boolean);
  // The order of the children matters: the picture and then the scrim are stretched over the card,
  // and the white text that follows is painted on top, where it stays readable even on a bright
  // photo.
  return (
    <View style={styles.card}>
      <Picture
        source={mediaSource(image || event.image)}
        style={[StyleSheet.absoluteFill, styles.photo]}
      />
      <View style={[StyleSheet.absoluteFill, styles.scrim]} />
      <View style={styles.top}>
        <Text style={styles.brand}>Brivano</Text>
        <View style={styles.place}>
          <Icon name="location" size={14} color={c.white} />
          <Text numberOfLines={1} style={styles.city}>
            {country ? `${city}, ${country}` : city}
          </Text>
        </View>
      </View>
      <Text numberOfLines={2} maxFontSizeMultiplier={1.2} style={styles.title}>
        {`${title} Recap`}
      </Text>
      <View style={styles.figures}>
        {figures.map((figure) => (
          <Text key={figure} style={styles.figure}>
            {figure}
          </Text>
        ))}
      </View>
    </View>
  );
}

/**
 * The auto margin under the top row takes up the spare height and so pushes the title and the
 * figures to the lower edge. The height is a minimum, so larger text makes the card grow.
 */
const styles = StyleSheet.create({
  card: {
    minHeight: 190,
    gap: 6,
    marginBottom: space.md,
    padding: space.md,
    borderRadius: radius.md,
    overflow: 'hidden',
  },
  photo: { backgroundColor: c.greenDark },
  scrim: { backgroundColor: 'rgba(0,0,0,0.5)' },
  top: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.md,
    marginBottom: 'auto',
  },
  brand: { fontSize: 16, fontWeight: '800', color: c.white },
  place: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 4 },
  city: { flexShrink: 1, fontSize: 13, fontWeight: '600', color: c.white },
  title: { marginTop: space.lg, fontSize: 22, lineHeight: 27, fontWeight: '800', color: c.white },
  figures: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.md },
  figure: { fontSize: 14, lineHeight: 20, fontWeight: '600', color: c.white },
});
