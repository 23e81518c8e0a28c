import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import type { ChatAttachment } from '../../../api/chat';
import { Icon } from '../../../platform/Icon';
import { Touch } from '../../../platform/Touch';
import { c } from '../../../theme/tokens';
import { clock } from './figures';
import { lookOf } from './looks';
import { saveAttachment } from './saveAttachment';
import { useVoiceNote } from './useVoiceNote';

/** The heights of the bars. They are the same for every voice note. */
const BARS = Array.from({ length: 26 }, (_, index) => 5 + ((7 * index) % 17));

export function AudioAttachment({ att, mine }: { att: ChatAttachment; mine: boolean }) {
  const { loading, playing, at, toggle } = useVoiceNote(att.id);
  const look = lookOf(mine);
  const whole = att.durationMs || 0;
  const progress = whole ? Math.min(1, at / whole) : 0;
  const left = playing || at > 0 ? Math.max(0, whole - at) : whole;
  return (
    <View style={[styles.row, { backgroundColor: look.fill }]}>
      <Pressable
        role="button"
        aria-label={playing ? 'Pause voice note' : 'Play voice note'}
        aria-busy={loading}
        onPress={toggle}
        style={[styles.play, { backgroundColor: mine ? c.white : c.green }]}
      >
        {loading ? (
          <ActivityIndicator size="small" color={mine ? c.greenDark : c.white} />
        ) : (
          <Icon name={playing ? 'pause' : 'play'} size={18} color={mine ? c.greenDark : c.white} />
        )}
      </Pressable>
      <View style={styles.wave}>
        {BARS.map((height, index) => (
          <View
            // biome-ignore lint/suspicious/noArrayIndexKey: the bars never move
            key={index}
            style={[
              styles.bar,
              {
                height,
                backgroundColor: index / BARS.length <= progress ? look.text : look.faint,
              },
            ]}
          />
        ))}
      </View>
      <Text style={[styles.time, { color: look.text }]}>{clock(left)}</Text>
      <Touch
        role="button"
        aria-label="Download voice note"
        hitSlop={10}
        onPress={() => void saveAttachment(att)}
      >
        <Icon name="download-outline" size={18} color={look.soft} />
      </Touch>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 9,
    minWidth: 216,
    maxWidth: '100%',
    padding: 10,
    borderRadius: 18,
  },
  play: {
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 18,
  },
  wave: {
    flexDirection: 'row',
    flexShrink: 1,
    alignItems: 'center',
    justifyContent: 'space-between',
    width: 127.5,
  },
  bar: { width: 2.5, borderRadius: 1.25 },
  time: { minWidth: 30, fontSize: 12.5, fontVariant: ['tabular-nums'] },
});
