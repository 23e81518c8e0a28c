import { bvAlert } from '../../services/alert';
import { type Reply, succeeded } from '../../utils/reply';
import { useAction } from './useAction';

/**
 * Decisions of one page, of which one runs at a time: an alert tells how each of them ended. `done`
 * runs after the member has been told of a success.
 */
export function useToldAction(done: () => void) {
  return useAction(
    async (send: () => Promise<Reply | null>, success: string) => {
      await send().then(succeeded);
      return success;
    },
    {
      alert: 'Error',
      failure: 'Action failed',
      done: (success) => {
        bvAlert('Done', success);
        done();
      },
    },
  );
}
