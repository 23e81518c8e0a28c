import { useState } from 'react';
import { api } from '../../api/backend';
import { Async, Button } from '../../member-frame/kit';
import { inWords } from '../../member-frame/kit/errorText';
import { Page } from '../../member-frame/kit/older/Page';
import { useAction } from '../../member-frame/kit/useAction';
import { useAsync } from '../../member-frame/kit/useAsync';
import { number, records, text } from '../../utils/json';
import { answered, refusalOf, succeeded } from '../../utils/reply';
import type { ScreenProps } from '../../utils/routes';
import { badgeIn, detailIn } from './badge';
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
  const [answers, setAnswers] = useState<Answer[]>([]);
  const [result, setResult] = useState<Result>();
  const [again, setAgain] = useState(false);

  const starting = useAction(() => start(badgeId), { alert: 'Error', done: setAttempt });
  const sending = useAction(submit, {
    done: setResult,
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
  if (attempt && (again || sending.problem)) {
    return (
      <NotSent
        problem={sending.problem}
        onAgain={() => {
          setAgain(true);
          void sending.run(attempt.id, answers);
        }}
        onBack={onBack}
      />
    );
  }
  if (attempt) {
    return (
      <Questions
        questions={attempt.questions}
        onEnd={(given) => {
          setAnswers(given);
          void sending.run(attempt.id, given);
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

async function submit(id: number, answers: Answer[]): Promise<Result> {
  const reply = succeeded(await api.submitAssessment(id, answers));
  return {
    passed: Boolean(reply.passed),
    correct: number(reply.correct),
    total: number(reply.total) || answers.length,
  };
}
