/*
 * Plays one round question by question and reports its outcome to the parent. The outer screen
 * turns the raw questions into a checked list once and shows an empty state if none remain.
 * Otherwise the inner component takes over: useRound supplies the current question, the given
 * answer and the deadline, and receives the member's answers and timeouts. While an answer is
 * showing, both countdowns get no deadline and so stand still. When the round ends, the verdicts
 * are counted and handed on through onComplete.
 */
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Answers } from '@/member-frame/cards/Answers';
import {
  type AttemptAnswer,
  countUnjudged,
  type RoundQuestion,
  toQuestions,
} from '@/member-frame/data/rounds';
import { Button, EmptyState, Heading, Progress } from '@/member-frame/kit';
import { InSight } from '@/member-frame/kit/InSight';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCountdown } from '@/member-frame/kit/useCountdown';
import { LiveRegionText } from '@/platform/LiveRegion';
import { fetchScreens } from '@/services/screens';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { JACKPOT_LIMIT_SECONDS } from '@/utils/quizPay';
import { Clock } from './round/Clock';
import { Reward } from './round/Reward';
import { useRound } from './round/useRound';

/**
 * The cut is made before the round starts, so the progress, the score and the total all refer to
 * the shortened list.
 */
const MAX_QUESTIONS = 10;
/**
 * AllSeconds subtracts the same seconds from the deadline to find when a question was opened. It
 * therefore has to use this object, as useRound does, and not a number of its own.
 */
const RULES = { seconds: 60, afterAnswer: 1800, afterTimeout: 1500 };

interface QuizPlayProps {
  /**
   * 0 counts as missing here: a test is recognised by having neither this id, nor a configId, nor
   * questions.
   */
  attemptId: number;
  configId: number;
  categoryName: string;
  questions: unknown;
  /** In US dollars. */
  entryFee: number;
  onExit: () => void;
  onComplete: (
    score: number,
    total: number,
    answers: readonly AttemptAnswer[],
    seconds: number,
    /** The number of answers without a verdict. */
    openCount: number,
  ) => void;
}

export default function QuizPlayScreen({ questions, ...round }: QuizPlayProps) {
  // The initializer runs only on the first render. Later changes of the prop are ignored, so the
  // list can't change under a running round and the index stays valid.
  const [firstQuestions] = useState(() => toQuestions(questions).slice(0, MAX_QUESTIONS));
  if (firstQuestions.length > 0) return <Round {...round} questions={firstQuestions} />;
  // An employer's test is opened with only its id, and no request returns its questions.
  const isTest = !questions && !round.attemptId && !round.configId;
  // An empty list is truthy, so a round that came with zero questions gets the message about
  // questions that didn’t arrive, not the one for a test.
  return (
    <MintPage centred>
      <EmptyState
        emoji="🧩"
        title={isTest ? 'This test has no questions yet' : 'The questions didn’t arrive'}
        hint={isTest ? undefined : 'This quiz could not be loaded. Nothing was played.'}
        action={<Button title="Back" onPress={round.onExit} />}
      />
    </MintPage>
  );
}

/** Returns the diamonds for a right answer. Free rounds pay Silver instead. */
function getCoinReward(entryFee: number): number {
  const rewards: Record<number, number> = { 0: 0, 1: 2, 1.5: 3, 2: 4 };
  // The operator has to be ?? because a free round gives 0, which || would turn into 1. A fee that
  // isn't listed, such as 0.5, gives 1.
  return rewards[entryFee] ?? 1;
}

type RoundProps = Omit<QuizPlayProps, 'questions'> & { questions: RoundQuestion[] };

/**
 * Being a component of its own, it runs the round's hooks only once there is at least one
 * question.
 */
