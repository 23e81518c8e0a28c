/*
 * Draws the "Active now" section: a heading, a "See all" button and a rail of faces that open a
 * chat. It holds no state. The parent passes in the people, the loading flags and the id of the
 * chat being opened, and gets presses back through `onOpen` and `onMore`.
 */
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import type { ChatPerson } from '@/api/chat';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import { OnlineDot } from '@/member-frame/cards/PersonTile';
import { Heading } from '@/member-frame/kit/Heading';
import { Rail } from '@/member-frame/kit/Rail';
import { Touch } from '@/platform/Touch';
import { textStyles } from '@/screens/chat/look';
import { c, space } from '@/theme/tokens';

interface ActiveNowProps {
  people: ChatPerson[];
  loading: boolean;
  /** The list was loaded, so an empty one means that nobody is there. */
  isLoaded: boolean;
  /** The `userId` of the person whose chat is being opened. */
  openingId: number | undefined;
  /**
   * Gets the whole person, not just the id, so the parent needn't look them up again.
   */
  onOpen: (person: ChatPerson) => void;
  onMore: () => void;
}

/** Shows people to chat with, in a row of photos. */
export function ActiveNow({
  people,
  loading,
  isLoaded,
  openingId,
  onOpen,
  onMore,
}: ActiveNowProps) {
  // The heading and "See all" stay in every state. "No one yet" needs both `isLoaded` and an empty
  // list, so an empty list that hasn't been loaded doesn't claim that nobody is there.
  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <Heading style={[textStyles.sectionTitle, styles.title]}>Active now</Heading>
        <Touch role="button" aria-label="See all people" hitSlop={12} onPress={onMore}>
          <Text style={[textStyles.filterLabel, styles.more]}>See all</Text>
        </Touch>
      </View>
      {isLoaded && people.length === 0 && <Text style={styles.none}>No one yet</Text>}
      <Rail load={{ loading }} list={people} height={HEIGHT} spaces={SPACES}>
        {(person) => (
          <Face
            key={person.userId}
            person={person}
            isOpening={person.userId === openingId}
            onPress={() => onOpen(person)}
          />
        )}
      </Rail>
    </View>
  );
}

/**
 * Declared below the component that uses it, which works because it is read only when the
 * component renders, after the whole module has run.
 */
const HEIGHT = { fixed: 66, text: 16 };
const SPACES = { gutter: space.lg, gap: 10 };

interface FaceProps {
  person: ChatPerson;
  /**
   * Shows a spinner over the photo and blocks a second press on this face. The other faces can
   * still be pressed, because each one compares only its own id with `openingId`.
   */
  isOpening: boolean;
  onPress: () => void;
}

/**
 * The green dot is only visual, so the label also says "online": "Anne, online" for someone who is
 * there, and just "Anne" otherwise.
 */
function Face({ person, isOpening, onPress }: FaceProps) {
  const { name = 'Member', avatarUrl, online } = person;
  return (
    <Pressable
      role="button"
      aria-label={online ? `${name}, online` : name}
      aria-busy={isOpening}
      disabled={isOpening}
      onPress={onPress}
      style={({ pressed }) => [styles.face, pressed && styles.pressed]}
    >
      <View>
        <PersonAvatar uri={avatarUrl} name={name} size={62} style={styles.ring} />
        {online && <OnlineDot size={15} style={styles.dot} />}
        {isOpening && (
          <View style={styles.opening}>
            <ActivityIndicator color={c.white} />
          </View>
        )}
      </View>
      <Text numberOfLines={1} style={[textStyles.profileLabel, styles.name]}>
        {name}
      </Text>
    </Pressable>
  );
}

/**
 * The `opening` cover has a radius of 31, half of the photo's 62, which makes it a circle. Change
 * both sizes together, or its edge no longer follows the photo.
 */
const styles = StyleSheet.create({
  section: { gap: space.xs, marginTop: 6 },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { color: c.text },
  more: { color: c.greenDark },
  none: { fontSize: 14, color: c.muted },
  face: { width: 70, alignItems: 'center', gap: 2 },
  pressed: { opacity: 0.7 },
  ring: { borderWidth: 2, borderColor: c.green },
  dot: { right: 1, bottom: 1 },
  opening: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 31,
    backgroundColor: 'rgba(0,0,0,0.45)',
  },
  name: { maxWidth: '100%', color: c.text },
});
