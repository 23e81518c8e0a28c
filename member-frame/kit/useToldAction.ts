import { bvAlert } from '../../services/alert';
import { Unanswered } from '../../utils/failure';
import { type Reply, succeeded } from '../../utils/reply';
import { useAction } from './useAction';

interface Afterwards {
  /** After the member has been told of the success. */
  done: () => void;
  /** The answer was lost, and the work may be done all the same: time to read again. */
  unsure: () => void;
  /** The title of the alert that tells of a failure. */
  alert?: string;
  /** What a failure without words of its own reads as. */
  failure?: string;
}

type Success = string | ((reply: Reply) => string);

/** Decisions of one page, of which one runs at a time: an alert tells how each of them ended. */
export function useToldAction(afterwards: Afterwards) {
  const { done, unsure, alert = 'Error', failure = 'Action failed' } = afterwards;
  return useAction(
    async (send: () => Promise<Reply | null>, success: Success) => {
      try {
        const reply = await send().then(succeeded);
        return typeof success === 'string' ? success : success(reply);
      } catch (error) {
        if (error instanceof Unanswered) unsure();
        throw error;
      }
    },
    {
      alert,
      unsure: 'No answer yet',
      failure,
      done: (success) => {
        bvAlert('Done', success);
        done();
      },
    },
  );
}
