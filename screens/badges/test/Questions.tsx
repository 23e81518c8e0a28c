/*
 * Takes the member through the questions, with 8 seconds for each, and hands over all the answers
 * at the end. An answer and a time-out are stored in the same way, and the stored entry then locks
 * the options, stops the clock and starts a short pause before the next question. There is no way
 * back to an earlier question.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Id } from '@/api/methods/route';
import { Answers } from '@/member-frame/cards/Answers';
import type { AttemptAnswer, RoundQuestion } from '@/member-frame/data/rounds';
import { Heading, Progress } from '@/member-frame/kit';
import { InSight } from '@/member-frame/kit/InSight';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCountdown } from '@/member-frame/kit/useCountdown';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { LiveRegionText } from '@/platform/LiveRegion';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { serverNow } from '@/utils/time';

export type TestQuestion = Omit<RoundQuestion, 'picture'>;

const SECONDS = 8;
const AFTER_ANSWER_MS = 800;
const AFTER_TIME_MS = 1200;

interface QuestionsProps {
  questions: TestQuestion[];
  /** The `answer_id` is 0 if the time ran out. */
  onEnd: (answers: AttemptAnswer[]) => void;
}

/**
 * Shows the questions one by one, each with its own time. The last one stays until the answers are
 * submitted.
 */
export function Questions({ questions, onEnd }: QuestionsProps) {
  // Holds one entry for each question so far, in their order. Its length is `index` while the
  // current question is open and `index + 1` once it is answered.
  const [answers, setAnswers] = useState<AttemptAnswer[]>([]);
  const [index, setIndex] = useState(0);
  const question = questions[index];
  // Undefined means that the question is still open, whereas 0 means that its time ran out.
  // Compare with these values: a check for truth would confuse the two.
  const chosenId = answers[index]?.answer_id;

  // After the last question, `index` stays as it is, which keeps that question on the screen. With
  // 40 questions, index 39 leads to `onEnd`.
  const openNext = () => {
    if (index + 1 < questions.length) setIndex(index + 1);
    else onEnd(answers);
  };
  useEffectWhen(chosenId !== undefined, openNext, chosenId === 0 ? AFTER_TIME_MS : AFTER_ANSWER_MS);

  // This has to stay below the hooks, since React needs the same hooks in each render.
  if (!question) return null;
  // The first answer counts. If a tap and the end of the time come close together, the second call
  // finds an entry: at index 1 the length is already 2, so the array is returned unchanged.
  const giveAnswer = (answerId: Id) =>
    setAnswers((previous) =>
      previous.length > index
        ? previous
        : [...previous, { question_id: question.id, answer_id: answerId }],
    );
  const progressText = `${index + 1}/${questions.length}`;
  return (
    <MintPage
      top={<Clock key={index} isRunning={chosenId === undefined} onEnd={() => giveAnswer(0)} />}
    >
      <Text style={styles.banner}>Clean-room assessment — no power-ups</Text>
      <View style={styles.line}>
        <Text style={styles.place}>{`Q ${progressText}`}</Text>
        <View style={styles.progress}>
          <Progress
            pct={((index + 1) / questions.length) * 100}
            accessibilityLabel={`Question ${progressText}`}
          />
        </View>
        <Text aria-hidden style={styles.place}>
          {progressText}
        </Text>
      </View>
      <InSight key={index}>
        <Heading level={1} style={styles.question}>
          {question.text}
        </Heading>
        <Answers
          question={question}
          chosenId={chosenId}
          rightId={undefined}
          isLocked={chosenId !== undefined}
          isGreenUntilWrong
          onAnswer={giveAnswer}
        />
      </InSight>
      {chosenId === 0 && (
        <LiveRegionText role="status" style={styles.late}>
          Time's up — moving on
        </LiveRegionText>
      )}
    </MintPage>
  );
}

function Clock({ isRunning, onEnd }: { isRunning: boolean; onEnd: () => void }) {
  // The end is fixed once, when the clock is mounted, so later renders don't extend the time. The
  // next question gets a new end only because `key={index}` mounts a new clock.
  const [endsAt] = useState(() => serverNow() + SECONDS * 1000);
  const left = useCountdown(isRunning ? endsAt : undefined, onEnd);
  // Of the 8 seconds, the clock is green above 5, gold from 5 and red from 3.
  const color = left <= 3 ? colors.red : left <= 5 ? colors.goldVal : colors.greenVal;
  return (
    <View role="timer" style={styles.line}>
      <View style={styles.progress}>
        <Progress pct={(left / SECONDS) * 100} color={color} accessibilityLabel="Time left" />
      </View>
      <Text style={[styles.seconds, { color }]}>{`${left}s`}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    marginBottom: space.md,
    padding: 10,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '600',
    textAlign: 'center',
    color: colors.greenVal,
    backgroundColor: colors.greenBg,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: 10, marginBottom: space.sm },
  progress: { flex: 1 },
  place: { fontSize: 13, fontWeight: '700', color: colors.text2 },
  seconds: { minWidth: 24, fontSize: 16, fontWeight: '800', textAlign: 'right' },
  question: {
    marginVertical: space.md,
    fontSize: 19,
    fontWeight: '700',
    lineHeight: 27,
    color: colors.text1,
  },
  late: {
    marginTop: space.md,
    fontSize: 15,
    fontWeight: '600',
    textAlign: 'center',
    color: colors.red,
  },
});
