/*
 * Takes a player from a quiz link to a score. The screen loads the game and handles closed, failed
 * and empty quizzes; Game then moves from the name form through the questions to the score. Name,
 * progress and answers live in one draft, so a player who returns continues at the next open
 * question. Answers are only ever appended, which makes their count the measure of progress. After
 * the last one they are submitted together, and a game with a stake is confirmed before the first
 * question.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Answers } from '@/member-frame/cards/Answers';
import {
  type FriendQuizGame,
  type FriendQuizScore,
  readFriendQuizGame,
  readFriendQuizRounds,
  submitFriendQuiz,
} from '@/member-frame/data/friendQuizzes';
import { Async, Button, Card, Heading, LoadingState, Progress, Row } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { InSight } from '@/member-frame/kit/InSight';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Notice } from '@/member-frame/kit/Notice';
import { balanceBelow, offerTopUp, offerTopUpIfShort } from '@/member-frame/kit/payment/offerTopUp';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { bvAlert } from '@/services/alert';
import { useAuth } from '@/services/auth';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { nameProblem } from '@/utils/nameProblem';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { truncate } from '@/utils/typed';
import { QuizTitle } from './friendQuiz/QuizTitle';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'> & { token: string };

/** How long the chosen answer is shown before the next question. */
const SHOWN_MS = 800;

/**
 * Opened by the link of a friend's quiz. Asks for a name, then the questions, and shows the score.
 */
export default function FriendQuizPlayScreen({ token, onNavigate: go, onBack }: Props) {
  const load = useAsync(() => readFriendQuizGame(token), [token], { neverAgain: true });
  const openResults = () => go('friend-quiz-results', { token });
  // Is undefined without a loaded result, the string 'closed', or a game. The checks below remove
  // these cases in that order, and Game receives a real game.
  const { data } = load;
  // Has to come before the questions check: the string has no questions and would otherwise be
  // shown as a loading error.
  if (data === 'closed') {
    return (
      <MintPage centred onBack={onBack} backLabel="‹ Back">
        <Headline symbol="😔" title="Quiz Closed" text="This quiz is no longer accepting plays." />
        <Button title="View Results" onPress={openResults} />
      </MintPage>
    );
  }
  if (!data?.questions.length) {
    // Also show an error for a quiz without questions.
    const loadState = data ? { ...load, data: undefined, error: 'request_failed' } : load;
    // The state passed here never has data, so Async shows loading or failure and its child has
    // nothing to draw.
    return (
      <MintPage onBack={onBack} backLabel="‹ Back">
        <Async load={loadState} failure={{ title: 'Could not load this quiz' }}>
          {() => null}
        </Async>
      </MintPage>
    );
  }
  // Game is mounted only with at least one question, which Questions relies on for its index.
  return <Game token={token} game={data} onNavigate={go} onBack={onBack} onResults={openResults} />;
}

interface GameProps {
  token: string;
  game: FriendQuizGame;
  onNavigate: Navigate;
  onBack: () => void;
  onResults: () => void;
}

