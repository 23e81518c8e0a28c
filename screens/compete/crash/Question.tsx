/*
 * Shows a question in play: a bar with the countdown on top, and below it the value, the question,
 * its answers and the progress. QuestionTop and QuestionView read the same run object and report
 * back through run.onTimeUp and run.answer, so neither decides the outcome. While the question is
 * missing, the heading shows a loading text, and neither the answers nor the countdown are
 * mounted.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Answers } from '@/member-frame/cards/Answers';
import { Card, Heading, Progress, Row } from '@/member-frame/kit';
import { InSight } from '@/member-frame/kit/InSight';
import { Notice } from '@/member-frame/kit/Notice';
import { useCountdown } from '@/member-frame/kit/useCountdown';
import { Eased } from '@/platform/Eased';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { CRASH_LADDER, rungFor } from '@/utils/crashLadder';
import { LossCurveChart } from './LossCurve';
import { formatMoney, getDifficulty, getTimerColor, worthAt, zoneAt } from './look';
import { Dots, ToneBadge } from './Pieces';
import type { Run } from './useRun';

const LAST_SECONDS = 3;
const BEAT_MS = 300;

/** The time left, and what the question is worth. */
export function QuestionTop({ run }: { run: Run }) {
  const { place: questionNumber, question, endsAt } = run;
  // The zone follows from the multiplier's place on the ladder, whereas the second badge shows the
  // difficulty, which is looked up separately by question number.
  const zone = zoneAt(questionNumber);
  const { multiplier, seconds } = rungFor(questionNumber);
  return (
    <>
      <Row style={styles.bar}>
        <Text style={styles.place}>{`Q${questionNumber} / ${CRASH_LADDER.length}`}</Text>
        <ToneBadge tone={zone} />
        <ToneBadge tone={getDifficulty(questionNumber)} />
        <Text style={[styles.multiplier, { color: zone.ink }]}>{`${multiplier}x`}</Text>
      </Row>
      {question && <Countdown endsAt={endsAt} seconds={seconds} onEnd={run.onTimeUp} />}
    </>
  );
}

export function QuestionView({ run }: { run: Run }) {
  // The presence of a chosen id is what locks the answers. When it is undefined again they open
  // up, which the notice about choosing again depends on.
  const { place: questionNumber, stake, question, chosen: chosenId } = run;
  const zone = zoneAt(questionNumber);
  // Shows at least ten dots and at least three beyond the current question, up to the length of
  // the ladder: Q1 gives 10 and Q9 gives 12, as long as the ladder is that long.
  const dotCount = Math.min(CRASH_LADDER.length, Math.max(questionNumber + 3, 10));
  return (
    <>
      <Text style={[styles.worth, { color: zone.ink }]}>
        {`Cashout: ${formatMoney(worthAt(questionNumber, stake))}`}
      </Text>
      <InSight>
        <Card>
          <Heading level={1} style={styles.question}>
            {question?.text || 'Loading question...'}
          </Heading>
        </Card>
        {run.refused.includes('bank') && (
          <Notice tone="orange" text="Your answer may not have arrived. Choose it again." />
        )}
        {question && (
          <Answers
            question={question}
            chosenId={chosenId}
            rightId={undefined}
            isLocked={chosenId !== undefined}
            isGreenUntilWrong
            onAnswer={run.answer}
          />
        )}
      </InSight>
      <LossCurveChart questionNumber={questionNumber} />
      <Dots count={dotCount} answeredCount={questionNumber - 1} isNextMarked />
    </>
  );
}

interface CountdownProps {
  /** Undefined while the countdown is stopped. */
  endsAt: number | undefined;
  /**
   * The full time for the question, against which the bar is measured: 5 left of 20 fills 25
   * percent.
   */
  seconds: number;
  onEnd: () => void;
}

/** A component of its own, so that the page isn't rendered every second. */
function Countdown({ endsAt, seconds, onEnd }: CountdownProps) {
  const left = useCountdown(endsAt, onEnd);
  // Remembers which half of the beat comes next. In the last seconds the row grows to 1.15, onRest
  // flips this, the row shrinks to 1, onRest flips it back, and so on. Once the beating stops, the
  // next rest sets it to false. Like the countdown hook, it has to come before the early return,
  // because hooks must run in the same order on every render.
  const [isLarge, setIsLarge] = useState(false);
  const { color, ink } = getTimerColor(left);
  // A stopped countdown doesn't beat, even with little time left. If it still has a remainder, the
  // bar and the number stay in view.
  const isBeating = endsAt !== undefined && left <= LAST_SECONDS;
  // A question that was opened again has no time to show.
  if (endsAt === undefined && left === 0) return null;
  return (
    <Eased
      to={{ scale: isBeating && !isLarge ? 1.15 : 1 }}
      ms={BEAT_MS}
      onRest={() => setIsLarge(isBeating && !isLarge)}
      style={styles.time}
    >
      <View style={styles.grow}>
        <Progress pct={(left / seconds) * 100} color={color} accessibilityLabel="Time left" />
      </View>
      <Text role="timer" style={[styles.seconds, { color: ink }]}>{`${left}s`}</Text>
    </Eased>
  );
}

const styles = StyleSheet.create({
  bar: { flexWrap: 'wrap', gap: space.sm, marginBottom: space.sm },
  place: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  multiplier: { marginLeft: 'auto', fontSize: 20, fontWeight: '800' },
  time: { flexDirection: 'row', alignItems: 'center', gap: space.md, marginHorizontal: space.lg },
  grow: { flex: 1 },
  seconds: { minWidth: 36, fontSize: 18, fontWeight: '800', textAlign: 'right' },
  worth: { marginBottom: space.sm, fontSize: 16, fontWeight: '700', textAlign: 'center' },
  question: { fontSize: 19, fontWeight: '700', lineHeight: 26, color: colors.text1 },
});
