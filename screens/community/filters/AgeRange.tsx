/*
 * Draws a track with one stop for each age that can be chosen and turns taps into a new age range.
 * The range belongs to the caller: it comes in as `ages`, and a tap hands the pair computed by
 * `moveNearerEnd` to `onChange`. The only state kept here is the measured width of the track,
 * which converts the 0 to 1 positions of `positionOfAge` into points on the screen. A tap on a
 * stop's own button uses that stop directly, while a tap elsewhere on the track is first matched
 * to a stop by `stopAt`.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { c } from '@/theme/tokens';
import { type Ages, moveNearerEnd, positionOfAge, STOPS, stopAt } from './ages';

interface AgeRangeProps {
  ages: Ages;
  onChange: (ages: Ages) => void;
}

/** Lets the member choose an age range. A tap on the track moves the nearer end. */
export function AgeRange({ ages, onChange }: AgeRangeProps) {
  // Zero until the first layout. Until then both ends are drawn at the left edge, and `stopAt`
  // returns `undefined`, so a tap on the track changes nothing.
  const [width, setWidth] = useState(0);
  const [youngest, oldest] = ages;
  // For ages 25 to 40 on a track of 420 points, the ends are at 7 / 42 * 420 = 70 and 22 / 42 *
  // 420 = 220, so the green bar is 150 wide.
  const from = positionOfAge(youngest) * width;
  const to = positionOfAge(oldest) * width;
  return (
    <View>
      <View
        role="group"
        aria-label={`Age range ${youngest} to ${oldest}. Tap to change.`}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        onStartShouldSetResponder={() => true}
        onResponderRelease={({ nativeEvent }) => {
          // `locationX` counts from the left edge of the touched element. The grey track and the
          // green bar take no pointer events, so a touch on them lands on this view and the number
          // fits `width`.
          const stop = stopAt(nativeEvent.locationX, width);
          if (stop !== undefined) onChange(moveNearerEnd(ages, stop));
        }}
        style={styles.touch}
      >
        <View style={styles.track} />
        <View style={[styles.chosen, { left: from, width: to - from }]} />
        {STOPS.map((stop) => (
          <Pressable
            key={stop}
            role="button"
            aria-label={`Set age ${stop}`}
            onPress={() => onChange(moveNearerEnd(ages, stop))}
            style={[styles.stop, { left: positionOfAge(stop) * width - REACH }]}
          >
            <View style={ages.includes(stop) ? styles.thumb : styles.dot} />
          </Pressable>
        ))}
      </View>
      <View style={styles.scale}>
        <Text style={styles.end}>{youngest}</Text>
        <Text style={styles.end}>{oldest}</Text>
        <Text style={[styles.end, styles.last]}>60+</Text>
      </View>
    </View>
  );
}

/** The touch area on each side of a stop: half the distance to the next one on a small phone. */
const REACH = 15;

/**
 * A stop is 2 * REACH = 30 wide and is shifted left by REACH, so its center lies on the position
 * of its age.
 */
const styles = StyleSheet.create({
  touch: { height: 44, marginHorizontal: 12, justifyContent: 'center' },
  track: { height: 5, borderRadius: 3, backgroundColor: c.tintGrey, pointerEvents: 'none' },
  chosen: {
    position: 'absolute',
    height: 5,
    borderRadius: 3,
    backgroundColor: c.green,
    pointerEvents: 'none',
  },
  stop: {
    position: 'absolute',
    width: 2 * REACH,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { width: 7, height: 7, borderRadius: 4, backgroundColor: '#C9D1DC' },
  thumb: {
    width: 24,
    height: 24,
    borderWidth: 3,
    borderColor: c.green,
    borderRadius: 12,
    backgroundColor: c.white,
  },
  scale: { flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: 4 },
  end: { fontSize: 13, fontWeight: '700', color: c.text },
  last: { fontWeight: '400', color: c.muted },
});
