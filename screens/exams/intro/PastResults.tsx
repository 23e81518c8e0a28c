/*
 * Renders up to two cards about an exam's history: the last attempt, and a pass already held. Both
 * read the same `ExamInfo`. A tap converts it into an `ExamOutcome`, through `lastOutcome` or
 * `passOutcome`, and hands that to `onOpen`. The two conditions are independent, so a member who
 * passed and then failed a resit can see both cards, and one with no history sees neither.
 */
import type { ExamInfo } from '@/member-frame/data/agents';
import { Card } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { lastOutcome, passOutcome } from '@/screens/exams/review/outcome';
import { TextCard } from '@/screens/exams/TextCard';
import { c } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { ExamOutcome } from '@/utils/routes/exams';

interface PastResultsProps {
  exam: ExamInfo;
  /**
   * Hides the last attempt's card while true; the card for a held pass stays.
   */
  canResume: boolean;
  onOpen: (outcome: ExamOutcome) => void;
}

/** Shows the last attempt and a pass that the member holds. A tap opens the result. */
export function PastResults({ exam, canResume, onOpen }: PastResultsProps) {
  const { lastScore, lastState, attemptCount, passedScore } = exam;
  // Concerns the last attempt only, unlike `exam.hasPassed` below, which decides whether the card
  // for a held pass appears.
  const hasPassed = lastState === 'passed';
  // Stays empty without a score, so that the sentence still reads well; 84.6 gives " with 85%".
  const scoreText = passedScore === undefined ? '' : ` with ${Math.round(passedScore)}%`;
  return (
    <>
      {!canResume && attemptCount > 0 && lastState && lastScore !== undefined && (
        <Card>
          <ListRow
            last
            icon={hasPassed ? 'checkmark-circle' : 'time-outline'}
            look={hasPassed ? undefined : { ink: c.orange, tile: c.orangeSoft }}
            title="Your last attempt"
            text={`${Math.round(lastScore)}% · ${hasPassed ? 'passed' : 'not passed'} · ${pluralize(attemptCount, 'sitting')} in total`}
            onPress={() => onOpen(lastOutcome(exam))}
          />
        </Card>
      )}
      {exam.hasPassed && (
        <TextCard
          tone="good"
          text={[
            `You have already passed this exam${scoreText}.`,
            'Sitting it again is allowed and costs the retake fee. It will not remove a pass you already hold.',
          ]}
          onPress={() => onOpen(passOutcome(exam))}
        />
      )}
    </>
  );
}
