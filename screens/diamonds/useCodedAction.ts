import { useState } from 'react';
import { errorText } from '@/member-frame/kit/errorText';
import type { ListEntry, Once } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { mayBeDone, messageOf } from '@/utils/failure';
import { Refused } from '@/utils/reply';

/** `useAction` for calls that are refused with an error code, which the page may need. */
export function useCodedAction<
  Args extends unknown[],
  T extends object,
  Entry extends ListEntry = never,
>(
  work: (...args: Args) => Promise<T>,
  onDone: (reply: T, args: NoInfer<Args>) => void,
  options: { once?: Once<Args, T, Entry>; draft?: { args: []; forget: () => void } } = {},
) {
  const [failure, setFailure] = useState<unknown>();
  const { lostArgs, problem, ...action } = useAction(work, {
    ...options,
    onDone,
    onFailure(error) {
      setFailure(error);
      return false;
    },
  });
  const code = messageOf(failure);
  // A refusal without a code isn't from the server. Its message tells how an earlier try ended.
  const hasMessage = failure instanceof Refused && failure.code === '';
  const message = problem && (hasMessage ? code : errorText(code));
  return {
    ...action,
    /** Set if the reply to an earlier try was lost, perhaps on an earlier visit. */
    lostArgs,
    code,
    problem: message,
    /** The same as `problem`, but `undefined` if the action may have been done. */
    refusal: failure === undefined || mayBeDone(failure) ? undefined : message,
  };
}
