import { useState } from 'react';
import { View } from 'react-native';
import {
  countUnjudged,
  type PlayedRound,
  playedPartOf,
  questionsLeft,
  type RoundResult,
  readUnfinishedRounds,
  readUnsavedRounds,
  submitRound,
  type UnfinishedRound,
} from '@/member-frame/data/rounds';
import { Notice } from '@/member-frame/kit/Notice';
import { useAction } from '@/member-frame/kit/useAction';
import { useCountdown } from '@/member-frame/kit/useCountdown';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { refreshBalance } from '@/services/balance';
import { inFlight } from '@/services/inFlight';
import { useMoney } from '@/utils/currency';
import { clockTime, isSameDay } from '@/utils/dates';
import { mayBeDone, messageOf } from '@/utils/failure';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { serverNow } from '@/utils/time';
import { PERHAPS_SAVED, UnsavedRound } from './UnsavedRound';

interface Submission {
  attemptId: number;
  /** Undefined if the round was refused or there was no reply. */
  result?: RoundResult;
  refusal?: string | undefined;
  /** The member never got to the last question. */
  isUnfinished?: boolean;
}

/** Returns the number of right answers, if the server has marked each answer during the round. */
function scoreOf(attemptId: number): number | undefined {
  const { answers, verdicts } = playedPartOf(attemptId);
  return countUnjudged(answers, verdicts)
    ? undefined
    : Object.values(verdicts).filter(Boolean).length;
}

/**
 * Lists the rounds that the member left or that ended with the app, and lets them continue. Submits
 * those whose time is over or whose result never came, and shows their results.
 */
export function UnfinishedRounds({ go }: { go: Navigate }) {
  const [unfinishedRounds, setUnfinishedRounds] = useState<readonly UnfinishedRound[]>([]);
  const [submissions, setSubmissions] = useState<readonly Submission[]>([]);
  const submitting = useAction(async (rounds: readonly PlayedRound[]) => {
    const newSubmissions = await Promise.all(
      rounds.map((round) =>
        submitRound(round).then(
          (result) => ({
            attemptId: round.attemptId,
            result: { ...result, score: result.score ?? scoreOf(round.attemptId) },
            isUnfinished: questionsLeft(round) > 0,
          }),
          (error: unknown) => ({
            attemptId: round.attemptId,
            refusal: mayBeDone(error) ? undefined : messageOf(error),
          }),
        ),
      ),
    );
    setSubmissions(newSubmissions);
    if (newSubmissions.some((one) => 'result' in one)) void refreshBalance();
  });
  const checkRounds = async () => {
    setUnfinishedRounds(await readUnfinishedRounds());
    const rounds = await readUnsavedRounds();
    // Only if needed, as the page loads all its data again after an action.
    if (rounds.length > 0) await submitting.run(rounds);
  };
  // Checks again when a result page that the member has left has submitted its round, or has failed
  // to.
  useEffectWhen(useStore(inFlight.names), checkRounds);

  return (
    <View>
      {unfinishedRounds.map((round) => (
        <UnfinishedRoundNotice key={round.attemptId} round={round} go={go} onEnd={checkRounds} />
      ))}
      {submissions.map((submission) =>
        submission.result ? (
          <SavedRound
            key={submission.attemptId}
            {...submission.result}
            isUnfinished={submission.isUnfinished}
          />
        ) : (
          <UnsavedRound
            key={submission.attemptId}
            refusal={submission.refusal}
            busy={submitting.busy}
            onRetry={checkRounds}
          />
        ),
      )}
    </View>
  );
}

interface UnfinishedRoundProps {
  round: UnfinishedRound;
  go: Navigate;
  onEnd: () => void;
}

function UnfinishedRoundNotice({ round, go, onEnd }: UnfinishedRoundProps) {
  const { playedTill } = round;
  useCountdown(playedTill, onEnd);
  const day = isSameDay(playedTill, serverNow()) ? '' : ' tomorrow';
  const timeLimitWarning =
    round.entryFee > 0 ? ' The time limit for the jackpot doesn’t stop while you are away.' : '';
  return (
    <Notice
      tone="orange"
      icon="play-circle"
      title={`Your round of ${round.categoryName} isn’t over`}
      text={`${pluralize(questionsLeft(round), 'question')} left. Continue by ${clockTime(playedTill)}${day}, or it will be submitted as it is.${timeLimitWarning}`}
      onPress={() => go('quiz-play', { ...round, quizData: { questions: round.questions } })}
    />
  );
}

function SavedRound(props: RoundResult & Pick<Submission, 'isUnfinished'>) {
  const { score, diamonds = 0, cash, mayBeSaved, isUnfinished } = props;
  const { fmtWalletUSD } = useMoney();
  const results = [
    score !== undefined && pluralize(score, 'right answer'),
    diamonds > 0 && pluralize(diamonds, 'diamond'),
    cash > 0 && fmtWalletUSD(cash),
  ];
  return (
    <Notice
      icon="checkmark-circle"
      title={mayBeSaved ? PERHAPS_SAVED : 'Your last round is saved'}
      text={`${isUnfinished ? 'You didn’t finish it in time. ' : ''}${results.filter(Boolean).join(' · ')}`}
    />
  );
}
