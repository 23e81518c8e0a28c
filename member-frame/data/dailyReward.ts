import { api } from '@/api/backend';
import { NOTHING_DONE, type Once } from '@/member-frame/kit/once';
import { number, records, text, type Wire } from '@/utils/json';
import { requireReply, requireSuccess } from '@/utils/reply';
import { rowsOf } from './unwrap';

/** A task for today. */
export interface DailyTask {
  name: string;
  about: string;
  isDone: boolean;
  /** In Gold. 0 if the task pays none. */
  reward: number;
}

/** The member's progress with the daily reward. Figures that the server doesn't send are 0. */
export interface DailyReward {
  /** Days in a row with a claim or a finished round. */
  streak: number;
  /** The last day of the streak that the member has reached. */
  currentDay: number;
  multiplier: number;
  totalClaims: number;
  coinsEarned: number;
  /** Today's reward can still be claimed. Undefined if the server doesn't say. */
  canClaim: boolean | undefined;
  /**
   * The member has finished today's free round. If the server doesn't say, this is true when the
   * reward is claimed.
   */
  playedToday: boolean;
  /** The day of the streak that the next claim is for, and what it pays in Gold. */
  nextDay: number;
  nextReward: number;
  tasks: DailyTask[];
}

interface ClaimedReward {
  day: number;
  coins: number;
}

const toTask = (data: Wire): DailyTask => ({
  name: text(data.name),
  about: text(data.description),
  isDone: data.completed === true,
  reward: number(data.coins_reward),
});

export async function readDailyReward(): Promise<DailyReward> {
  const data: Wire = requireReply(await api.getDailyRewards());
  return {
    streak: number(data.streak),
    currentDay: number(data.current_day),
    multiplier: number(data.multiplier),
    totalClaims: number(data.total_claims),
    coinsEarned: number(data.coins_earned),
    canClaim: typeof data.can_claim === 'boolean' ? data.can_claim : undefined,
    playedToday:
      typeof data.played_today === 'boolean' ? data.played_today : data.can_claim === false,
    nextDay: number(data.next_day),
    nextReward: number(data.next_reward),
    tasks: records(data.tasks).map(toTask),
  };
}

/**
 * Claims the daily reward that the page shows. Call it like this on every page:
 *
 *     const claiming = useAction(claimDailyReward, { once: rewardOnce, alert: 'Error', onDone });
 *     claiming.run(reward);
 */
export async function claimDailyReward(_reward: DailyReward): Promise<ClaimedReward> {
  const reply: Wire = requireSuccess(await api.claimDailyReward());
  return { day: number(reply.day), coins: number(reply.coins) };
}

async function findClaimedReward(reward: DailyReward) {
  const latest = await readDailyReward();
  if (latest.canClaim) return NOTHING_DONE;
  if (!reward.canClaim || latest.canClaim === undefined) return undefined;
  return { day: reward.nextDay, coins: reward.nextReward };
}

export const rewardOnce: Once<[reward: DailyReward], ClaimedReward> = {
  name: 'daily reward',
  describe: () => ['your daily reward', 'claimed'],
  check: findClaimedReward,
};

/** Returns today's tasks. The server sends only the list, or an object with the list in `tasks`. */
export async function readDailyTasks(): Promise<DailyTask[]> {
  return rowsOf(await api.getDailyTasks(), 'tasks').map(toTask);
}
