import { api } from '@/api/backend';
import { flag, maybeNumberFrom, nested, numberFrom, recordOf, textFrom } from '@/api/fields';
import { ReadFailed } from '@/utils/failure';
import { requireReply } from '@/utils/reply';

/** What creators have earned with their clips. Money is in US dollars. */

export type CreatorStats = ReturnType<typeof toCreatorStats>;

const toCreatorStats = recordOf({
  /** Published clips. */
  clips: numberFrom('clips'),
  views: numberFrom('views'),
  likes: numberFrom('likes'),
  earnings: numberFrom('earnings'),
  /** Members who joined with the creator's code and were paid for their first task. */
  taskers: numberFrom('taskers'),
  gold: numberFrom('gold'),
  gold_today: numberFrom('gold_today'),
  tier: textFrom('tier', 'Rookie'),
  referral_code: textFrom('referral_code'),
  referrals: numberFrom('referrals'),
  funnel_site_visits: numberFrom('funnel_site_visits'),
  funnel_signups: numberFrom('funnel_signups'),
  funnel_solo_tests: numberFrom('funnel_solo_tests'),
  funnel_pools_joined: numberFrom('funnel_pools_joined'),
  funnel_task_applications: numberFrom('funnel_task_applications'),
  /** What the creator was paid for each step: Gold for the first three, dollars for the others. */
  funnel_paid: nested(
    'funnel_paid',
    recordOf({
      site_visits: numberFrom('site_visits'),
      signups: numberFrom('signups'),
      solo_tests: numberFrom('solo_tests'),
      pools_joined: numberFrom('pools_joined'),
      task_applications: numberFrom('task_applications'),
    }),
  ),
});

/**
 * Loads figures. Throws if the reply has none of the fields in `names`, as missing figures aren't
 * zeros.
 */
async function readFigures(path: string, ...names: string[]) {
  const reply = requireReply(await api.read(path));
  if (!names.some((name) => name in reply)) throw new ReadFailed();
  return reply;
}

export const readCreatorStats = async (): Promise<CreatorStats> =>
  toCreatorStats(await readFigures('/api/studio/stats', 'clips', 'earnings', 'taskers'));

export type CreatorWallet = ReturnType<typeof toCreatorWallet>;

const toCreatorWallet = recordOf({
  balance: numberFrom('balance'),
  tasker_bounties: numberFrom('tasker_bounties'),
  clip_conversions: numberFrom('clip_conversions'),
  /** Gold, not cash. */
  gold_rewards: numberFrom('gold_rewards'),
  rake_share: numberFrom('rake_share'),
  payout: nested(
    'payout',
    recordOf({
      available_usd: maybeNumberFrom('available_usd'),
      available_kes: numberFrom('available_kes'),
      pending_usd: maybeNumberFrom('pending_usd'),
      vesting_days: numberFrom('vesting_days'),
      /** Percent. */
      floor_progress: numberFrom('floor_progress'),
      total_paid_usd: numberFrom('total_paid_usd'),
      in_payout_window: flag('in_payout_window'),
      bounty_rate: textFrom('bounty_rate'),
    }),
  ),
  /** Clips of the last thirty days. */
  clips: numberFrom('metrics.clips'),
});

export const readCreatorWallet = async (): Promise<CreatorWallet> =>
  toCreatorWallet(await readFigures('/api/studio/wallet', 'balance', 'payout'));
