import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { account } from '../api/account';
import { loadable } from '../member-frame/kit/loadable';
import { type AlertButton, type AlertRequest, onAlert, onQuestionLeft } from '../services/alert';

/** Not part of the first download. `start` loads it later. */
export const AlertLayer = loadable(() => import('./AlertLayer'));

/** Shows the alerts of `bvAlert` above everything else, one at a time. */
export function BvAlertProvider() {
  const [layer, setLayer] = useState<{ alert: AlertRequest; nth: number }>();
  const [leaving, setLeaving] = useState(false);
  /** The button that closed the alert. Its `onPress` runs when the alert has faded out. */
  const answerRef = useRef<{ chosen: AlertButton | undefined } | undefined>(undefined);
  /** The alert that was answered last. A slow phone may still show it, and accept more presses. */
  const lastAnswered = useRef<AlertRequest>(undefined);

  function finish() {
    const answer = answerRef.current;
    if (!answer) return;
    answerRef.current = undefined;
    setLayer(undefined);
    answer.chosen?.onPress?.();
  }
  const open = useEffectEvent((alert: AlertRequest) => {
    finish();
    setLeaving(false);
    setLayer((last) => ({ alert, nth: (last?.nth ?? 0) + 1 }));
  });
  useEffect(() => onAlert((request) => open(request)), []);
  useEffect(
    () =>
      account.onChange(() => {
        answerRef.current = undefined;
        setLayer(undefined);
      }),
    [],
  );

  function close(chosen: AlertButton | undefined) {
    if (lastAnswered.current === layer?.alert) return;
    lastAnswered.current = layer?.alert;
    answerRef.current = { chosen };
    setLeaving(true);
  }

  const buttons = layer?.alert.buttons ?? [];
  const dismiss = () => close(buttons.find(({ style }) => style === 'cancel'));
  const leave = useEffectEvent(() => {
    // An alert with only one button isn't a question, so it stays open.
    if (buttons.length > 1) dismiss();
  });
  useEffect(() => onQuestionLeft(() => leave()), []);

  if (!layer) return null;
  return (
    <AlertLayer {...layer} leaving={leaving} onChoose={close} onDismiss={dismiss} onGone={finish} />
  );
}
