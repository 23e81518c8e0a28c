import { space } from '../../theme/tokens';
import type { Navigate } from '../../utils/routes';
import { Button } from '../kit';

interface PlayRoundProps {
  /** None at 0: the member has played it, or isn't in it. */
  quizId: number;
  onNavigate: Navigate;
}

/** Leads from a battle or a cup to the free quiz that counts for it. */
export function PlayRound({ quizId, onNavigate: go }: PlayRoundProps) {
  if (!quizId) return null;
  return (
    <Button
      title="Play your round"
      onPress={() => go('quiz-detail', { config: { id: quizId } })}
      style={{ marginBottom: space.md }}
    />
  );
}
