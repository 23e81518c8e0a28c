import { api } from '../../api/backend';
import { count, flag, maybeCount, part, recordOf, words } from '../../api/fields';
import { ReadFailed } from '../../utils/failure';
import { requireReply } from '../../utils/reply';

/** What creators have earned with their clips. Money is in US dollars. */

export type CreatorStats = ReturnType<typeof toCreatorStats>;

const toCreatorStats = recordOf({
  /** Published clips. */
  clips: count('clips'),
  views: count('views'),
  likes: count('likes'),
  earnings: count('earnings'),
  /** Members who joined with the creator's code and were paid for their first task. */
  taskers: count('taskers'),
  gold: count('gold'),
  gold_today: count('gold_today'),
  tier: words('tier', 'Rookie'),
  referral_code: words('referral_code'),
  referrals: count('referrals'),
  funnel_site_visits: count('funnel_site_visits'),
  funnel_signups: count('funnel_signups'),
  funnel_solo_tests: count('funnel_solo_tests'),
  funnel_pools_joined: count('funnel_pools_joined'),
  funnel_task_applications: count('funnel_task_applications'),
  /** What the creator was paid for each step: Gold for the first three, dollars for the others. */
  funnel_paid: part(
    'funnel_paid',
    recordOf({
      site_visits: count('site_visits'),
      signups: count('signups'),
      solo_tests: count('solo_tests'),
      pools_joined: count('pools_joined'),
      task_applications: count('task_applications'),
    }),
  ),
});

/**
 * Loads figures. Throws if the reply has none of the fields in `some`, as missing figures aren't
 * zeros.
 */
async function readFigures(path: string, ...some: string[]) {
  const reply = requireReply(await api.read(path));
  if (!some.some((name) => name in reply)) throw new ReadFailed();
  return reply;
}

export const readCreatorStats = async (): Promise<CreatorStats> =>
  toCreatorStats(await readFigures('/api/studio/stats', 'clips', 'earnings', 'taskers'));

export type CreatorWallet = ReturnType<typeof toCreatorWallet>;

const toCreatorWallet = recordOf({
  balance: count('balance'),
  tasker_bounties: count('tasker_bounties'),
  clip_conversions: count('clip_conversions'),
  /** Gold, not cash. */
  gold_rewards: count('gold_rewards'),
  rake_share: count('rake_share'),
  payout: part(
    'payout',
    recordOf({
      available_usd: maybeCount('available_usd'),
      available_kes: count('available_kes'),
      pending_usd: maybeCount('pending_usd'),
      vesting_days: count('vesting_days'),
      /** Percent. */
      floor_progress: count('floor_progress'),
      total_paid_usd: count('total_paid_usd'),
      in_payout_window: flag('in_payout_window'),
      bounty_rate: words('bounty_rate'),
    }),
  ),
  /** Clips of the last thirty days. */
  clips: count('metrics.clips'),
});

export const readCreatorWallet = async (): Promise<CreatorWallet> =>
  toCreatorWallet(await readFigures('/api/studio/wallet', 'balance', 'payout'));
