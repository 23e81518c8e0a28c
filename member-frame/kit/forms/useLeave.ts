import { useContext, useEffect, useEffectEvent } from 'react';
import { useBackButton } from '../../../platform/backButton';
import { bvAlert } from '../../../services/alert';
import { HistoryStep, stepsBehind } from '../historyStep';
import { isLeft } from './useTyped';

/** That of the page on show, while it has something to lose. */
let question: { ask: (leave: () => void) => void; isRound: boolean } | undefined;

/**
 * Who would lose something is asked first: a form where it is left for good, at tabs or by the way
 * back of the page around it, a round also at a page that only covers it.
 */
export const leavePage = (leave: () => void, isForGood: boolean): void =>
  question && (isForGood || question.isRound) ? question.ask(leave) : leave();

/** By the step of the history: the form there that has something to lose. */
const forms = new WeakMap<object, string>();

/** For tabs, from which no way leads back to the forms that other pages cover either. */
export function leaveCovered(leave: () => void): void {
  const lost = stepsBehind().flatMap((step) => {
    const form = forms.get(step);
    return form && isLeft(step, form) ? [form] : [];
  });
  if (lost.length === 0) {
    leave();
    return;
  }
  const words = `What you entered for ${lost.join(' and ')} will be lost. To finish it, choose “Stay”, then press Back.`;
  bvAlert('Discard changes?', words, [
    { text: 'Stay', style: 'cancel' },
    { text: 'Discard', style: 'destructive', onPress: leave },
  ]);
}

type Leaving =
  /** By the name under which it is typed, such as "your mission": it is told where it isn't in sight. */
  | { form: string; words?: string }
  /** What is left, such as "quiz", where it is no form but a round that can't be gone on with. */
  | { round: string; words: string }
  /** For a form that is kept until it is sent: it can also be left for later. */
  | { discard: () => void };

/** The way back from a long form: asks while there is something to lose, also at the phone's own button. */
export function useLeave(hasText: boolean, onBack: () => void, leaving: Leaving): () => void {
  const step = useContext(HistoryStep);
  const form = 'form' in leaving ? leaving.form : undefined;
  const isRound = 'round' in leaving;

  function ask(leave: () => void): void {
    if ('round' in leaving) {
      bvAlert(`Leave the ${leaving.round}?`, leaving.words, [
        { text: 'Stay', style: 'cancel' },
        { text: 'Leave', style: 'destructive', onPress: leave },
      ]);
      return;
    }
    const stay = { text: 'Keep editing', style: 'cancel' } as const;
    const drop = { text: 'Discard', style: 'destructive' } as const;
    if ('form' in leaving) {
      const { words = 'What you entered will be lost.' } = leaving;
      bvAlert('Discard changes?', words, [stay, { ...drop, onPress: leave }]);
      return;
    }
    const discardAll = () => {
      leaving.discard();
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
    question = { ask: (leave) => askNow(leave), isRound };
    return () => {
      question = undefined;
    };
  }, [hasText, isRound]);
  useEffect(() => {
    if (!step || !form) return;
    if (hasText) forms.set(step, form);
    else forms.delete(step);
  }, [step, form, hasText]);
  const back = () => (hasText ? ask(onBack) : onBack());
  useBackButton(() => {
    if (hasText) back();
    return hasText;
  });
  return back;
}
