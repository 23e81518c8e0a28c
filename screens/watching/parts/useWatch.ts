import { useState } from 'react';
import { api } from '@/api/backend';
import type { Id } from '@/api/methods/route';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { refreshDiamonds } from '@/services/balance';
import { number, toSentId } from '@/utils/json';
import { Refused, type Reply, requireSuccess } from '@/utils/reply';

export type WatchProgress = ReturnType<typeof useWatch>;

/** Returns the progress of watching a video, from its start to the reward. */
export function useWatch(videoId: Id, reward: number) {
  /** The id from the server, and the seconds watched, once they are enough. */
  const [watch, setWatch] = useState<{ id: Id; seconds?: number }>();
  const [earnedCoins, setEarnedCoins] = useState<number>();

  const starting = useAction(() => api.startLearnVideo(videoId).then(requireSuccess), {
    failure: 'Could not start',
    onDone: ({ watch_id }) => setWatch({ id: toSentId(watch_id) }),
  });
  const completing = useAction(
    async (id: Id, seconds: number): Promise<Reply> => {
      setWatch({ id, seconds });
      try {
        return await api.completeLearnVideo(id, seconds).then(requireSuccess);
      } catch (error) {
        if (error instanceof Refused) setWatch(undefined);
        throw error;
      }
    },
    {
      failure: 'Completion failed',
      once: {
        name: `watched video ${videoId}`,
        describe: () => ['the reward for this video', 'paid'],
        // Once a video is paid, the server refuses further requests for it.
        check: async () => {
          const detail = requireSuccess(await api.getLearnVideoDetail(videoId));
          return detail.already_watched_today === true ? {} : NOTHING_DONE;
        },
        retryHint: 'Your progress is saved. Try again in a moment.',
        isHarmless: true,
      },
      onDone: ({ coins_earned }) => {
        setEarnedCoins(number(coins_earned) || reward);
        void refreshDiamonds();
      },
    },
  );
  return { watch, earnedCoins, starting, completing };
}
