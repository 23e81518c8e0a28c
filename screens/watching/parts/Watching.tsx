import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Progress } from '@/member-frame/kit';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { useKeepScreenOn } from '@/member-frame/kit/useKeepScreenOn';
import { colors } from '@/theme/colors';
import { minutesAndSeconds } from '@/utils/dates';

const MIN_PERCENT = 90;

interface WatchingProps {
  /** How long the video is. */
  seconds: number;
  /** Called with the seconds watched, once they are enough. */
  onEnough: (watchedSeconds: number) => void;
}

/** Counts the seconds for which the page is open. */
export function Watching({ seconds, onEnough }: WatchingProps) {
  useKeepScreenOn();
  const [watchedSeconds, setWatchedSeconds] = useState(0);
  // For a video without a length, one second is enough.
  const rawPercent =
    seconds > 0 ? Math.round((100 * watchedSeconds) / seconds) : 100 * watchedSeconds;
  const percent = Math.min(100, rawPercent);
  const isEnough = percent >= MIN_PERCENT;
  const next = !isEnough && watchedSeconds + 1;
  useEffectWhen(next, () => next && setWatchedSeconds(next), 1000);
  useEffectWhen(isEnough, () => onEnough(watchedSeconds));
  return (
    <View style={styles.panel}>
      <Text style={styles.percent}>{percent}%</Text>
      <Text style={styles.text}>
        {`Watching... ${minutesAndSeconds(watchedSeconds)} / ${minutesAndSeconds(seconds)}`}
      </Text>
      <View style={styles.bar}>
        <Progress pct={percent} accessibilityLabel="Watched" />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { alignSelf: 'stretch', alignItems: 'center', gap: 8 },
  percent: { fontSize: 44, fontWeight: '800', color: colors.greenVal },
  text: { fontSize: 15, color: colors.text2 },
  bar: { alignSelf: 'stretch' },
});
