import { unfinishedWork } from '../../services/unfinishedWork';
import { space } from '../../theme/tokens';
import type { Navigate } from '../../utils/routes';
import { useStore } from '../../utils/store';
import type { OwnRound } from '../data/ownRound';
import { playedPartOf } from '../data/rounds';
import { Button } from '../kit';
import { Notice } from '../kit/Notice';
import { LeftRounds } from './LeftRounds';

interface PlayRoundProps {
  round: OwnRound;
  onNavigate: Navigate;
}

/** Opens the free quiz that counts for a battle or a cup, or continues it if the member left it. */
export function PlayRound({ round, onNavigate: go }: PlayRoundProps) {
  const { quizId, attemptId, isPlayed } = round;
  const isPlayedHere = useStore(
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
      {attemptId > 0 && !isPlayedHere && (
        <Notice
          tone="orange"
          text="You started your round on another phone. Finish it there. It will be submitted 15 minutes after your last answer."
        />
      )}
      {isPlayed && <Notice text="You have played. Waiting for the other player." />}
      <LeftRounds go={go} />
    </>
  );
}
