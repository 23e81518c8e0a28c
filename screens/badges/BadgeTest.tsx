import { useState } from 'react';
import { api } from '../../api/backend';
import { Async, Button } from '../../member-frame/kit';
import { inWords } from '../../member-frame/kit/errorText';
import { useTyped } from '../../member-frame/kit/forms/useTyped';
import { Page } from '../../member-frame/kit/older/Page';
import { useAction } from '../../member-frame/kit/useAction';
import { useAsync } from '../../member-frame/kit/useAsync';
import { bvAlert } from '../../services/alert';
import { messageOf, Unanswered } from '../../utils/failure';
import { number, records, text } from '../../utils/json';
import { answered, Refused, refusalOf, succeeded } from '../../utils/reply';
import type { ScreenProps } from '../../utils/routes';
import { badgeIn, detailIn, readDetail } from './badge';
import { NotSent, type Result, Verdict } from './test/Endings';
import { type Answer, Questions, type TestQuestion } from './test/Questions';
import { Rules } from './test/Rules';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

const MOST = 40;
const PASS_MARK = 70;

interface Attempt {
  id: number;
  questions: TestQuestion[];
}

/** All answers of an attempt, which is paid for: they are kept until the server has judged them. */
interface Given {
  attemptId: number;
  answers: Answer[];
}

const NONE: { given?: Given } = {};

/** The assessment of a badge: the rules, the questions, and the verdict, which is the server's. */
export default function BadgeTestScreen({ params, onNavigate: go, onBack }: Props) {
  const { badgeId, badgeName } = badgeIn(params);
  const page = useAsync(async () => {
    const reply = await api.getBadgeDetail(badgeId);
    const { badge } = detailIn(reply);
    if (!badge) throw new Error(inWords(refusalOf(reply), 'Could not load badge'));
    return badge;
  }, [badgeId]);
  const [attempt, setAttempt] = useState<Attempt>();
  const [{ given }, hold, , drop] = useTyped(() => NONE, {
    until: 'sent',
    as: `answers for badge ${badgeId}`,
  });
  const [result, setResult] = useState<Result>();

  const starting = useAction(() => start(badgeId), { alert: 'Error', done: setAttempt });
  const sending = useAction((sent: Given) => submit(badgeId, sent), {
    forget: drop,
    done: setResult,
    refused(error) {
      if (!(error instanceof Refused)) return false;
      drop();
      setAttempt(undefined);
      bvAlert('Not counted', error.message);
      return true;
    },
    once: {
      name: `answers for badge ${badgeId}`,
      told: () => [`your ${badgeName} assessment`, 'handed in'],
      isHarmless: true,
      open: { title: 'See the badge', lead: () => go('badge-detail', { badgeId }) },
    },
  });

  if (result) {
    return (
      <Verdict
        result={result}
        badgeName={badgeName}
        mark={page.data?.passMark || PASS_MARK}
        onBadges={() => go('badges')}
        onRetake={() => go('badge-purchase', { badgeId, badgeName })}
        onBack={onBack}
      />
    );
  }
  if (given && (!attempt || sending.problem)) {
    return (
      <NotSent
        problem={sending.problem}
        busy={sending.busy}
        onAgain={() => {
          setAttempt(undefined);
          void sending.run(given);
        }}
        onBack={onBack}
      />
    );
  }
  if (attempt) {
    return (
      <Questions
        questions={attempt.questions}
        onEnd={(answers) => {
          const all = { attemptId: attempt.id, answers };
          hold({ given: all });
          void sending.run(all);
        }}
      />
    );
  }
  return (
    <Page backLabel="‹ Back" onBack={onBack}>
      <Async state={page} failed={{ title: page.error, text: ' ', retry: 'Try Again' }}>
        {(badge) => (
          <>
            <Rules badge={badge} badgeName={badgeName} mark={badge.passMark || PASS_MARK} />
            <Button
              title="Begin Assessment"
              busy={starting.busy}
              onPress={() => void starting.run()}
            />
          </>
        )}
      </Async>
    </Page>
  );
}

async function start(badgeId: number): Promise<Attempt> {
  const reply = answered(await api.startAssessment(badgeId));
  const questions = records(reply.questions)
    .slice(0, MOST)
    .map(
      (sent): TestQuestion => ({
        id: number(sent.id),
        text: text(sent.text) || text(sent.title) || 'Question',
        answers: records(sent.answers).map((option) => ({
          id: number(option.id),
          text: text(option.text) || text(option.value),
        })),
      }),
    );
  if (questions.length === 0) {
    throw new Error('No assessment questions available for this badge yet.');
  }
  const id = number(reply.attempt_id);
  // Answers without an attempt could never be handed in.
  if (!id) throw new Error('Could not start assessment');
  return { id, questions };
}

async function submit(badgeId: number, { attemptId, answers }: Given): Promise<Result> {
  try {
    const reply = succeeded(await api.submitAssessment(attemptId, answers));
    return {
      passed: Boolean(reply.passed),
      correct: number(reply.correct),
      total: number(reply.total) || answers.length,
    };
  } catch (error) {
    if (!(error instanceof Refused)) throw error;
    return judgedBefore(badgeId, messageOf(error));
  }
}

/** Refused answers may have arrived by a call whose answer was lost: then the badge tells. */
async function judgedBefore(badgeId: number, refusal: string): Promise<Result> {
  const { standing } = await readDetail(badgeId).catch(() => {
    throw new Unanswered();
  });
  if (standing === 'earned' || standing === 'failed') return { passed: standing === 'earned' };
  const isPaid = standing === 'ready';
  throw new Refused('', isPaid ? `${refusal}\n\nYour assessment is still paid for.` : refusal);
}
