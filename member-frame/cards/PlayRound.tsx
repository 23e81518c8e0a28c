/*
 * Decides how a member enters or resumes a round. A `quizId` means there is a quiz to open, so
 * only the button appears; otherwise the notices and the unfinished rounds do.
 */
import type { OwnRound } from '@/member-frame/data/ownRound';
import { playedPartOf } from '@/member-frame/data/rounds';
import { Button } from '@/member-frame/kit';
import { Notice } from '@/member-frame/kit/Notice';
import { unfinishedWork } from '@/services/unfinishedWork';
import { space } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { UnfinishedRounds } from './UnfinishedRounds';

interface PlayRoundProps {
  round: OwnRound;
  onNavigate: Navigate;
}

/** Opens the free quiz that counts for a battle or a cup, or continues it if the member left it. */
export function PlayRound({ round, onNavigate: go }: PlayRoundProps) {
  const { quizId, attemptId, isPlayed } = round;
  // Must stay above the early return, as it is a hook. The selector ignores the store's value and
  // asks `playedPartOf` instead; the store serves to run it again after a change. With attempt 12
  // and no answers kept here, the notice about another phone appears; one kept answer hides it.
  const isStartedHere = useStore(
    unfinishedWork.store,
    () => playedPartOf(attemptId).answers.length > 0,
  );
  if (quizId) {
    return (
      <Button
        title="Play your round"
        onPress={() => go('quiz-detail', { config: { id: quizId }, isRound: true })}
        style={{ marginBottom: space.md }}
      />
    );
  }
  return (
    <>
      {attemptId > 0 && !isStartedHere && (
        <Notice tone="orange" text="You started your round on another phone. Finish it there." />
      )}
      {isPlayed && <Notice text="You have played. Waiting for the other player." />}
      <UnfinishedRounds go={go} />
    </>
  );
}
