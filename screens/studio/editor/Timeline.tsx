/*
 * Turns touches on a strip into whole seconds of the video. The playhead follows each move, while
 * the player gets only some of the jumps. The release always sends one more, so the player ends
 * where the finger left the strip.
 */
import { useRef, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import { colors } from '@/theme/colors';
import { clock, type Edit, FRAMES, frameTime } from './edit';

/** The shortest time between two jumps. With more jumps, the player only stutters. */
const SEEK_MS = 100;

interface TimelineProps {
  length: number;
  edit: Edit;
  playhead: number;
  onMove: (seconds: number) => void;
  onSeek: (seconds: number) => void;
}

/** Eight frames of the video, the part that is kept, and a playhead that the member can drag. */
export function Timeline({ length, edit, playhead, onMove, onSeek }: TimelineProps) {
  const { start, end } = edit;
  // Starts at 1, and a measured 0 also becomes 1, because `secondsAt` divides by it.
  const [width, setWidth] = useState(1);
  // A ref, since a new time mustn't cause a render.
  const lastSeekAt = useRef(0);
  // With a width of 300 and a length of 21, a touch at 100 gives 7. A finger beyond the edges
  // gives 0 or 21.
  const secondsAt = ({ nativeEvent }: GestureResponderEvent) =>
    Math.round(Math.min(1, Math.max(0, nativeEvent.locationX / width)) * length);

  function movePlayhead(event: GestureResponderEvent): void {
    const seconds = secondsAt(event);
    onMove(seconds);
    // The playhead has already moved by now, so only the jump is skipped.
    if (Date.now() - lastSeekAt.current < SEEK_MS) return;
    lastSeekAt.current = Date.now();
    onSeek(seconds);
  }
  // `Math.max` avoids a division by zero. `as const` keeps the type a percentage, which a plain
  // string would lose.
  const toPct = (seconds: number) => `${(100 * seconds) / Math.max(1, length)}%` as const;

  return (
    <View
      role="slider"
      aria-label="Playhead"
      aria-valuemin={0}
      aria-valuemax={length}
      aria-valuenow={playhead}
      aria-valuetext={clock(playhead)}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width || 1)}
      onStartShouldSetResponder={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={(event) => {
        // `lastSeekAt` starts at 0, so the first touch always makes the player jump.
        movePlayhead(event);
        // Otherwise, Android scrolls the page as soon as the finger moves up or down.
        return true;
      }}
      onResponderMove={movePlayhead}
      onResponderRelease={(event) => onSeek(secondsAt(event))}
      style={styles.strip}
    >
      {FRAMES.map((frame) => {
        // Rounded as in the cover panel. Frames exactly at `start` or `end` count as kept.
        const frameSeconds = Math.round(frameTime(frame, length));
        return (
          <View
            key={frame}
            style={[styles.cell, frameSeconds >= start && frameSeconds <= end && styles.kept]}
          />
        );
      })}
      <View style={[styles.marker, { left: toPct(start), backgroundColor: colors.gold }]} />
      <View style={[styles.marker, { left: toPct(end), backgroundColor: colors.red }]} />
      <View style={[styles.marker, { left: toPct(playhead), backgroundColor: colors.greenVal }]} />
    </View>
  );
}

/**
 * `locationX` is measured from the touched element, so the cells and markers must let touches
 * through to the strip. The negative margin is half a marker's width and centres it on its second.
 */
const styles = StyleSheet.create({
  strip: { flexDirection: 'row', gap: 2, height: 44 },
  cell: { flex: 1, borderRadius: 4, backgroundColor: colors.track, pointerEvents: 'none' },
  kept: { backgroundColor: 'rgba(34,197,94,0.35)' },
  marker: {
    position: 'absolute',
    top: -3,
    bottom: -3,
    width: 3,
    marginLeft: -1.5,
    borderRadius: 2,
    pointerEvents: 'none',
  },
});
