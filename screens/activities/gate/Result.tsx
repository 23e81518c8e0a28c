/*
 * Shows whether the member passed the quiz, with the score if there is one, and offers to open the
 * task after a pass or to go back after a fail.
 */
import type { TaskVerdict } from '@/member-frame/data/tasks/quiz';
import { Button } from '@/member-frame/kit';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';

const PASS_MARK = 0.6;

interface ResultProps {
  verdict: TaskVerdict;
  onOpenTask: () => void;
  onBack: () => void;
}

export function Result({ verdict, onOpenTask, onBack }: ResultProps) {
  // If isJudged is set, passed decides. Otherwise the needed score is rounded up: 60% of 7
  // questions is 4.2, so it takes 5, and a missing score counts as 0.
  const { score, isJudged, passed, questions: questionCount } = verdict;
  // Older servers only send the score.
  const hasPassed = isJudged ? passed : (score ?? 0) >= Math.ceil(questionCount * PASS_MARK);
  const outcome = hasPassed ? 'You qualified for this task!' : 'You need 60% to qualify.';
  const summary = score === undefined ? outcome : `Score: ${score}/${questionCount} — ${outcome}`;
  return (
    <MintPage title="Quiz Result" onBack={onBack}>
      <Headline
        symbol={hasPassed ? '✅' : '❌'}
        title={hasPassed ? 'You passed!' : 'Not this time'}
        text={summary}
      />
      {hasPassed ? (
        <Button title="View task" onPress={onOpenTask} />
      ) : (
        <Button title="Go back" variant="secondary" onPress={onBack} />
      )}
    </MintPage>
  );
}
