import { api } from '../../api/backend';
import { number, records, text, type Wire } from '../../utils/json';
import { answered, succeeded } from '../../utils/reply';
import { NOTHING_DONE, type Once } from '../kit/once';
import { rowsOf } from './unwrap';

/** One thing to do today. */
export interface DailyTask {
  name: string;
  about: string;
  isDone: boolean;
  /** Bonus diamonds; 0 when it pays none. */
  reward: number;
}

/** Where a member stands with the reward of the day. A figure that the server leaves out is 0. */
export interface DailyReward {
  /** Days in a row with a claim or a finished round. */
  streak: number;
  /** The day of the streak that was reached last. */
  currentDay: number;
  multiplier: number;
  totalClaims: number;
  coinsEarned: number;
  /** Today's is still open; none when the server doesn't tell. */
  canClaim: boolean | undefined;
  /** Today's free round was finished. Where the server doesn't tell, a claimed reward means so. */
  playedToday: boolean;
  /** The day that a claim would take, and what the next claim pays in bonus diamonds. */
  nextDay: number;
  nextReward: number;
  tasks: DailyTask[];
}

interface ClaimedReward {
  day: number;
  coins: number;
}

const toTask = (sent: Wire): DailyTask => ({
  name: text(sent.name),
  about: text(sent.description),
  isDone: sent.completed === true,
  reward: number(sent.coins_reward),
});

export async function readDailyReward(): Promise<DailyReward> {
  const sent: Wire = answered(await api.getDailyRewards());
  return {
    streak: number(sent.streak),
    currentDay: number(sent.current_day),
    multiplier: number(sent.multiplier),
    totalClaims: number(sent.total_claims),
    coinsEarned: number(sent.coins_earned),
    canClaim: typeof sent.can_claim === 'boolean' ? sent.can_claim : undefined,
    playedToday:
      typeof sent.played_today === 'boolean' ? sent.played_today : sent.can_claim === false,
    nextDay: number(sent.next_day),
    nextReward: number(sent.next_reward),
    tasks: records(sent.tasks).map(toTask),
  };
}

/**
 * Takes the reward that `_shown` offers, on whatever page:
 *
 *     const claiming = useAction(claimDailyReward, { once: rewardOnce, alert: 'Error', done });
 *     claiming.run(reward);
 */
export async function claimDailyReward(_shown: DailyReward): Promise<ClaimedReward> {
  const reply: Wire = succeeded(await api.claimDailyReward());
  return { day: number(reply.day), coins: number(reply.coins) };
}

async function findClaimed(shown: DailyReward) {
  const now = await readDailyReward();
  if (now.canClaim) return NOTHING_DONE;
  if (!shown.canClaim || now.canClaim === undefined) return undefined;
  return { day: shown.nextDay, coins: shown.nextReward };
}

export const rewardOnce: Once<[shown: DailyReward], ClaimedReward> = {
  name: 'daily reward',
  told: () => ['your daily reward', 'claimed'],
  ask: findClaimed,
};

/** The tasks of the day; the server sends the list alone or under `tasks`. */
export async function readDailyTasks(): Promise<DailyTask[]> {
  return rowsOf(await api.getDailyTasks(), 'tasks').map(toTask);
}