function Game({ token, game, onNavigate: go, onBack, onResults }: GameProps) {
  const { user } = useAuth();
  const { fmtWalletUSD } = useMoney();
  // Each answer is the index of the chosen option, stored at the position of its question: [2, 0]
  // means option 2 for the first question and option 0 for the second.
  const [{ name, isPlaying, answers }, change, forget] = useFormDraft('answers', () => ({
    // The server would refuse a longer name, but only after all questions are answered.
    name: truncate(user?.name ?? '', MAX_LENGTHS.nickname),
    isPlaying: false,
    answers: [] as readonly number[],
  }));
  // Stays undefined until the answers have been accepted. Once set, it decides what Game shows.
  const [score, setScore] = useState<FriendQuizScore>();
  // The answers are passed in as an argument, so the request sends exactly the list that Questions
  // finished with.
  const submitting = useAction(
    (player: string, newAnswers: readonly number[]) => submitFriendQuiz(token, player, newAnswers),
    {
      failure: 'Your answers could not be sent.',
      onFailure: (error) => offerTopUpIfShort(error, game.stake ?? 0, go),
      draft: { args: [name.trim(), answers], forget },
      once: {
        name: `friend quiz ${token}`,
        describe: () => [`the quiz “${game.title}”`, 'submitted'],
        list: () => readFriendQuizRounds(token),
        // Compares with the trimmed name, the same text that was submitted.
        match: (newEntries, player) => newEntries.find((round) => round.name === player),
        // The leaderboard doesn't contain every round.
        mayMiss: true,
        awayButton: { title: 'See the results', openPage: onResults },
      },
      onDone: setScore,
    },
  );
  const startGame = () => change({ isPlaying: true });
  // Zero means a free game, which starts at once. A missing stake is not treated as free: it goes
  // through the confirmation, with general words in place of an amount.
  const { stake } = game;
  // Looks up the balance before the first question, so that a player who is short learns it before
  // answering. Without a known stake there is nothing to compare, and the lookup is skipped.
  const confirmingStake = useAction(
    async () => ({ deposits: stake ? await balanceBelow(stake) : undefined }),
    {
      onDone({ deposits }) {
        // Is empty text or a falsy value when no amount is known, and the messages below then say
        // "the stake" or "money".
        const stakeText = stake && fmtWalletUSD(stake);
        const terms = `Each of you pays ${stakeText || 'the stake'} once, from My Deposits.`;
        // Compares with undefined because a balance of 0 is a real value and the clearest case for
        // a top-up.
        if (deposits !== undefined) {
          // The member may have paid already, and not every server says so. So let them play
          // anyway.
          return offerTopUp(go, deposits, terms, { text: 'Play anyway', onPress: startGame });
        }
        bvAlert(`Play for ${stakeText || 'money'}?`, terms, [
          { text: 'Cancel', style: 'cancel' },
          { text: 'Play', onPress: startGame },
        ]);
      },
    },
  );
  // Comes before the isPlaying check, as the finished game may still count as being played.
  if (score) {
    const openCreate = () => go('friend-quiz-create');
    return <Score score={score} onResults={onResults} onCreate={openCreate} />;
  }
  // The name is checked trimmed but kept as typed in the field. An empty name, a name problem or a
  // hindrance from the game disables the start button.
  if (!isPlaying) {
    const problem = nameProblem(name.trim());
    return (
      <MintPage onBack={onBack} backLabel="‹ Back">
        <QuizTitle title={game.title} creator={game.creator} />
        <Card>
          <Field
            label="What's your name?"
            placeholder="Your name"
            value={name}
            onChangeText={(newName) => change({ name: newName })}
            error={problem}
            maxLength={MAX_LENGTHS.nickname}
            autoFocus
            style={styles.name}
          />
        </Card>
        {game.hindrance !== '' && <Notice tone="red" text={game.hindrance} />}
        <Button
          title="Start Quiz"
          disabled={!name.trim() || problem !== undefined || game.hindrance !== ''}
          busy={confirmingStake.busy}
          onPress={game.stake === 0 ? startGame : () => confirmingStake.run()}
        />
      </MintPage>
    );
  }
  return (
    <Questions
      questions={game.questions}
      answers={answers}
      onAnswers={(newAnswers) => change({ answers: newAnswers })}
      busy={submitting.busy}
      problem={submitting.problem}
      onDone={(newAnswers) => void submitting.run(name.trim(), newAnswers)}
    />
  );
}

interface QuestionsProps {
  questions: FriendQuizGame['questions'];
  answers: readonly number[];
  onAnswers: (answers: readonly number[]) => void;
  busy: boolean;
  /**
   * The text of a failed submission. It turns the closing notice red and its button into "Try
   * again".
   */
  problem: string | undefined;
  onDone: (answers: readonly number[]) => void;
}

