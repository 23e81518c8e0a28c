/*
 * Layers a photo, a dark scrim and white text into a banner for one event. The photo and the scrim
 * fill the banner and come first in the tree, so the buttons and words are painted over them.
 * Going back and sharing are left to the caller's handlers.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { type EventInfo, placeOf } from '@/member-frame/data/events';
import { Heading } from '@/member-frame/kit/Heading';
import { PhotoButton } from '@/member-frame/kit/PhotoButton';
import { Picture } from '@/platform/Picture';
import { c, radius, space } from '@/theme/tokens';
import { IconLine } from './IconLine';

interface HeroProps {
  event: EventInfo;
  onBack: () => void;
  onShare: () => void;
}

/** Shows the event's photo with its title, date and attendees. */
export function Hero({ event, onBack, onShare }: HeroProps) {
  const { image, title, day, date, month, when, going, interested } = event;
  // Empty parts are dropped before joining, so no stray spaces remain: 'Sat', '' and 'May' give
  // "Sat May". If all three are empty, so is the result, and the white date label is left out
  // instead of showing as a blank box.
  const dateText = [day, date, month].filter(Boolean).join(' ');
  return (
    <View style={styles.hero}>
      <Picture source={mediaSource(image)} style={[StyleSheet.absoluteFill, styles.photo]} />
      <View style={[StyleSheet.absoluteFill, styles.scrim]} />
      <View style={styles.top}>
        <PhotoButton icon="arrow-back" label="Go back" onPress={onBack} />
        <PhotoButton icon="share-social-outline" label="Share event" onPress={onShare} />
      </View>
      {dateText !== '' && <Text style={styles.date}>{dateText}</Text>}
      <Heading level={1} maxFontSizeMultiplier={1.2} style={styles.title}>
        {title}
      </Heading>
      <IconLine light icon="location-outline" text={placeOf(event)} />
      <IconLine light icon="calendar-outline" text={when} />
      <IconLine light icon="people-outline" text={`${going} going  •  ${interested} interested`} />
    </View>
  );
}

/**
 * The content is aligned to the bottom, and the automatic margin under `top` takes up the free
 * height, which holds the two buttons at the upper edge. The height of 300 is a minimum, so a long
 * title makes the banner grow.
 */
const styles = StyleSheet.create({
  hero: { minHeight: 300, justifyContent: 'flex-end', gap: 5, padding: space.md },
  photo: { backgroundColor: c.greenDark },
  scrim: { backgroundColor: 'rgba(0,0,0,0.45)' },
  top: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    marginTop: -6,
    marginBottom: 'auto',
    paddingBottom: space.lg,
  },
  date: {
    alignSelf: 'flex-start',
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '800',
    color: c.greenDark,
    backgroundColor: c.white,
  },
  title: { fontSize: 26, lineHeight: 31, fontWeight: '800', color: c.white },
});
