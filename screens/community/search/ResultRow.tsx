/*
 * Shows one person as a card: a press on the person opens the profile, and the button beside it
 * follows the person or, if that is already so, opens a chat. The row doesn't remember a follow
 * itself. It reports the success through `onFollowed`, and the button turns from "Follow" into
 * "Message" when the parent passes a new `isFollowing`. Both variants are a `RowButton`, which
 * runs its work through `useAction` and is disabled while that is busy.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import type { CommunityPerson } from '@/member-frame/data/people';
import { followOrUnfollow, nameAndAge, openChatWith } from '@/member-frame/data/people';
import { useGoIfOpen } from '@/member-frame/kit/historyStep';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { Pill } from '@/member-frame/kit/Pill';
import { useAction } from '@/member-frame/kit/useAction';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';

/**
 * `memo` compares these props one by one by identity. The parent has to pass the same `person`
 * object and the same `go` and `onFollowed` functions from render to render, or the rows render
 * again each time.
 */
interface ResultRowProps {
  person: CommunityPerson;
  isFollowing: boolean;
  go: Navigate;
  /**
   * Called with the person's id after a follow has succeeded, never before the reply.
   */
  onFollowed: (id: number) => void;
}

/** Shows one search result. Memoized, so that typing and sorting don't render it again. */
export const ResultRow = memo(function ResultRow(props: ResultRowProps) {
  const { person, isFollowing, go, onFollowed } = props;
  // Handed to `openChatWith`, which works asynchronously. The press on the person navigates at
  // once and uses `go` directly.
  const goIfOpen = useGoIfOpen(go);
  // A missing username or location leaves out its line. The checks below use `Boolean`, so that an
  // empty string is not itself rendered outside a `Text`, which React Native doesn't allow. Of the
  // interests, only the first three are shown.
  const { id, name, username, location, online, verified, photo, interests } = person;
  return (
    <View style={styles.card}>
      <Pressable
        role="button"
        aria-label={nameAndAge(person)}
        onPress={() => go('community-member', { id })}
        style={({ pressed }) => [styles.person, pressed && styles.pressed]}
      >
        <View>
          <Picture
            source={mediaSource(photo)}
            style={styles.photo}
            fallback={<Icon name="person" size={30} color={c.green} />}
          />
          <View style={[styles.dot, online && styles.online]} />
        </View>
        <View style={styles.words}>
          <View style={styles.line}>
            <Text numberOfLines={2} style={styles.name}>
              {nameAndAge(person)}
            </Text>
            {verified && <Icon name="checkmark-circle" size={15} color={c.green} />}
          </View>
          {Boolean(username) && (
            <Text numberOfLines={1} style={styles.small}>
              {username}
            </Text>
          )}
          {Boolean(location) && (
            <View style={styles.line}>
              <Icon name="location-outline" size={12} color={c.muted} />
              <Text numberOfLines={1} style={[styles.small, styles.place]}>
                {location}
              </Text>
            </View>
          )}
          <View style={styles.pills}>
            {interests.slice(0, 3).map((interest) => (
              <Pill key={interest} label={interest} tint="greenSoft" />
            ))}
          </View>
        </View>
      </Pressable>
      {isFollowing ? (
        <RowButton
          label="Message"
          name={name}
          isFilled
          work={() => openChatWith(person, goIfOpen)}
        />
      ) : (
        <RowButton
          label="Follow"
          name={name}
          work={async () => {
            // After a falsy result nothing is reported, so the row keeps its "Follow" button and
            // the member can try again.
            if (await followOrUnfollow(id, true, 'Could not follow')) onFollowed(id);
          }}
        />
      )}
    </View>
  );
});

interface RowButtonProps {
  label: 'Follow' | 'Message';
  name: string | undefined;
  /**
   * Marks the "Message" variant. It selects the icon as well as the colors, so a filled button for
   * another action would also get the chat bubble.
   */
  isFilled?: boolean;
  /**
   * Has to return a promise that lasts as long as the work, because the button's busy state
   * follows it.
   */
  work: () => Promise<void>;
}

function RowButton({ label, name, isFilled, work }: RowButtonProps) {
  // Only the visible text depends on this. The `aria-label` names the action and the person in
  // either case, so the button can still be announced when just its icon is left.
  const hasRoom = useHasRoom(350);
  // `busy` disables the button, so a second press can't start the same work while the first is
  // running. It also keeps the button faded for that time.
  const action = useAction(work);
  // Shared by the icon and the label, which need white on the green fill and green on the card.
  const color = isFilled ? c.white : c.green;
  return (
    <Pressable
      role="button"
      aria-label={`${label} ${name}`}
      aria-busy={action.busy}
      disabled={action.busy}
      onPress={action.run}
      style={({ pressed }) => [
        styles.button,
        isFilled && styles.filled,
        (pressed || action.busy) && styles.pressed,
      ]}
    >
      <Icon name={isFilled ? 'chatbubble-outline' : 'person-add-outline'} size={15} color={color} />
      {/* On very narrow phones, the name needs this space. */}
      {hasRoom && <Text style={[styles.label, { color }]}>{label}</Text>}
    </Pressable>
  );
}

/**
 * The grey `dot` is the look for a person who is offline; `online` comes later in the style array
 * and replaces only its background. The minimum size of `button` keeps it at least 44 by 44 when
 * `RowButton` leaves out the label.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    marginBottom: 10,
    padding: 10,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: 16,
    backgroundColor: c.card,
  },
  person: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 10 },
  pressed: { opacity: 0.7 },
  photo: { width: 78, height: 96, borderRadius: 12, backgroundColor: c.greenSoft },
  dot: {
    position: 'absolute',
    top: -3,
    left: -3,
    width: 14,
    height: 14,
    borderWidth: 2,
    borderColor: c.white,
    borderRadius: 7,
    backgroundColor: '#C9D1DC',
  },
  online: { backgroundColor: c.green },
  words: { flex: 1, gap: 3 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  name: { flexShrink: 1, fontSize: 15.5, fontWeight: '800', color: c.text },
  small: { fontSize: 12.5, color: c.muted },
  place: { flex: 1 },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 4, marginTop: 2 },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 5,
    minWidth: 44,
    minHeight: 44,
    paddingHorizontal: 11,
    borderWidth: 1,
    borderColor: c.green,
    borderRadius: radius.pill,
  },
  filled: { backgroundColor: c.green },
  label: { fontSize: 12.5, fontWeight: '700' },
});
