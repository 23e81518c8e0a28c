/*
 * Shows the position in a lesson as a bar with a knob between two times, and seeks to the place
 * that is tapped. A released touch goes to `player.seek`, which changes the player's status, and
 * that moves the knob. The only state kept here is the width of the touch area, which turns a
 * touch's x into seconds.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { c, radius, space } from '@/theme/tokens';
import { clock, type Player, playedPct } from './usePlayer';

interface SeekTrackProps {
  player: Player;
  disabled: boolean;
}

export function SeekTrack({ player, disabled }: SeekTrackProps) {
  const { seconds, duration, seek } = player;
  // Stays 0 until the first layout. Touches do nothing until then, as the handler would divide by
  // 0.
  const [width, setWidth] = useState(0);
  const pct = playedPct(player);
  return (
    <View style={styles.row}>
      <Text style={styles.time}>{clock(seconds)}</Text>
      <View
        accessible
        accessibilityRole="adjustable"
        aria-label={`Position ${clock(seconds)} of ${clock(duration)}. Tap to seek.`}
        aria-disabled={disabled}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        // In a browser, `onPress` doesn't tell where the press was.
        onStartShouldSetResponder={() => !disabled}
        onResponderRelease={({ nativeEvent }) => {
          // A finger can leave the track before it is lifted, so x is limited to the track. With a
          // width of 300 and a duration of 600, x = 75 seeks to 150 seconds, and x = -20 to 0.
          const x = Math.min(Math.max(nativeEvent.locationX, 0), width);
          if (width > 0 && duration > 0) seek((x / width) * duration);
        }}
        style={styles.touch}
      >
        <View style={styles.track}>
          <View style={[styles.played, { width: `${pct}%` }]} />
        </View>
        <View style={[styles.knob, { left: `${pct}%` }]} />
      </View>
      <Text style={[styles.time, styles.end]}>{clock(duration)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm, marginVertical: space.sm },
  time: { minWidth: 38, fontSize: 13, fontVariant: ['tabular-nums'], color: c.muted },
  end: { textAlign: 'right' },
  touch: { flex: 1, height: 44, justifyContent: 'center' },
  // The children ignore touches, so that `locationX` starts at the left end of the whole track.
  track: {
    height: 5,
    borderRadius: radius.pill,
    overflow: 'hidden',
    backgroundColor: c.chip,
    pointerEvents: 'none',
  },
  played: { height: 5, backgroundColor: c.green },
  knob: {
    position: 'absolute',
    width: 16,
    height: 16,
    marginLeft: -8,
    borderRadius: 8,
    backgroundColor: c.green,
    pointerEvents: 'none',
  },
});
