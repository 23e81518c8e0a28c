import { useState } from 'react';
import { api } from '../../../api/backend';
import { useAction } from '../../../member-frame/kit/useAction';
import { refreshDiamonds } from '../../../services/balance';
import { Unanswered } from '../../../utils/failure';
import { number } from '../../../utils/json';
import { Refused, type Reply, succeeded } from '../../../utils/reply';

const KEPT = 'No answer yet. What you watched is kept. Try again in a moment.';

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
    async (id: number, seconds: number): Promise<Reply> => {
      setWatch({ id, seconds });
      try {
        return await api.completeLearnVideo(id, seconds).then(succeeded);
      } catch (error) {
        if (!(error instanceof Refused)) throw new Unanswered(KEPT);
        setWatch(undefined);
        throw error;
      }
    },
    {
      failure: 'Completion failed',
      // A watch that was paid is refused the next time.
      ask: async (): Promise<Reply | undefined> => {
        const now = succeeded(await api.getLearnVideoDetail(videoId));
        return now.already_watched_today === true ? {} : undefined;
      },
      done: ({ coins_earned }) => {
        setEarned(number(coins_earned) || reward);
        void refreshDiamonds();
      },
    },
  );
  return { watch, earned, start, complete };
}
