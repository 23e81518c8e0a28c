import { Notice } from '../../../member-frame/kit/Notice';
import type { Wire } from '../../../utils/json';
import type { Navigate } from '../../../utils/routes';

export const FIRST_PLAY = 'Play a paid quiz before your first withdrawal.';

/** Only once the server has said so. */
export const isBarred = (info: Wire | undefined): boolean => info?.can_withdraw === false;

/** Why nothing can be withdrawn yet, with the way to the quizzes. */
export const FirstPlay = ({ onNavigate: go }: { onNavigate: Navigate }) => (
  <Notice
    tone="orange"
    icon="lock-closed"
    title="You can’t withdraw yet"
    text={FIRST_PLAY}
    onPress={() => go('explore')}
  />
);
