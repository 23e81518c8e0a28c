/*
 * Shows a one-line preview of the message being answered, with a cross to cancel. It keeps no
 * state: the composer mounts it while the conversation has a `replyTo`, and `onCancel` clears
 * that.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import { c } from '@/theme/tokens';

/** Shows the message to which the member is replying. */
export function ReplyBar({ preview, onCancel }: { preview: string; onCancel: () => void }) {
  // An empty preview falls back to "a message", so that the line is never blank.
  return (
    <View style={styles.bar}>
      <View style={styles.words}>
        <Text style={styles.title}>Replying to</Text>
        <Text numberOfLines={1} style={styles.preview}>
          {preview || 'a message'}
        </Text>
      </View>
      <Pressable role="button" aria-label="Cancel reply" onPress={onCancel} style={styles.cross}>
        <Icon name="close" size={20} color={c.muted} />
      </Pressable>
    </View>
  );
}

/**
 * `words` takes the width that the cross leaves, so a long preview is cut off and the cross keeps
 * its full 44 by 44.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    marginTop: 8,
    marginHorizontal: 10,
    paddingLeft: 10,
    borderLeftWidth: 3,
    borderLeftColor: c.green,
    borderRadius: 6,
    backgroundColor: c.surface2,
  },
  words: { flex: 1, paddingVertical: 5 },
  title: { fontSize: 12.5, fontWeight: '700', color: c.green },
  preview: { fontSize: 13, color: c.muted },
  cross: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
