import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { account } from '../api/account';
import { loadable } from '../member-frame/kit/loadable';
import { type AlertButton, type AlertRequest, onAlert, onQuestionLeft } from '../services/alert';

/** The first page does without it; `start` fetches it afterwards. */
export const AlertLayer = loadable(() => import('./AlertLayer'));

/** Shows what `bvAlert` asks for, above everything else; one alert at a time. */
export function BvAlertProvider() {
  const [shown, setShown] = useState<{ alert: AlertRequest; nth: number }>();
  const [leaving, setLeaving] = useState(false);
  /** The answer to the alert that is fading away; it counts when that is gone. */
  const answer = useRef<{ chosen: AlertButton | undefined } | undefined>(undefined);
  /** A slow phone still shows it, and takes presses, when its answer has counted. */
  const answered = useRef<AlertRequest>(undefined);

  function finish() {
    const given = answer.current;
    if (!given) return;
    answer.current = undefined;
    setShown(undefined);
    given.chosen?.onPress?.();
  }
  const open = useEffectEvent((alert: AlertRequest) => {
    finish();
    setLeaving(false);
    setShown((last) => ({ alert, nth: (last?.nth ?? 0) + 1 }));
  });
  useEffect(() => onAlert((request) => open(request)), []);
  useEffect(
    () =>
      account.onChange(() => {
        answer.current = undefined;
        setShown(undefined);
      }),
    [],
  );

  function close(chosen: AlertButton | undefined) {
    if (answered.current === shown?.alert) return;
    answered.current = shown?.alert;
    answer.current = { chosen };
    setLeaving(true);
  }

  const buttons = shown?.alert.buttons ?? [];
  const dismiss = () => close(buttons.find(({ style }) => style === 'cancel'));
  const leave = useEffectEvent(() => {
    // With one button it only tells how something ended.
    if (buttons.length > 1) dismiss();
  });
  useEffect(() => onQuestionLeft(() => leave()), []);

  if (!shown) return null;
  return (
    <AlertLayer {...shown} leaving={leaving} onChoose={close} onDismiss={dismiss} onGone={finish} />
  );
}
