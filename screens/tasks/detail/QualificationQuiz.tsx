/*
 * Runs a timed quiz one question at a time and passes the answers on through onEnd. useQuizRun
 * holds the run: which question is current, whether it is closed and which answer was chosen.
 * Question calls choose on a press, and Clock calls skip when the time is up. Both sit under a key
 * made from the index, so each new question starts them afresh.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { AnswerButton } from '@/member-frame/cards/task/AnswerButton';
import { useQuizRun } from '@/member-frame/cards/task/useQuizRun';
import type { TaskAnswer, TaskAttempt, TaskQuestion } from '@/member-frame/data/tasks/quiz';
import { Heading, LoadingState } from '@/member-frame/kit';
import { Progress } from '@/member-frame/kit/figures';
import { InSight } from '@/member-frame/kit/InSight';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCountdown } from '@/member-frame/kit/useCountdown';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { colors } from '@/theme/colors';
import { serverNow } from '@/utils/time';

/**
 * useApplying quotes this number in the dialog shown before the member pays, so the promise and
 * the timer share one value. The quiz row in Requirements has "8s each" as fixed text and must be
 * changed along with it.
 */
export const QUESTION_SECONDS = 8;
/** The timer is red from this many seconds. */
const RED_SECONDS = 3;

interface QualificationQuizProps {
  attempt: TaskAttempt;
  score: number;
  /**
   * Not read in this component: fee and onLeave travel together in the rest object, stake, to
   * useQuizRun.
   */
  fee: number;
  onLeave: () => void;
  onEnd: (answers: TaskAnswer[]) => void;
}

/** A quiz with a time limit for each question. The server marks the answers. */
export function QualificationQuiz({ attempt, score, onEnd, ...stake }: QualificationQuizProps) {
  const { questions } = attempt;
  const run = useQuizRun(questions, onEnd, stake);
  // With no questions there would be nothing to press and no time to run out, so an empty quiz is
  // ended with an empty list of answers.
  useEffectWhen(questions.length === 0, () => onEnd([]));

  // While there is no question, the page leaves out the clock and shows LoadingState.
  const { question, index } = run;
  return (
    <MintPage
      title="Qualification Quiz"
      top={
        question && (
          <Clock
            // Each question has a new timer.
            key={index}
            questionNumber={index + 1}
            total={questions.length}
            score={score}
            isStopped={run.isClosed}
            onEnd={run.skip}
          />
        )
      }
    >
      {question ? (
        <InSight key={index}>
          <Question question={question} run={run} />
        </InSight>
      ) : (
        <LoadingState />
      )}
    </MintPage>
  );
}

interface ClockProps {
  questionNumber: number;
  total: number;
  score: number;
  isStopped: boolean;
  onEnd: () => void;
}

/** A separate component, so that only the timer renders each second. */
function Clock({ questionNumber, total, score, isStopped, onEnd }: ClockProps) {
  // The end is fixed once, when the clock mounts, so that a render in the middle of a question
  // does not give more time. This relies on the key on Clock: without it, the second question
  // would inherit the end of the first.
  const [endsAt] = useState(() => serverNow() + QUESTION_SECONDS * 1000);
  // Passing undefined in place of the end stops the count, so that a question already closed is
  // not skipped as well.
  const left = useCountdown(isStopped ? undefined : endsAt, onEnd);
  // Colours the number, its border and the bar together. With 2 of 8 seconds left the ink is red
  // and the bar is 25% wide; with 4 left it is green and 50% wide.
  const ink = left <= RED_SECONDS ? colors.red : colors.greenVal;
  return (
    <View style={styles.clock}>
      <View style={styles.line}>
        <Text style={styles.where}>
          {`Q${questionNumber}/${total} · Score: ${score} · Need 60%`}
        </Text>
        <Text
          role="timer"
          aria-label={`${left} seconds left`}
          style={[styles.left, { color: ink, borderColor: ink }]}
        >
          {`${left}s`}
        </Text>
      </View>
      <Progress pct={(questionNumber / total) * 100} accessibilityLabel="Questions so far" />
      <View aria-hidden style={styles.track}>
        <View
          style={[
            styles.bar,
            { width: `${(left / QUESTION_SECONDS) * 100}%`, backgroundColor: ink },
          ]}
        />
      </View>
    </View>
  );
}

interface QuestionProps {
  question: TaskQuestion;
  run: ReturnType<typeof useQuizRun>;
}

/**
 * The letter comes from the answer's place: index 0 gives character code 65, "A", and index 2
 * gives "C". The key falls back to the index for an answer without an id. The choice is marked
 * only once the question is closed, and closing also disables every answer, so a second press
 * cannot change it.
 */
function Question({ question, run }: QuestionProps) {
  return (
    <View style={styles.question}>
      <View style={styles.card}>
        <Heading style={styles.text}>{question.text}</Heading>
      </View>
      {question.answers.map((answer, index) => (
        <AnswerButton
          key={String(answer.id ?? index)}
          label={`${String.fromCharCode(65 + index)}. ${answer.text}`}
          isChosen={run.isClosed && run.chosenId === answer.id}
          disabled={run.isClosed}
          onPress={() => run.choose(answer.id)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  clock: { gap: 6 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  where: { flex: 1, fontSize: 14, color: colors.text2 },
  left: {
    minWidth: 48,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderWidth: 1,
    borderRadius: 14,
    fontSize: 16,
    fontWeight: '800',
    textAlign: 'center',
  },
  track: { height: 4, borderRadius: 2, overflow: 'hidden', backgroundColor: colors.track },
  bar: { height: 4 },
  // Small gaps, so that a small phone shows all answers.
  question: { gap: 6 },
  card: {
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: 15,
    backgroundColor: colors.bg1,
  },
  text: { fontSize: 18, lineHeight: 25, fontWeight: '700', color: colors.text1 },
});
