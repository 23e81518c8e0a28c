/*
 * Draws one tappable pill per emoji and reports taps to its parent, keeping no state. A pill shows
 * its number from 2 upwards, but its spoken label always includes the number and says whether the
 * member is among those who reacted.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Reaction } from '@/api/chat';
import { Touch } from '@/platform/Touch';
import { c } from '@/theme/tokens';

interface ReactionRowProps {
  reactions: readonly Reaction[];
  /** The signed-in member sent the message above. */
  isMine: boolean;
  /**
   * Called in the same way whether or not the member has already used this emoji, so the caller
   * has to tell the two apart.
   */
  onPress: (emoji: string) => void;
}

/** Shows the reactions to a message, with the number of members for each emoji. */
export function ReactionRow({ reactions, isMine, onPress }: ReactionRowProps) {
  // Drawing an empty row would still leave its top margin under the message.
  if (reactions.length === 0) return null;
  return (
    <View style={[styles.row, isMine && styles.atEnd]}>
      {reactions.map(({ emoji, count, mine: isOwn }) => (
        <Touch
          key={emoji}
          role="button"
          aria-label={`${emoji} ${count}${isOwn ? ', including you' : ''}`}
          hitSlop={{ top: 4, bottom: 8 }}
          onPress={() => onPress(emoji)}
          style={[styles.pill, isOwn && styles.ours]}
        >
          <Text style={styles.emoji}>{emoji}</Text>
          {count > 1 && <Text style={styles.count}>{count}</Text>}
        </Touch>
      ))}
    </View>
  );
}

/**
 * A pill is at least 28 high, and the `hitSlop` of 4 above and 8 below makes the touch area at
 * least 40. `ours` follows `pill` in the style list, so its colours win.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 5, marginTop: 4 },
  atEnd: { justifyContent: 'flex-end' },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    minHeight: 28,
    paddingHorizontal: 8,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: 14,
    backgroundColor: c.white,
  },
  ours: { borderColor: c.green, backgroundColor: c.greenSoft },
  emoji: { fontSize: 14 },
  count: { fontSize: 12.5, fontWeight: '600', color: c.textSoft },
});
