/*
 * Shows a voice note as a row with a play button, bars for the progress, a time and a download
 * button. `useVoiceNote` owns the playback and reports the position, from which the bars and the
 * time are worked out anew on each render. The length comes from the attachment and not from the
 * player, so both need `durationMs` to be known.
 */
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c } from '@/theme/tokens';
import type { AttachmentProps } from './FileAttachment';
import { clockText } from './figures';
import { lookOf } from './looks';
import { saveAttachment } from './saveAttachment';
import { useVoiceNote } from './useVoiceNote';

/** The heights of the bars. They are the same for every voice note. */
const BARS = Array.from({ length: 26 }, (_, index) => 5 + ((7 * index) % 17));

export function AudioAttachment({ attachment, isMine }: AttachmentProps) {
  const { loading, isPlaying, positionMs, toggle } = useVoiceNote(attachment.id);
  const look = lookOf(isMine);
  // A missing length becomes 0. The progress then stays 0, which avoids a division by zero, and
  // the time stays at 0.
  const durationMs = attachment.durationMs || 0;
  // At 5,000 of 20,000 ms this is 0.25, which colours the bars 0 to 6, as 6 / 26 is below it and 7
  // / 26 above. The limit of 1 covers a position beyond the stated length.
  const progress = durationMs ? Math.min(1, positionMs / durationMs) : 0;
  // Shows the whole length at rest, and what is left once playback has begun, also during a pause:
  // 15,000 ms at 5,000 of 20,000.
  const left = isPlaying || positionMs > 0 ? Math.max(0, durationMs - positionMs) : durationMs;
  return (
    <View style={[styles.row, { backgroundColor: look.fill }]}>
      <Pressable
        role="button"
        aria-label={isPlaying ? 'Pause voice note' : 'Play voice note'}
        aria-busy={loading}
        onPress={toggle}
        style={[styles.play, { backgroundColor: isMine ? c.white : c.green }]}
      >
        {loading ? (
          <ActivityIndicator size="small" color={isMine ? c.greenDark : c.white} />
        ) : (
          <Icon
            name={isPlaying ? 'pause' : 'play'}
            size={18}
            color={isMine ? c.greenDark : c.white}
          />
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
      <Text style={[styles.time, { color: look.text }]}>{clockText(left)}</Text>
      <Touch
        role="button"
        aria-label="Download voice note"
        hitSlop={10}
        onPress={() => void saveAttachment(attachment)}
      >
        <Icon name="download-outline" size={18} color={look.soft} />
      </Touch>
    </View>
  );
}

/**
 * The 26 bars take 65 of the 127.5 wide wave, which leaves 25 gaps of 2.5, as wide as a bar. In a
 * narrow bubble the wave shrinks and the gaps with it. Digits of equal width keep the time from
 * jittering as it counts down.
 */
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
