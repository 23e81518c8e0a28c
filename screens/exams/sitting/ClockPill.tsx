import { useState, useSyncExternalStore } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { agentRepository } from '../../../member-frame/data/agents';
import { useWhen } from '../../../member-frame/kit/useWhen';
import { Icon } from '../../../platform/Icon';
import { type ExamAttempt, examSecondsLeft } from '../../../services/examAttempt';
import { c, radius } from '../../../theme/tokens';
import { minutesAndSeconds } from '../../../utils/dates';

const HURRY = 300;
const LAST_MINUTE = 60;

interface ClockPillProps {
  attempt: ExamAttempt;
  /** Presses the member in the last minute. */
  pressing?: boolean;
}

/** The time left. It alone is drawn anew every second. */
export function ClockPill({ attempt, pressing }: ClockPillProps) {
  const left = useEverySecond(() => examSecondsLeft(attempt));
  const hurry = left <= HURRY;
  const color = hurry ? c.goldDark : c.muted;
  const last = pressing && left <= LAST_MINUTE ? ' — finish now' : '';
  return (
    <View role="timer" style={[styles.pill, hurry && styles.hurry]}>
      <Icon name="time-outline" size={16} color={color} />
      <Text style={[styles.time, { color }]}>
        {`${minutesAndSeconds(left)}${hurry ? ` left${last}` : ''}`}
      </Text>
    </View>
  );
}

/**
 * Whether the time is up. The phone's clock may have been put right meanwhile, which an answer of the
 * server tells: so the exam is read once before that is believed.
 */
export function useTimeUp(attempt: ExamAttempt | undefined): boolean {
  const [checked, setChecked] = useState<ExamAttempt['attemptId']>();
  const isUp = useEverySecond(() => attempt !== undefined && examSecondsLeft(attempt) === 0);
  useWhen(isUp && attempt, async () => {
    if (!attempt || checked === attempt.attemptId) return;
    await agentRepository.examInfo(attempt.certificationId).catch(() => undefined);
    setChecked(attempt.attemptId);
  });
  return isUp && checked === attempt?.attemptId;
}

/** Reads the clock each second, and draws only when what it read has changed. */
function useEverySecond<T extends number | boolean>(read: () => T): T {
  return useSyncExternalStore(everySecond, read, read);
}

function everySecond(look: () => void): () => void {
  const timer = setInterval(look, 1000);
  return () => clearInterval(timer);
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
