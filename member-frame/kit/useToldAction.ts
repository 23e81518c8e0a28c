import { bvAlert } from '../../services/alert';
import { Unanswered } from '../../utils/failure';
import { type Reply, succeeded } from '../../utils/reply';
import { useAction } from './useAction';

const UNSURE =
  'We lost the connection before the answer came. See whether it was done before you try again.';

interface Afterwards {
  /** After the member has been told of the success. */
  done: () => void;
  /** The answer was lost, and the work may be done all the same: time to read again. */
  unsure: () => void;
}

/** Decisions of one page, of which one runs at a time: an alert tells how each of them ended. */
export function useToldAction({ done, unsure }: Afterwards) {
  return useAction(
    async (send: () => Promise<Reply | null>, success: string) => {
      try {
        await send().then(succeeded);
        return success;
      } catch (error) {
        if (!(error instanceof Unanswered)) throw error;
        unsure();
        throw new Unanswered(UNSURE);
      }
    },
    {
      alert: 'Error',
      unsure: 'No answer yet',
      failure: 'Action failed',
      done: (success) => {
        bvAlert('Done', success);
        done();
      },
    },
  );
}
