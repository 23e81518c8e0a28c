import { StyleSheet, Text, View } from 'react-native';
import type { CommunityPerson } from '@/member-frame/data/people';
import { c } from '@/theme/tokens';
import { PersonAvatar } from './PersonAvatar';

/**
 * Returns three people from the list, beginning at `start`. After the end of the list, it continues
 * at the beginning.
 */
export function facesFrom(people: readonly CommunityPerson[], start: number): CommunityPerson[] {
  return [0, 1, 2].flatMap((offset) => people[(start + offset) % people.length] ?? []);
}

interface FacesProps {
  /** An empty circle is shown for `undefined`. */
  people: readonly (CommunityPerson | undefined)[];
  size: number;
  /** How far each face covers the one before. */
  overlap: number;
  /** How many others there are. */
  moreCount?: number;
}

/** Shows round faces that overlap. */
export function Faces({ people, size, overlap, moreCount = 0 }: FacesProps) {
  const disc = { width: size, height: size, borderRadius: size / 2 };
  return (
    <View aria-hidden style={styles.row}>
      {people.map((person, index) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: a short list shows the same face again
          key={index}
          style={[styles.face, disc, index > 0 && { marginLeft: -overlap }]}
        >
          {person && <PersonAvatar uri={person.photo} name={person.name} size={size - 2 * RING} />}
        </View>
      ))}
      {moreCount > 0 && (
        <View style={[styles.face, styles.more, disc, { marginLeft: -overlap }]}>
          <Text maxFontSizeMultiplier={1.1} style={styles.count}>{`+${moreCount}`}</Text>
        </View>
      )}
    </View>
  );
}

const RING = 2;

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  more: { alignItems: 'center', justifyContent: 'center' },
  count: { fontSize: 13, fontWeight: '800', color: c.greenDark },
  face: { borderWidth: RING, borderColor: c.card, backgroundColor: c.greenSoft },
});
