/*
 * Draws the top of a task room: a line of labels, the task's name and a link to the employer.
 * Everything comes from `room`, and pressing the employer is left to the parent through
 * `onEmployer`.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { TaskRoom } from '@/member-frame/data/tasks/room';
import { Heading } from '@/member-frame/kit/Heading';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Icon } from '@/platform/Icon';
import { colors } from '@/theme/colors';

/** Shows the task's name and its employer. */
export function Head({ room, onEmployer }: { room: TaskRoom; onEmployer: () => void }) {
  // The due label needs both `takesWork` and a text, so a room that takes no work shows no
  // deadline even if one is set. Without an employer id the name stays visible, but the row is
  // disabled and loses its button role, so `onEmployer` is not called and screen readers do not
  // announce a button.
  return (
    <>
      <View style={styles.marks}>
        <StatusPill dot={false} tone="good" label={room.tierLabel.toUpperCase()} />
        <Text style={styles.category}>{room.category}</Text>
        {room.takesWork && room.dueText !== '' && (
          <StatusPill dot={false} tone="warn" label={room.dueText} />
        )}
      </View>
      <Heading style={styles.name}>{room.name}</Heading>
      <Pressable
        role={room.employerId ? 'button' : undefined}
        disabled={!room.employerId}
        onPress={onEmployer}
        style={styles.employer}
      >
        <Icon name="business-outline" size={16} color={colors.greenVal} />
        <Text style={styles.employerName}>{room.employerName}</Text>
      </Pressable>
    </>
  );
}

const styles = StyleSheet.create({
  marks: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  category: { flexGrow: 1, fontSize: 13, color: colors.text2 },
  name: {
    marginTop: 10,
    fontSize: 22,
    lineHeight: 28,
    fontWeight: '800',
    color: colors.text1,
  },
  employer: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 44 },
  employerName: { flexShrink: 1, fontSize: 14, fontWeight: '600', color: colors.greenVal },
});
