import { useEffect, useEffectEvent } from 'react';
import { useBackButton } from '../../../platform/backButton';
import { bvAlert } from '../../../services/alert';

/** That of the page on show, while it has something to lose. */
let question: ((leave: () => void) => void) | undefined;

/** For tabs, from which no way leads back: who would lose something there is asked first. */
export const leavePage = (leave: () => void): void => (question ? question(leave) : leave());

interface Leaving {
  words?: string;
  /** For a form that is kept until it is sent: it can also be left for later. */
  discard?: () => void;
}

/** The way back from a long form: asks while there is something to lose, also at the phone's own button. */
export function useLeave(
  hasText: boolean,
  onBack: () => void,
  { words = 'What you entered will be lost.', discard }: Leaving = {},
): () => void {
  function ask(leave: () => void): void {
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
  useEffect(() => {
    if (!hasText) return;
    question = (leave) => askNow(leave);
    return () => {
      question = undefined;
    };
  }, [hasText]);
  const back = () => (hasText ? ask(onBack) : onBack());
  useBackButton(() => {
    if (hasText) back();
    return hasText;
  });
  return back;
}
