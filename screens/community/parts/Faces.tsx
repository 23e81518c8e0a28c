import { StyleSheet, View } from 'react-native';
import type { CommunityPerson } from '../../../api/community';
import { PersonAvatar } from '../../../member-frame/cards/PersonAvatar';
import { c } from '../../../theme/tokens';

/** Three people in turn, beginning at a place of the list that may lie beyond its end. */
export function facesFrom(people: readonly CommunityPerson[], start: number): CommunityPerson[] {
  return [0, 1, 2].flatMap((step) => people[(start + step) % people.length] ?? []);
}

interface FacesProps {
  /** Nobody leaves an empty circle. */
  people: readonly (CommunityPerson | undefined)[];
  size: number;
  /** How far each covers the one before. */
  overlap: number;
}

/** Round faces, one over the other. */
export function Faces({ people, size, overlap }: FacesProps) {
  return (
    <View aria-hidden style={styles.row}>
      {people.map((person, place) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: a short list shows the same face again
          key={place}
          style={[
            styles.face,
            { width: size, height: size, borderRadius: size / 2 },
            place > 0 && { marginLeft: -overlap },
          ]}
        >
          {person && <PersonAvatar uri={person.photo} name={person.name} size={size - 2 * RING} />}
        </View>
      ))}
    </View>
  );
}

const RING = 2;

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  face: { borderWidth: RING, borderColor: c.card, backgroundColor: c.greenSoft },
});
