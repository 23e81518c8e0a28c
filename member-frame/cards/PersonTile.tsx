/*
 * Draws a person as a card of a given width, and supplies the online dot that other cards lay over
 * their pictures. The photo and the texts form one pressable area; `overlay` and `children` come
 * after it in the same card, so that their buttons work on their own. The photo's height follows
 * from the width and the ratio, so it is known before the picture loads.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { mediaSource } from '@/api/media';
import type { CommunityPerson } from '@/member-frame/data/people';
import { nameAndAge } from '@/member-frame/data/people';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c } from '@/theme/tokens';

interface PersonTileProps {
  person: CommunityPerson;
  width: number;
  /** The height of the photo divided by its width. */
  ratio: number;
  /**
   * Runs for the photo and the texts, not for taps on buttons in `overlay` or `children`.
   */
  onPress: () => void;
  /** Shows the interests in green. */
  hasGreenTags?: boolean;
  /** Buttons over the photo. `children` are below the texts. */
  overlay?: ReactNode;
  children?: ReactNode;
}

/** A person in a rail, with photo, name, city and interests. */
export function PersonTile(props: PersonTileProps) {
  // With a width of 150 and a ratio of 0.974 the photo is 146 high, rounded from 146.1, and the
  // fallback icon is 45.
  const { person, width, ratio, onPress, hasGreenTags, overlay, children } = props;
  // Serves as both the visible name and the label for screen readers, so the two can't differ.
  const label = nameAndAge(person);
  // `Boolean` around the city keeps an empty string from becoming a bare child of a `View`, which
  // React Native doesn't accept outside a `Text`. Only the first two interests are shown, keyed by
  // their text, so those two must differ.
  return (
    <View style={[styles.card, { width }]}>
      <Pressable
        role="button"
        aria-label={label}
        onPress={onPress}
        style={({ pressed }) => [styles.grow, pressed && styles.pressed]}
      >
        <Picture
          source={mediaSource(person.photo)}
          style={[styles.photo, { height: Math.round(width * ratio) }]}
          fallback={<Icon name="person" size={width * 0.3} color={c.green} />}
        />
        <View style={styles.body}>
          <Text numberOfLines={1} style={styles.name}>
            {label}
          </Text>
          <View style={styles.place}>
            {Boolean(person.city) && <Icon name="location-outline" size={11} color={c.muted} />}
            <Text numberOfLines={1} style={styles.city}>
              {person.city}
            </Text>
          </View>
          <View style={styles.tags}>
            {person.interests.slice(0, 2).map((interest) => (
              <Text
                key={interest}
                numberOfLines={1}
                style={[styles.tag, hasGreenTags && styles.green]}
              >
                {interest}
              </Text>
            ))}
          </View>
        </View>
      </Pressable>
      {overlay}
      {children}
    </View>
  );
}

/** Shows that the person is online. */
export function OnlineDot({ size, style }: { size: number; style?: StyleProp<ViewStyle> }) {
  // The dot is positioned absolutely but has no offsets of its own: the caller gives them in
  // `style`, which comes last and can override the rest. The white border counts towards `size`,
  // so a dot of 10 has 6 of green.
  return (
    <View style={[styles.dot, { width: size, height: size, borderRadius: size / 2 }, style]} />
  );
}

/**
 * `overflow: 'hidden'` clips the photo to the card's round corners, and also cuts off any overlay
 * that sticks out. The tags' `minHeight` keeps their space when a person has no interests.
 */
const styles = StyleSheet.create({
  card: {
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: 14,
    backgroundColor: c.card,
  },
  grow: { flex: 1 },
  pressed: { opacity: 0.88 },
  photo: { width: '100%', backgroundColor: c.greenSoft },
  body: { gap: 3, padding: 8 },
  name: { fontSize: 13.5, fontWeight: '800', color: c.text },
  place: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  city: { flex: 1, fontSize: 11, color: c.muted },
  tags: { flexDirection: 'row', gap: 4, minHeight: 18 },
  tag: {
    flexShrink: 1,
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 6,
    overflow: 'hidden',
    fontSize: 9.5,
    fontWeight: '600',
    color: c.textSoft,
    backgroundColor: c.chip,
  },
  green: { color: c.greenDark, backgroundColor: c.greenSoft },
  dot: {
    position: 'absolute',
    borderWidth: 2,
    borderColor: c.white,
    backgroundColor: c.green,
  },
});