function Questions({ questions, answers, onAnswers, busy, problem, onDone }: QuestionsProps) {
  const lastIndex = questions.length - 1;
  // Resumes at the first question without an answer. With 5 questions and 2 answers the index is
  // 2, the third question. With all 5 answered it would be 5, so it is capped at 4, the last one.
  const [index, setIndex] = useState(Math.min(answers.length, lastIndex));
  // If the player left after the last answer, before it was sent, they have to send the answers
  // with the button.
  const [isFinished, setFinished] = useState(answers.length > lastIndex);
  // Also locks the options, so a question can't add a second answer while it is still shown.
  const isAnswered = answers.length > index;
  // Moves on by one question, or ends the quiz after the last. Finishing is recorded before the
  // answers are handed over, which keeps the timer below from sending them again.
  const showNext = () => {
    if (index < lastIndex) return setIndex(index + 1);
    setFinished(true);
    onDone(answers);
  };
  // Starts the pause once the current question has an answer. When everything is finished it stays
  // off, so after a failed submission the player sends again with the button.
  useEffectWhen(isAnswered && !isFinished, showNext, SHOWN_MS);

  // The index stays within the list; the defaults satisfy the type of an indexed read.
  const { question = '', options = [] } = questions[index] ?? {};
  // The bar counts the question being shown: the second of 5 gives 40 percent, even before it is
  // answered. No right answer is passed to the options, so the player learns the result from the
  // final score.
  return (
    <MintPage>
      <Row style={styles.head}>
        <Text style={styles.place}>{`${index + 1} / ${questions.length}`}</Text>
        <Text style={styles.count}>{`${answers.length} answered`}</Text>
      </Row>
      <Progress pct={((index + 1) / questions.length) * 100} accessibilityLabel="Questions" />
      <InSight key={index}>
        <Card style={styles.card}>
          <Heading level={1} style={styles.question}>
            {question}
          </Heading>
        </Card>
        <Answers
          question={{
            id: index,
            text: question,
            answers: options.map((text, id) => ({ id, text })),
          }}
          chosenId={answers[index]}
          rightId={undefined}
          isLocked={isAnswered}
          isGreenUntilWrong
          onAnswer={(option) => onAnswers([...answers, option])}
        />
      </InSight>
      {busy && <LoadingState height={80} />}
      {isFinished && !busy && (
        <Notice
          tone={problem ? 'red' : 'green'}
          text={problem ?? 'You have answered all the questions.'}
        >
          <Button title={problem ? 'Try again' : 'Send answers'} onPress={() => onDone(answers)} />
        </Notice>
      )}
    </MintPage>
  );
}

interface ScoreProps {
  score: FriendQuizScore;
  onResults: () => void;
  onCreate: () => void;
}

/**
 * Must stay sorted from high to low, because the first match wins. 4 of 5 is 80 percent and gets
 * the first entry, 3 of 5 is 60 and gets the second. The last entry accepts any number.
 */
const VERDICTS = [
  { minPercent: 80, symbol: '🎉', text: 'You know them well!' },
  { minPercent: 50, symbol: '😊', text: 'Not bad at all!' },
  { minPercent: -Infinity, symbol: '😢', text: 'Better luck next time!' },
];

function Score({ score: { score, total, isTrial }, onResults, onCreate }: ScoreProps) {
  // A total of 0 gives 0 percent instead of dividing by zero. 2 of 3 is rounded to 67, and that
  // rounded number also picks the verdict.
  const percent = total > 0 ? Math.round((score / total) * 100) : 0;
  const verdict = VERDICTS.find(({ minPercent }) => percent >= minPercent);
  return (
    <MintPage centred step="score">
      <Headline
        symbol={verdict?.symbol}
        title={`${score} / ${total} (${percent}%)`}
        text={verdict?.text}
      />
      {isTrial && <Notice tone="grey" text="This round isn’t on the leaderboard." />}
      <Button title="View Leaderboard" onPress={onResults} style={styles.button} />
      <Button title="Create Your Own Quiz" variant="secondary" onPress={onCreate} />
    </MintPage>
  );
}

const styles = StyleSheet.create({
  name: { marginTop: 0 },
  head: { justifyContent: 'space-between', marginBottom: space.sm },
  place: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  count: { fontSize: 14, color: colors.text2 },
  card: { marginTop: space.md, paddingVertical: space.lg },
  question: { fontSize: 19, fontWeight: '700', lineHeight: 26, color: colors.text1 },
  button: { marginBottom: space.sm },
});
