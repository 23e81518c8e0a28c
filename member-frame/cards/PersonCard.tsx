/*
 * Puts a heart and an online dot over a `PersonTile`. The heart's state is read from the
 * favourites marks and a tap toggles the mark for the same person id, so the card keeps no copy of
 * its own. Both go in as the tile's overlay, outside its pressable area, so that a tap on the
 * heart doesn't open the person.
 */
import { StyleSheet } from 'react-native';
import type { CommunityPerson } from '@/member-frame/data/people';
import { useMetrics } from '@/member-frame/kit/metrics';
import { pressedState } from '@/member-frame/kit/pressed';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { marking, useMark } from '@/services/marks';
import { c } from '@/theme/tokens';
import { OnlineDot, PersonTile } from './PersonTile';

interface PersonCardProps {
  person: CommunityPerson;
  onPress: () => void;
  width?: number;
}

/** A person, with a heart button that adds them to the favourites. */
export function PersonCard({ person, onPress, width }: PersonCardProps) {
  // The default width, used only if the caller gives none.
  const { card } = useMetrics();
  const isLiked = Boolean(useMark('favourites', person.id));
  return (
    <PersonTile
      person={person}
      width={width ?? card}
      ratio={0.974}
      onPress={onPress}
      overlay={
        <>
          {person.online && <OnlineDot size={10} style={styles.dot} />}
          <Touch
            role="button"
            aria-label={`${isLiked ? 'Unfavourite' : 'Favourite'} ${person.name}`}
            {...pressedState(isLiked)}
            hitSlop={8}
            onPress={() => marking.toggleFavourite(person.id)}
            style={[styles.heart, isLiked && styles.liked]}
          >
            <Icon name={isLiked ? 'heart' : 'heart-outline'} size={13} color={c.white} />
          </Touch>
        </>
      }
    />
  );
}

/**
 * The heart is 22 wide, and its `hitSlop` of 8 on each side makes 38 to tap. `liked` must follow
 * `heart` in the array to replace the dark background.
 */
const styles = StyleSheet.create({
  dot: { top: 6, left: 6 },
  heart: {
    position: 'absolute',
    top: 6,
    right: 6,
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 11,
    backgroundColor: 'rgba(0,0,0,0.2)',
  },
  liked: { backgroundColor: c.red },
});
