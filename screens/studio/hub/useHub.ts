import { readClipFeed, readMyClips } from '../../../member-frame/data/clips';
import { readTodaysTopics } from '../../../member-frame/data/clipTopics';
import { readCreatorStats, readCreatorWallet } from '../../../member-frame/data/creator';
import { readContests } from '../../../member-frame/data/creatorContests';
import { pulling, useAsync } from '../../../member-frame/kit/useAsync';
import { useCached } from '../../../member-frame/kit/useCached';
import { useCurrent } from '../../../member-frame/kit/useCurrent';
import { figures } from '../../../services/figures';
import { useStore } from '../../../utils/store';

const FEW = 6;

/** What the views show, all asked for at once; each part loads and fails by itself. */
export function useHub() {
  const stats = useAsync(readCreatorStats, []);
  const wallet = useAsync(readCreatorWallet, []);
  const clips = useCached('few own clips', () => readMyClips(FEW), []);
  const feed = useCached('few clips', () => readClipFeed(FEW), []);
  const topics = useCached('topics of today', readTodaysTopics, []);
  const contests = useCached('creator contests', readContests, []);
  const headerCode = useStore(figures, ({ referralCode }) => referralCode);
  /** The clips of the feed with what the member has changed since they were read. */
  const current = useCurrent(feed.data);
  return {
    stats,
    wallet,
    clips,
    feed,
    current,
    topics,
    contests,
    /** The member's own; empty as long as nobody has told it. */
    code: stats.data?.referral_code || headerCode,
    pull: pulling(stats, wallet, clips, feed, topics, contests),
  };
}

export type HubData = ReturnType<typeof useHub>;
