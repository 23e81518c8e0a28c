import { useContext, useEffect, useEffectEvent } from 'react';
import { HistoryStep, stepsBehind } from '@/member-frame/kit/historyStep';
import { useBackButton } from '@/platform/backButton';
import { bvAlert } from '@/services/alert';
import { hasDraft } from './useFormDraft';

/**
 * The question that the open page asks before the member leaves. Only set while they would lose
 * something.
 */
let question: { ask: (leave: () => void) => void; isRound: boolean } | undefined;

/**
 * Calls `leave`, but asks first if something would be lost. A round is lost even if the member can
 * come back to its page. A form is only lost if they can't.
 */
export const leavePage = (leave: () => void, isForGood: boolean): void =>
  question && (isForGood || question.isRound) ? question.ask(leave) : leave();

/** The unsent form at each step of the history, by its name. */
const forms = new WeakMap<object, string>();

/**
 * Calls `leave`, but asks first if there are unsent forms on the pages behind this one. For tabs,
 * as the member can't go back from them.
 */
export function leaveAllPages(leave: () => void): void {
  const lostForms = stepsBehind().flatMap((step) => {
    const form = forms.get(step);
    return form && hasDraft(step, form) ? [form] : [];
  });
  if (lostForms.length === 0) {
    leave();
    return;
  }
  // Two unsent listings, for example, have the same name.
  const names = [...new Set(lostForms)].join(' and ');
  const message = `What you entered for ${names} will be lost. To finish it, choose “Stay”, then press Back.`;
  bvAlert('Discard changes?', message, [
    { text: 'Stay', style: 'cancel' },
    { text: 'Discard', style: 'destructive', onPress: leave },
  ]);
}

type Leaving =
  /** The form's name for `useFormDraft`, such as "your mission". Other pages use it in alerts. */
  | { form: string; message?: string }
  /** For a round that can't be continued, such as "quiz". */
  | { round: string; message: string }
  /** For a form that is stored until it is sent. The member can also keep it for later. */
  | { discard: () => void };

/**
 * Returns the back handler of a page, which asks first while there is something to lose. The
 * phone's back button asks too.
 */
export function useLeave(hasText: boolean, onBack: () => void, leaving: Leaving): () => void {
  const step = useContext(HistoryStep);
  const form = 'form' in leaving ? leaving.form : undefined;
  const isRound = 'round' in leaving;

  function ask(leave: () => void): void {
    if ('round' in leaving) {
      bvAlert(`Leave the ${leaving.round}?`, leaving.message, [
        { text: 'Stay', style: 'cancel' },
        { text: 'Leave', style: 'destructive', onPress: leave },
      ]);
      return;
    }
    const stay = { text: 'Keep editing', style: 'cancel' } as const;
    const discard = { text: 'Discard', style: 'destructive' } as const;
    if ('form' in leaving) {
      const { message = 'What you entered will be lost.' } = leaving;
      bvAlert('Discard changes?', message, [stay, { ...discard, onPress: leave }]);
      return;
    }
    const discardAll = () => {
      leaving.discard();
      leave();
    };
    bvAlert('Discard changes?', 'You can also keep them and finish later.', [
      stay,
      { text: 'Keep for later', onPress: leave },
      { ...discard, onPress: discardAll },
    ]);
  }
  const handleAsk = useEffectEvent(ask);
  useEffect(() => {
    if (!hasText) return;
    question = { ask: (leave) => handleAsk(leave), isRound };
    return () => {
      question = undefined;
    };
  }, [hasText, isRound]);
  useEffect(() => {
    if (!step || !form) return;
    if (hasText) forms.set(step, form);
    else forms.delete(step);
  }, [step, form, hasText]);
  const goBack = () => (hasText ? ask(onBack) : onBack());
  useBackButton(() => {
    if (hasText) goBack();
    return hasText;
  });
  return goBack;
}
