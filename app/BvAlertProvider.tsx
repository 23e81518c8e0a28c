import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { account } from '@/api/account';
import { loadable } from '@/member-frame/kit/loadable';
import { type AlertButton, type AlertRequest, onAlert, onQuestionLeft } from '@/services/alert';

/** Not part of the first download. `startApp` loads it later. */
export const AlertLayer = loadable(() => import('./AlertLayer'));

/** Shows the alerts of `bvAlert` above everything else, one at a time. */
export function BvAlertProvider() {
  const [layer, setLayer] = useState<{ alert: AlertRequest; alertNumber: number }>();
  const [isLeaving, setLeaving] = useState(false);
  /** The button that closed the alert. Its `onPress` runs when the alert has faded out. */
  const answerRef = useRef<{ button: AlertButton | undefined } | undefined>(undefined);
  /** The alert that was answered last. A slow phone may still show it, and accept more presses. */
  const lastAnswered = useRef<AlertRequest>(undefined);

  function finish() {
    const answer = answerRef.current;
    if (!answer) return;
    answerRef.current = undefined;
    setLayer(undefined);
    answer.button?.onPress?.();
  }
  const showAlert = useEffectEvent((alert: AlertRequest) => {
    finish();
    setLeaving(false);
    setLayer((previous) => ({ alert, alertNumber: (previous?.alertNumber ?? 0) + 1 }));
  });
  useEffect(() => onAlert((request) => showAlert(request)), []);
  useEffect(
    () =>
      account.onChange(() => {
        answerRef.current = undefined;
        setLayer(undefined);
      }),
    [],
  );

  function close(button: AlertButton | undefined) {
    if (lastAnswered.current === layer?.alert) return;
    lastAnswered.current = layer?.alert;
    answerRef.current = { button };
    setLeaving(true);
  }

  const buttons = layer?.alert.buttons ?? [];
  const dismiss = () => close(buttons.find(({ style }) => style === 'cancel'));
  const handleLeave = useEffectEvent(() => {
    // An alert with only one button isn't a question, so it stays open.
    if (buttons.length > 1) dismiss();
  });
  useEffect(() => onQuestionLeft(() => handleLeave()), []);

  if (!layer) return null;
  return (
    <AlertLayer
      {...layer}
      isLeaving={isLeaving}
      onChoose={close}
      onDismiss={dismiss}
      onGone={finish}
    />
  );
}
