import { useState } from 'react';
import { api } from '../../../api/backend';
import { useAction } from '../../../member-frame/kit/useAction';
import { refreshDiamonds } from '../../../services/balance';
import { Unanswered } from '../../../utils/failure';
import { number } from '../../../utils/json';
import { Refused, succeeded } from '../../../utils/reply';

const KEPT = 'No answer yet. What you watched is kept. Try again: it is paid only once.';

export type Watch = ReturnType<typeof useWatch>;

/** A video being watched, from its start to the reward. */
export function useWatch(videoId: number, reward: number) {
  /** As the server opened it, with the seconds that were watched once they are enough. */
  const [watch, setWatch] = useState<{ id: number; seconds?: number }>();
  const [earned, setEarned] = useState<number>();

  const start = useAction(() => api.startLearnVideo(videoId).then(succeeded), {
    failure: 'Could not start',
    done: ({ watch_id }) => setWatch({ id: number(watch_id) }),
  });
  const complete = useAction(
    async (id: number, seconds: number) => {
      setWatch({ id, seconds });
      try {
        return await api.completeLearnVideo(id, seconds).then(succeeded);
      } catch (error) {
        // Nobody knows whether another failure counted: the same watch is sent again.
        if (!(error instanceof Refused)) throw new Unanswered(KEPT);
        setWatch(undefined);
        throw error;
      }
    },
    {
      failure: 'Completion failed',
      done: ({ coins_earned }) => {
        setEarned(number(coins_earned) || reward);
        void refreshDiamonds();
      },
    },
  );
  return { watch, earned, start, complete };
}
