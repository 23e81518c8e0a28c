/*
 * Renders a strip of cards for people whom the member may follow. The people come from the parent,
 * and following holds the changes that are still being saved. Suggestions lays a pending value
 * over the person's own, so a card shows the new state at once, and Suggestion reports presses
 * back without keeping state.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { mediaUrl } from '@/api/media';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import type { CommunityPerson } from '@/member-frame/data/people';
import { Heading } from '@/member-frame/kit/Heading';
import { pressedState } from '@/member-frame/kit/pressed';
import { Strip } from '@/member-frame/kit/Strip';
import type { useOptimisticChanges } from '@/member-frame/kit/useOptimisticChanges';
import { Touch } from '@/platform/Touch';
import { c, radius, space, type } from '@/theme/tokens';

interface SuggestionsProps {
  people: readonly CommunityPerson[];
  following: ReturnType<typeof useOptimisticChanges<boolean>>;
  /**
   * Receives the person as found in people, without the pending follow value that the card shows.
   */
  onOpen: (person: CommunityPerson) => void;
}

export function Suggestions({ people, following, onOpen }: SuggestionsProps) {
  // Without this, the heading would stand above an empty strip.
  if (people.length === 0) return null;
  return (
    <View style={styles.part}>
      <Heading style={type.h2}>You might know</Heading>
      <Strip gap={10}>
        {people.map((person) => {
          // Undefined means that no change is pending. A pending false is an unfollow, so it has
          // to win over a stored true: that is why the code uses ?? and compares with undefined
          // instead of testing for a truthy value. Once nothing is pending, the card falls back to
          // isFollowing from people.
          const pendingFollow = following.pendingValueOf(person.id);
          return (
            <Suggestion
              key={person.id}
              person={{ ...person, isFollowing: pendingFollow ?? person.isFollowing }}
              busy={pendingFollow !== undefined}
              onFollow={(willFollow) => void following.change(person.id, willFollow)}
              onOpen={() => onOpen(person)}
            />
          );
        })}
      </Strip>
    </View>
  );
}

interface SuggestionProps {
  person: CommunityPerson;
  busy: boolean;
  /**
   * Takes the state that is wanted, not a request to toggle: a card that shows "Following" passes
   * false.
   */
  onFollow: (willFollow: boolean) => void;
  onOpen: () => void;
}

/**
 * The part that opens the person and the follow button are siblings, not nested, so a press on one
 * doesn't trigger the other. The follow button is disabled while busy, which prevents a second
 * change for the same person before the first is done.
 */
function Suggestion({ person, busy, onFollow, onOpen }: SuggestionProps) {
  const { name, photo, mutual, isFollowing } = person;
  return (
    <View style={styles.card}>
      <Pressable role="button" aria-label={name} onPress={onOpen} style={styles.person}>
        <PersonAvatar uri={mediaUrl(photo)} name={name} size={52} />
        <View style={styles.words}>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <Text numberOfLines={1} style={type.tiny}>
            {`${mutual} mutual ${mutual === 1 ? 'connection' : 'connections'}`}
          </Text>
        </View>
      </Pressable>
      <Touch
        role="button"
        aria-label={`${isFollowing ? 'Unfollow' : 'Follow'} ${name}`}
        {...pressedState(isFollowing)}
        disabled={busy}
        hitSlop={4}
        onPress={() => onFollow(!isFollowing)}
        style={[styles.follow, isFollowing && styles.on, busy && styles.busy]}
      >
        <Text style={[styles.label, isFollowing && styles.white]}>
          {isFollowing ? 'Following' : 'Follow'}
        </Text>
      </Touch>
    </View>
  );
}

const styles = StyleSheet.create({
  part: { gap: space.sm },
  card: {
    width: 242,
    gap: 10,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.card,
  },
  person: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  words: { flex: 1, gap: 2 },
  name: { fontSize: 15, fontWeight: '700', color: c.text },
  follow: {
    minHeight: 38,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: c.green,
    borderRadius: radius.pill,
  },
  on: { backgroundColor: c.green },
  busy: { opacity: 0.6 },
  label: { fontSize: 14, fontWeight: '700', color: c.green },
  white: { color: c.white },
});
