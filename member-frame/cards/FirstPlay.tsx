import { availableFromInfo } from '@/member-frame/data/cash';
import { Notice } from '@/member-frame/kit/Notice';
import type { Wire } from '@/utils/json';
import type { Navigate } from '@/utils/routes';

export const FIRST_PLAY = 'Play a paid quiz before your first withdrawal.';

/** Returns whether the server has said that the member can't withdraw. */
export const hasToPlayFirst = (info: Wire | undefined): boolean => info?.can_withdraw === false;

const NOTHING_UNLOCKED =
  'You have no unlocked money yet. Before your first withdrawal, you also need to play a paid quiz.';

interface FirstPlayProps {
  info: Wire | undefined;
  onNavigate: Navigate;
}

/**
 * Explains why the member can't withdraw yet. Links to the quizzes only if a paid quiz would unlock
 * money.
 */
export function FirstPlay({ info = {}, onNavigate: go }: FirstPlayProps) {
  const canUnlockMoney = availableFromInfo({ ...info, paid_plays: 1 }) > 0;
  return (
    <Notice
      tone="orange"
      icon="lock-closed"
      title="You can’t withdraw yet"
      text={canUnlockMoney ? FIRST_PLAY : NOTHING_UNLOCKED}
      onPress={canUnlockMoney ? () => go('explore') : undefined}
    />
  );
}
