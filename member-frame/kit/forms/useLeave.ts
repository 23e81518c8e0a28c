import { useEffect, useEffectEvent } from 'react';
import { useBackButton } from '../../../platform/backButton';
import { bvAlert } from '../../../services/alert';

/** That of the page on show, while it has something to lose. */
let question: { ask: (leave: () => void) => void; isRound: boolean } | undefined;

/**
 * Who would lose something is asked first: a form at tabs, from which no way leads back, a round
 * also at a page that only covers it.
 */
export const leavePage = (leave: () => void, isTab: boolean): void =>
  question && (isTab || question.isRound) ? question.ask(leave) : leave();

interface Leaving {
  words?: string;
  /** What is left, such as "quiz", where it is no form but a round that can't be gone on with. */
  round?: string;
  /** For a form that is kept until it is sent: it can also be left for later. */
  discard?: () => void;
}

/** The way back from a long form: asks while there is something to lose, also at the phone's own button. */
export function useLeave(
  hasText: boolean,
  onBack: () => void,
  { words = 'What you entered will be lost.', round, discard }: Leaving = {},
): () => void {
  function ask(leave: () => void): void {
    if (round) {
      bvAlert(`Leave the ${round}?`, words, [
        { text: 'Stay', style: 'cancel' },
        { text: 'Leave', style: 'destructive', onPress: leave },
      ]);
      return;
    }
    const stay = { text: 'Keep editing', style: 'cancel' } as const;
    const drop = { text: 'Discard', style: 'destructive' } as const;
    if (!discard) {
      bvAlert('Discard changes?', words, [stay, { ...drop, onPress: leave }]);
      return;
    }
    const discardAll = () => {
      discard();
      leave();
    };
    bvAlert('Discard changes?', 'You can go on with it later.', [
      stay,
      { text: 'Keep for later', onPress: leave },
      { ...drop, onPress: discardAll },
    ]);
  }
  const askNow = useEffectEvent(ask);
  const isRound = round !== undefined;
  useEffect(() => {
    if (!hasText) return;
    question = { ask: (leave) => askNow(leave), isRound };
    return () => {
      question = undefined;
    };
  }, [hasText, isRound]);
  const back = () => (hasText ? ask(onBack) : onBack());
  useBackButton(() => {
    if (hasText) back();
    return hasText;
  });
  return back;
}
