/*
 * Draws one person as a centred card that can be pressed: an avatar with a small badge, the name,
 * and up to two lines for city and role. It holds no state, and the caller decides what a press
 * does.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { mediaUrl } from '@/api/media';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import type { CommunityPerson } from '@/member-frame/data/people';
import { Icon } from '@/platform/Icon';
import { c, type } from '@/theme/tokens';

export function AttendeeCard({
  person,
  onPress,
}: {
  person: CommunityPerson;
  onPress: () => void;
}) {
  // An empty city or role is left out, so the card gets shorter. The role is also added to the
  // spoken label, as in "Sam, Host"; without one, only the name is read.
  const { name, photo, city, role, state } = person;
  // Sets the badge's colour and icon together: a grey heart for 'interested', a green tick for any
  // other state.
  const isInterested = state === 'interested';
  return (
    <Pressable
      role="button"
      aria-label={role ? `${name}, ${role}` : name}
      onPress={onPress}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <View>
        <PersonAvatar uri={mediaUrl(photo)} name={name} size={58} />
        <View style={[styles.badge, { backgroundColor: isInterested ? c.muted : c.green }]}>
          <Icon name={isInterested ? 'heart' : 'checkmark'} size={11} color={c.white} />
        </View>
      </View>
      <Text numberOfLines={2} style={styles.name}>
        {name}
      </Text>
      {[city, role].map((line, index) =>
        line ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: the two lines keep their places
          <Text key={index} numberOfLines={1} style={type.tiny}>
            {line}
          </Text>
        ) : null,
      )}
    </Pressable>
  );
}

/**
 * The badge is 20 wide with a radius of 10, which makes it a circle. It sticks out past the
 * avatar's corner by 2, and its white border sets it off from the photo.
 */
const styles = StyleSheet.create({
  card: { alignItems: 'center', gap: 2, marginBottom: 16 },
  pressed: { opacity: 0.7 },
  badge: {
    position: 'absolute',
    right: -2,
    bottom: -2,
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderColor: c.white,
    borderRadius: 10,
  },
  name: { marginTop: 4, fontSize: 13, fontWeight: '700', textAlign: 'center', color: c.text },
});
