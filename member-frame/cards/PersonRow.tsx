/*
 * Draws a person in two forms: a row with texts, interests and an optional button, and a small
 * picture with a name. Both use `Portrait`, which adds the online dot and, for the small form, a
 * ring. Nothing is stored here; taps go straight to the callbacks.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { CommunityPerson } from '@/member-frame/data/people';
import { nameAndAge } from '@/member-frame/data/people';
import { Pill } from '@/member-frame/kit/Pill';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, radius } from '@/theme/tokens';
import { PersonAvatar } from './PersonAvatar';
import { OnlineDot } from './PersonTile';

interface PersonRowProps {
  person: CommunityPerson;
  onPress: () => void;
  /** The text of the button on the right. */
  action?: string;
  /**
   * Runs only from the button, which is drawn only if `action` has text. Without `action` it has
   * no effect.
   */
  onAction?: () => void;
  /** Replaces the username and the city. */
  details?: string;
  /** An event that the person attends. */
  event?: string;
}

/** A person, as wide as the page, with a button. */
export function PersonRow({ person, onPress, action, onAction, details, event }: PersonRowProps) {
  // The button stands beside the `Pressable`, not in it, so tapping it doesn't also call
  // `onPress`. `details` replaces the line even if it is an empty string, as `??` skips only null
  // and undefined. Otherwise empty parts are dropped: a username without a city shows no “·”. At
  // most three interests are shown, and their texts serve as keys, so they must differ from each
  // other.
  return (
    <View style={styles.row}>
      <Pressable
        role="button"
        aria-label={nameAndAge(person)}
        onPress={onPress}
        style={styles.person}
      >
        <Portrait person={person} />
        <View style={styles.words}>
          <View style={styles.line}>
            <Text numberOfLines={2} style={styles.name}>
              {nameAndAge(person)}
            </Text>
            {person.verified && <Icon name="checkmark-circle" size={15} color={c.green} />}
          </View>
          <Text numberOfLines={1} style={styles.sub}>
            {details ?? [person.username, person.city].filter(Boolean).join(' · ')}
          </Text>
          {event && (
            <View style={styles.line}>
              <Icon name="calendar-outline" size={14} color={c.greenDark} />
              <Text style={styles.event}>{event}</Text>
            </View>
          )}
          <View style={styles.pills}>
            {person.interests.slice(0, 3).map((interest) => (
              <Pill key={interest} label={interest} />
            ))}
          </View>
        </View>
      </Pressable>
      {action && (
        <Touch
          role="button"
          aria-label={`${action} ${person.name}`}
          hitSlop={6}
          onPress={onAction}
          style={styles.action}
        >
          <Text style={styles.actionLabel}>{action}</Text>
        </Touch>
      )}
    </View>
  );
}

/** A person as a small round picture with the name below. */
export function SmallPerson({ person, onPress }: { person: CommunityPerson; onPress: () => void }) {
  // The name is cut to one line in a column of 66, which leaves 4 on each side of the picture of
  // 58. The label still carries the full name.
  return (
    <Pressable role="button" aria-label={person.name} onPress={onPress} style={styles.presence}>
      <Portrait person={person} hasRing />
      <Text numberOfLines={1} style={styles.short}>
        {person.name}
      </Text>
    </Pressable>
  );
}

/**
 * The dot is placed against this `View`, not the picture. Both callers centre their children, so
 * the `View` shrinks to the picture's 58 and the dot lands in its bottom right corner. In a parent
 * that stretches it, the dot would drift away. The ring's border lies within the 58, so it doesn't
 * move anything.
 */
function Portrait({ person, hasRing }: { person: CommunityPerson; hasRing?: boolean }) {
  return (
    <View>
      <PersonAvatar
        uri={person.photo}
        name={person.name}
        size={58}
        style={hasRing && styles.ring}
      />
      {person.online && <OnlineDot size={14} style={styles.dot} />}
    </View>
  );
}

/**
 * `flexShrink` on the name lets a long one wrap and keeps room for the tick. The button is at
 * least 36 high, and its `hitSlop` of 6 above and below makes that 48 to tap.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: 16,
    backgroundColor: c.card,
  },
  person: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, gap: 3 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  name: { flexShrink: 1, fontSize: 16.5, fontWeight: '800', color: c.text },
  sub: { fontSize: 12.5, color: c.muted },
  event: { flex: 1, fontSize: 12.5, color: c.greenDark },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 4 },
  action: {
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: radius.pill,
    backgroundColor: c.green,
  },
  actionLabel: { fontSize: 13, fontWeight: '800', color: c.white },
  presence: { width: 66, alignItems: 'center', gap: 5 },
  ring: { borderWidth: 2, borderColor: c.green },
  short: { fontSize: 12, fontWeight: '600', color: c.text },
  dot: { right: 0, bottom: 0 },
});
