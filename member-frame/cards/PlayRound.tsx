import { space } from '../../theme/tokens';
import type { Navigate } from '../../utils/routes';
import { Button } from '../kit';
import { LeftRounds } from './LeftRounds';

interface PlayRoundProps {
  /** None at 0: the member has begun it, or isn't in it. */
  quizId: number;
  onNavigate: Navigate;
}

/** Leads from a battle or a cup to the free quiz that counts for it, also once it was cut short. */
export function PlayRound({ quizId, onNavigate: go }: PlayRoundProps) {
  if (!quizId) return <LeftRounds go={go} />;
  return (
    <Button
      title="Play your round"
      onPress={() => go('quiz-detail', { config: { id: quizId } })}
      style={{ marginBottom: space.md }}
    />
  );
}
