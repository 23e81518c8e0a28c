import { useState } from 'react';
import { errorText } from '../../member-frame/kit/errorText';
import type { Listed, Once } from '../../member-frame/kit/once';
import { useAction } from '../../member-frame/kit/useAction';
import { messageOf, Unanswered } from '../../utils/failure';

/** `useAction` for calls that refuse with a code, which may decide what is offered next. */
export function useCoded<Args extends unknown[], T extends object, Entry extends Listed = never>(
  work: (...args: Args) => Promise<T>,
  done: (reply: T) => void,
  more: { once?: Once<Args, T, Entry>; forget?: () => void } = {},
) {
  const [code, setCode] = useState<string>();
  const [lost, setLost] = useState(false);
  const {
    busy,
    run,
    lost: waits,
  } = useAction(
    async (...args: Args): Promise<T> => {
      setCode(undefined);
      try {
        return await work(...args);
      } catch (error) {
        setCode(messageOf(error) || 'request_failed');
        setLost(error instanceof Unanswered);
        throw error;
      }
    },
    { ...more, done },
  );
  return {
    busy,
    run,
    /** What has no answer yet, perhaps from an earlier page. */
    waits,
    code,
    problem: code && errorText(code),
    /** The same when the server has refused; a lost answer is no refusal. */
    refusal: code && !lost ? errorText(code) : undefined,
    clear: () => setCode(undefined),
  };
}
