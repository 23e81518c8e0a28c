import { readClipFeed, readMyClips } from '@/member-frame/data/clips';
import { readTodaysTopics } from '@/member-frame/data/clipTopics';
import { readCreatorStats, readCreatorWallet } from '@/member-frame/data/creator';
import { readContests } from '@/member-frame/data/creatorContests';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { figures } from '@/services/headerFigures';
import { useStore } from '@/utils/store';

const MAX_CLIPS = 6;

/** Loads everything that the views show. Each part loads and fails separately. */
export function useHub() {
  const stats = useAsync(readCreatorStats, []);
  const wallet = useAsync(readCreatorWallet, []);
  const clips = useCached('few own clips', () => readMyClips(MAX_CLIPS), []);
  const feed = useCached('few clips', () => readClipFeed(MAX_CLIPS), []);
  const topics = useCached('topics of today', readTodaysTopics, []);
  const contests = useCached('creator contests', readContests, []);
  const headerCode = useStore(figures, ({ referralCode }) => referralCode);
  /** The clips in the feed, with the member's changes since they were loaded. */
  const currentFeed = useLocalCopy(feed.data);
  return {
    stats,
    wallet,
    clips,
    feed,
    currentFeed,
    topics,
    contests,
    /** The member's referral code. Empty until it is known. */
    code: stats.data?.referral_code || headerCode,
    refresh: pullToRefresh(stats, wallet, clips, feed, topics, contests),
  };
}

export type HubData = ReturnType<typeof useHub>;
