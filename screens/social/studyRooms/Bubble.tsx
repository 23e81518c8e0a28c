/*
 * Draws one message of a study room. A system message is a centred line of text; others are
 * bubbles, on the right in the button colours if they are the member's own, or else on the left
 * under the sender's name.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { colors } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import { withoutGaps } from '@/utils/gaps';
import type { StudyMessage } from './records';

/**
 * `memo` skips rendering while `message` is the same object, so a changed message has to be a new
 * object to show.
 */
export const Bubble = memo(function Bubble({ message }: { message: StudyMessage }) {
  const { text, name, isOwn, type } = message;
  // Returns before the bubble, so a system message has no sender's name.
  if (type === 'system') return <Text style={styles.system}>{text}</Text>;
  return (
    <View style={[styles.bubble, isOwn && styles.own]}>
      {!isOwn && (
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
      )}
      <Text selectable style={[styles.text, isOwn && styles.ownText]}>
        {withoutGaps(text)}
      </Text>
    </View>
  );
});

/**
 * `own` and `ownText` follow the base styles in their arrays, so their side and colours win while
 * the spacing stays.
 */
const styles = StyleSheet.create({
  system: {
    alignSelf: 'center',
    marginTop: 10,
    fontSize: 13,
    fontStyle: 'italic',
    textAlign: 'center',
    color: colors.text3,
  },
  bubble: {
    alignSelf: 'flex-start',
    maxWidth: '84%',
    marginTop: 8,
    paddingHorizontal: 14,
    paddingVertical: 9,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  own: { alignSelf: 'flex-end', borderColor: colors.btnBg, backgroundColor: colors.btnBg },
  name: { marginBottom: 2, fontSize: 12, fontWeight: '700', color: colors.greenVal },
  text: { fontSize: 15, lineHeight: 21, color: colors.text1 },
  ownText: { color: colors.btnInk },
});
