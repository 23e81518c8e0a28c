import { useEffect, useEffectEvent } from 'react';
import { useBackButton } from '../../../platform/backButton';
import { bvAlert } from '../../../services/alert';

/** That of the page on show, while it has something to lose. */
let question: ((leave: () => void) => void) | undefined;

/** For tabs, from which no way leads back: who would lose something there is asked first. */
export const leavePage = (leave: () => void): void => (question ? question(leave) : leave());

/** The way back from a long form: asks while there is something to lose, also at the phone's own button. */
export function useLeave(
  hasText: boolean,
  onBack: () => void,
  words = 'What you entered will be lost.',
): () => void {
  const ask = (leave: () => void) =>
    bvAlert('Discard changes?', words, [
      { text: 'Keep editing', style: 'cancel' },
      { text: 'Discard', style: 'destructive', onPress: leave },
    ]);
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
