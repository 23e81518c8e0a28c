/*
 * Shows one member of a group with a photo, a name, an optional username and a badge for admins.
 * The button at the end means "leave" on the member's own row and "remove" on others, and both
 * call the same `onRemove`. Nothing is confirmed or sent from here.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { GroupMember } from '@/api/chat';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import { Pill } from '@/member-frame/kit/Pill';
import { Icon } from '@/platform/Icon';
import { c } from '@/theme/tokens';

interface MemberRowProps {
  member: GroupMember;
  /**
   * Wins over `mayRemove`: an admin's own row offers to leave, not to remove.
   */
  isMe: boolean;
  /** Whether the signed-in member may remove others. Every member can leave. */
  mayRemove: boolean;
  /**
   * Called for leaving as well as for removing, so the caller has to tell the two apart itself.
   */
  onRemove: () => void;
}

export function MemberRow({ member, isMe, mayRemove, onRemove }: MemberRowProps) {
  // The default replaces only an undefined name. It also feeds the photo and the button's label,
  // which then reads "Remove Member".
  const { name = 'Member', username, avatarUrl, role } = member;
  return (
    <View style={styles.row}>
      <PersonAvatar uri={avatarUrl} name={name} size={46} />
      <View style={styles.words}>
        <View style={styles.line}>
          <Text numberOfLines={2} style={styles.name}>
            {isMe ? `${name} (you)` : name}
          </Text>
          {role === 'admin' && <Pill label="Admin" tint="greenSoft" />}
        </View>
        {username && (
          <Text numberOfLines={1} style={styles.username}>
            @{username}
          </Text>
        )}
      </View>
      {(isMe || mayRemove) && (
        <Pressable
          role="button"
          aria-label={isMe ? 'Leave group' : `Remove ${name}`}
          onPress={onRemove}
          style={({ pressed }) => [styles.remove, pressed && styles.pressed]}
        >
          <Icon
            name={isMe ? 'exit-outline' : 'remove-circle-outline'}
            size={22}
            color={isMe ? c.red : c.muted}
          />
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 64 },
  words: { flex: 1, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flexShrink: 1, fontSize: 15.5, fontWeight: '600', color: c.text },
  username: { fontSize: 13, color: c.muted },
  remove: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.5 },
});
