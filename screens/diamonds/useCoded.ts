import { useState } from 'react';
import { errorText } from '../../member-frame/kit/errorText';
import type { Listed, Once } from '../../member-frame/kit/once';
import { useAction } from '../../member-frame/kit/useAction';
import { mayBeDone, messageOf } from '../../utils/failure';
import { Refused } from '../../utils/reply';

/** `useAction` for calls that refuse with a code, which may decide what is offered next. */
export function useCoded<Args extends unknown[], T extends object, Entry extends Listed = never>(
  work: (...args: Args) => Promise<T>,
  done: (reply: T, asked: NoInfer<Args>) => void,
  more: { once?: Once<Args, T, Entry>; typed?: { now: []; forget: () => void } } = {},
) {
  const [failure, setFailure] = useState<unknown>();
  const {
    lost: waits,
    problem,
    ...action
  } = useAction(work, {
    ...more,
    done,
    refused(error) {
      setFailure(error);
      return false;
    },
  });
  const code = messageOf(failure);
  // Without a code it is no refusal of the server: the words tell what an earlier try has done.
  const isTold = failure instanceof Refused && failure.code === '';
  const words = problem && (isTold ? code : errorText(code));
  return {
    ...action,
    /** What has no answer yet, perhaps from an earlier page. */
    waits,
    code,
    problem: words,
    /** The same unless it may be done all the same. */
    refusal: failure === undefined || mayBeDone(failure) ? undefined : words,
  };
}
