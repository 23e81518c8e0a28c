import { StyleSheet, Text, View } from 'react-native';
import { useKeepScreenOn } from '@/member-frame/kit/useKeepScreenOn';
import { Icon } from '@/platform/Icon';
import { type ExamAttempt, examSecondsLeft, hasTimeLimit } from '@/services/examAttempt';
import { c, radius } from '@/theme/tokens';
import { minutesAndSeconds } from '@/utils/dates';
import { isTimeKnown } from '@/utils/time';
import { useEverySecond } from './useEverySecond';

const HURRY_SECONDS = 300;
const LAST_MINUTE = 60;

interface ClockPillProps {
  attempt: ExamAttempt;
  /** Adds "finish now" in the last minute. */
  hasFinishNow?: boolean;
}

/**
 * The time left, if there is a limit. Renders every second, so that the page doesn't have to. Keeps
 * the screen on.
 */
export function ClockPill({ attempt, hasFinishNow }: ClockPillProps) {
  const left = useEverySecond(() => examSecondsLeft(attempt));
  const isTimeSure = useEverySecond(isTimeKnown);
  // If Android ends the app while the screen is off, the answers are lost.
  useKeepScreenOn(hasTimeLimit(attempt) && left > 0);
  if (!hasTimeLimit(attempt)) return null;
  const isUrgent = left <= HURRY_SECONDS;
  const color = isUrgent ? c.goldDark : c.muted;
  const finishNow = hasFinishNow && left > 0 && left <= LAST_MINUTE ? ' — finish now' : '';
  const timeText = `${minutesAndSeconds(left)}${isUrgent ? ` left${finishNow}` : ''}`;
  return (
    <View role="timer" style={[styles.pill, isUrgent && styles.hurry]}>
      <Icon name="time-outline" size={16} color={color} />
      <Text style={[styles.time, { color }]}>
        {/* A phone whose clock was set forward must not rush a member into submitting. */}
        {left > 0 || isTimeSure ? timeText : 'Checking the time…'}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    minHeight: 32,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.pill,
  },
  hurry: { borderColor: c.orange, backgroundColor: c.orangeSoft },
  time: { fontSize: 14, fontWeight: '700', fontVariant: ['tabular-nums'] },
});
