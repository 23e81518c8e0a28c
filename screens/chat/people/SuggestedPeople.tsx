/*
 * Lays out people as tiles in a rail, each with a message button and, if the person is online, a
 * dot. The card size follows from the screen metrics, and both kinds of tap are passed to the
 * parent with the person they concern.
 */
import { StyleSheet } from 'react-native';
import { OnlineDot, PersonTile } from '@/member-frame/cards/PersonTile';
import type { CommunityPerson } from '@/member-frame/data/people';
import { useMetrics } from '@/member-frame/kit/metrics';
import { Rail } from '@/member-frame/kit/Rail';
import { MessageButton } from './MessageButton';

interface SuggestedPeopleProps {
  people: CommunityPerson[];
  loading: boolean;
  onOpen: (person: CommunityPerson) => void;
  onMessage: (person: CommunityPerson) => void;
}

/** Shows people in a row. Part of the third one is visible, to show that there are more. */
export function SuggestedPeople({ people, loading, onOpen, onMessage }: SuggestedPeopleProps) {
  const { width, gutter, gap } = useMetrics();
  // With a width of 400, a gutter of 16 and a gap of 12, this is (400 − 32 − 24) / 2.35, or 146
  // after rounding.
  const cardWidth = Math.round((width - 2 * gutter - 2 * gap) / 2.35);
  return (
    <Rail
      load={{ loading }}
      list={people}
      height={{ fixed: cardWidth + 72, text: 48 }}
      spaces={{ gutter, gap }}
    >
      {(person) => (
        <PersonTile
          key={person.id}
          person={person}
          width={cardWidth}
          ratio={1}
          hasGreenTags
          onPress={() => onOpen(person)}
          overlay={person.online && <OnlineDot size={14} style={styles.dot} />}
        >
          <MessageButton
            name={person.name}
            onPress={() => onMessage(person)}
            style={styles.button}
          />
        </PersonTile>
      )}
    </Rail>
  );
}

const styles = StyleSheet.create({
  dot: { top: 8, right: 8 },
  button: { marginHorizontal: 8, marginBottom: 8 },
});