function Round({ onExit, onComplete, ...round }: RoundProps) {
  const { categoryName, questions, entryFee } = round;
  const [isDone, setDone] = useState(false);
  const reward = getCoinReward(entryFee);
  // Asks for the result screen once, when the round opens, so that this happens during play and
  // not after the last answer.
  useEffect(() => fetchScreens('quiz-result'), []);
  const { secondsBefore, index, question, givenAnswer, endsAt, giveAnswer, onTimeUp } = useRound({
    ...round,
    rules: RULES,
    onEnd: (answers, seconds, verdicts) => {
      setDone(true);
      // Only true verdicts count. With two right, one wrong and one still without a verdict, the
      // score is 2, and the open one is reported separately as the last argument of onComplete.
      const score = Object.values(verdicts).filter(Boolean).length;
      onComplete(score, questions.length, answers, seconds, countUnjudged(answers, verdicts));
    },
  });
  // This has to stay below the hooks, because React needs the same hooks in each render.
  if (!question) return null;
  const questionNumber = index + 1;
  // The key on InSight gives each question a fresh subtree, so nothing in it carries over from the
  // previous one. The reward is a sibling of the page, outside its content, and appears only for a
  // right answer in a round that pays diamonds.
  return (
    <View style={styles.page}>
      <MintPage
        top={
          <>
            <View style={styles.bar}>
              <Pressable role="button" aria-label="Exit" onPress={onExit} style={styles.exit}>
                <Text style={styles.exitText}>✕ Exit</Text>
              </Pressable>
              <Text style={styles.place}>{`Q${questionNumber}/${questions.length}`}</Text>
              <Text numberOfLines={1} style={styles.category}>
                {categoryName}
              </Text>
              <Clock endsAt={givenAnswer ? undefined : endsAt} onEnd={onTimeUp} />
            </View>
            <Progress
              pct={(questionNumber / questions.length) * 100}
              accessibilityLabel={`Question ${questionNumber} of ${questions.length}`}
            />
          </>
        }
      >
        <AllSeconds
          seconds={Math.max(0, JACKPOT_LIMIT_SECONDS - secondsBefore)}
          endsAt={givenAnswer ? undefined : endsAt}
        />
        <InSight key={index}>
          <Heading level={1} style={styles.question}>
            {question.text}
          </Heading>
          <Answers
            question={question}
            chosenId={givenAnswer?.answerId}
            rightId={givenAnswer?.rightId}
            isLocked={givenAnswer !== undefined}
            onAnswer={giveAnswer}
          />
        </InSight>
        {isDone && (
          <LiveRegionText role="status" style={styles.saving}>
            Saving your answers…
          </LiveRegionText>
        )}
      </MintPage>
      {givenAnswer?.isCorrect && reward > 0 && <Reward text={`+${reward} 💎`} />}
    </View>
  );
}

/** Counts down the time for all questions. Stops between them. Nothing happens at 0. */
function AllSeconds({ seconds, endsAt }: { seconds: number; endsAt: number | undefined }) {
  // The seconds left when the current question was opened.
  const [start, setStart] = useState({ endsAt, left: seconds });
  // The deadline is in milliseconds and belongs to one question, so the moment of opening lies
  // RULES.seconds before it.
  const openedAt = endsAt === undefined ? undefined : endsAt - RULES.seconds * 1000;
  // The total runs from that moment. With 150 seconds left at the opening, it ends 150 seconds
  // later, however long the question itself may take.
  const left = useCountdown(openedAt === undefined ? undefined : openedAt + start.left * 1000);
  // Setting state while rendering makes React render again at once, and the stored endsAt then
  // matches, so it doesn't loop. When an answer removes the deadline, the current figure is
  // stored: 150 becomes 138 after 12 seconds. The next deadline continues from 138. Each question
  // must therefore be followed by a phase without a deadline, or its time isn't taken off.
  if (endsAt !== start.endsAt) setStart({ endsAt, left: endsAt ? start.left : left });
  return (
    <View accessible aria-label={`${left} seconds left in total`} style={styles.all}>
      <Text style={styles.allFigure}>{left}</Text>
      <Text style={styles.allLabel}>SECONDS</Text>
    </View>
  );
}

/**
 * The category takes the free width of the bar, which keeps the clock at the end, and a long name
 * is cut to one line.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  bar: { flexDirection: 'row', alignItems: 'center', gap: 10, marginBottom: space.sm },
  exit: { minHeight: 44, justifyContent: 'center', paddingRight: 4 },
  exitText: { fontSize: 15, fontWeight: '700', color: colors.text2 },
  place: { fontSize: 15, fontWeight: '800', color: colors.text1 },
  category: { flex: 1, fontSize: 14, color: colors.text2 },
  all: { alignItems: 'center', marginBottom: space.sm },
  allFigure: { fontSize: 38, fontWeight: '800', color: colors.text1 },
  allLabel: { fontSize: 12, fontWeight: '700', letterSpacing: 1.5, color: colors.text3 },
  question: {
    marginBottom: space.md,
    fontSize: 20,
    fontWeight: '700',
    lineHeight: 28,
    color: colors.text1,
  },
  saving: { marginTop: space.md, fontSize: 14, textAlign: 'center', color: colors.text2 },
});
