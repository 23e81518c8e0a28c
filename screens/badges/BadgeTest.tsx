/*
 * Runs a badge's assessment from its rules to its verdict, showing one of four screens at a time.
 * The rules appear first; starting an attempt replaces them with the questions, whose answers go
 * to the server together with the attempt's id. Answers that are still unsent have a screen of
 * their own, and a result takes precedence over everything else. If the server refuses the
 * answers, the badge's state is read again, because it may already hold the outcome.
 */
import { useState } from 'react';
import { api } from '@/api/backend';
import type { Id } from '@/api/methods/route';
import { UnsentAnswers } from '@/member-frame/cards/UnsentAnswers';
import { usePaidAnswers } from '@/member-frame/cards/usePaidAnswers';
import type { AttemptAnswer } from '@/member-frame/data/rounds';
import { Async, Button } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { bvAlert } from '@/services/alert';
import { messageOf, Unconfirmed } from '@/utils/failure';
import { number, records, text, toSentId } from '@/utils/json';
import { Refused, refusalOf, requireReply, requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { badgeFrom, readBadgeDetail, toBadgeDetail } from './badge';
import { Questions, type TestQuestion } from './test/Questions';
import { Rules } from './test/Rules';
import { type Result, Verdict } from './test/Verdict';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

const MAX_QUESTIONS = 40;
const PASS_MARK = 70;

interface Attempt {
  id: Id;
  questions: TestQuestion[];
}

interface Submission {
  /** The attempt's id. */
  id: Id;
  all: AttemptAnswer[];
}

/** The assessment for a badge: the rules, the questions and the server's result. */
export default function BadgeTestScreen({ params, onNavigate: go, onBack }: Props) {
  const { badgeId, badgeName } = badgeFrom(params);
  // A reply without a badge becomes an error here, so that the page below offers "Try Again"
  // instead of rules without data.
  const load = useAsync(async () => {
    const reply = await api.getBadgeDetail(badgeId);
    const { badge } = toBadgeDetail(reply);
    if (!badge) throw new Error(toMemberText(refusalOf(reply), 'Could not load badge'));
    return badge;
  }, [badgeId]);
  const [attempt, setAttempt] = useState<Attempt>();
  const [result, setResult] = useState<Result>();

  const starting = useAction(() => startAttempt(badgeId), { alert: 'Error', onDone: setAttempt });
  // The name contains the badge's id, so it differs from badge to badge. What `judge` returns or
  // throws decides between the callbacks: a `Result` ends in `setResult`, a refusal in the alert.
  const paidAnswers = usePaidAnswers({
    judge: (submission: Submission) => submitAnswers(badgeId, submission),
    once: {
      name: `answers for badge ${badgeId}`,
      describe: () => [`your ${badgeName} assessment`, 'submitted'],
      isHarmless: true,
      awayButton: { title: 'See the badge', openPage: () => go('badge-detail', { badgeId }) },
    },
    onDone: setResult,
    closeQuestions: () => setAttempt(undefined),
    onRefused: (reason) => bvAlert('Not counted', reason),
  });

  // The order of these checks matters. A result has to come before the unsent answers and the
  // attempt, since either may still be set when it arrives. The unsent answers come before the
  // attempt, so that a member can't begin again while they wait.
  if (result) {
    return (
      <Verdict
        result={result}
        badgeName={badgeName}
        passMark={load.data?.passMark || PASS_MARK}
        onBadges={() => go('badges')}
        onRetake={() => go('badge-purchase', { badgeId, badgeName })}
        onBack={onBack}
      />
    );
  }
  if (paidAnswers.unsent) return <UnsentAnswers unsent={paidAnswers.unsent} onBack={onBack} />;
  if (attempt) {
    const { id, questions } = attempt;
    return <Questions questions={questions} onEnd={(all) => paidAnswers.submit({ id, all })} />;
  }
  return (
    <MintPage backLabel="‹ Back" onBack={onBack}>
      <Async load={load} failure={{ title: load.error, text: ' ', retryTitle: 'Try Again' }}>
        {(badge) => (
          <Rules badge={badge} badgeName={badgeName} passMark={badge.passMark || PASS_MARK}>
            <Button
              title="Begin Assessment"
              busy={starting.busy}
              onPress={() => void starting.run()}
            />
          </Rules>
        )}
      </Async>
    </MintPage>
  );
}

async function startAttempt(badgeId: number): Promise<Attempt> {
  const reply = requireReply(await api.startAssessment(badgeId));
  // Takes at most 40 questions. A question without text shows its title, or else the word
  // "Question".
  const questions = records(reply.questions)
    .slice(0, MAX_QUESTIONS)
    .map(
      (question): TestQuestion => ({
        id: toSentId(question.id),
        text: text(question.text) || text(question.title) || 'Question',
        answers: records(question.answers).map((option) => ({
          id: toSentId(option.id),
          text: text(option.text) || text(option.value),
        })),
      }),
    );
  // An empty list has to stop here: `Questions` renders nothing without a question, so the attempt
  // could never end.
  if (questions.length === 0) {
    throw new Error('No assessment questions available for this badge yet.');
  }
  const id = toSentId(reply.attempt_id);
  // Without an attempt, the answers could never be submitted.
  if (!id) throw new Error('Could not start assessment');
  return { id, questions };
}

async function submitAnswers(badgeId: number, { id, all: answers }: Submission): Promise<Result> {
  try {
    const reply = requireSuccess(await api.submitAssessment(id, answers));
    // A total that reads as 0 is replaced by the number of answers sent. With 2 answers and no
    // usable total, 1 correct answer counts as 1 of 2.
    return {
      passed: Boolean(reply.passed),
      correct: number(reply.correct),
      total: number(reply.total) || answers.length,
    };
  } catch (error) {
    // Only a refusal leads to a look at the badge's state. Any other error, such as `Unconfirmed`,
    // goes on to the caller, which keeps the answers for another try.
    if (!(error instanceof Refused)) throw error;
    return findResult(badgeId, messageOf(error));
  }
}

/**
 * Returns the result after a refusal, in case an earlier request without a reply has submitted the
 * answers.
 */
async function findResult(badgeId: number, refusal: string): Promise<Result> {
  // If the state can't be read either, the outcome is open. The refusal must not be reported as
  // final then, so `Unconfirmed` takes its place.
  const { standing } = await readBadgeDetail(badgeId).catch(() => {
    throw new Unconfirmed();
  });
  // The state tells only whether the member passed. `correct` and `total` stay undefined, and
  // `Verdict` leaves the figures out.
  if (standing === 'earned' || standing === 'failed') return { passed: standing === 'earned' };
  // "ready" stands for the server's states "paid", "testing" and "retake_paid", so the alert can
  // add that the fee isn't lost.
  const isPaid = standing === 'ready';
  throw new Refused('', isPaid ? `${refusal}\n\nYour assessment is still paid for.` : refusal);
}
