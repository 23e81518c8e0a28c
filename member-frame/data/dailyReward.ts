import { api } from '../../api/backend';
import { number, records, text, type Wire } from '../../utils/json';
import { requireReply, requireSuccess } from '../../utils/reply';
import { NOTHING_DONE, type Once } from '../kit/once';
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

const toTask = (sent: Wire): DailyTask => ({
  name: text(sent.name),
  about: text(sent.description),
  isDone: sent.completed === true,
  reward: number(sent.coins_reward),
});

export async function readDailyReward(): Promise<DailyReward> {
  const sent: Wire = requireReply(await api.getDailyRewards());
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
 * Claims the daily reward that the page shows. Call it like this on every page:
 *
 *     const claiming = useAction(claimDailyReward, { once: rewardOnce, alert: 'Error', done });
 *     claiming.run(reward);
 */
export async function claimDailyReward(_shown: DailyReward): Promise<ClaimedReward> {
  const reply: Wire = requireSuccess(await api.claimDailyReward());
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
  describe: () => ['your daily reward', 'claimed'],
  check: findClaimed,
};

/** Returns today's tasks. The server sends only the list, or an object with the list in `tasks`. */
export async function readDailyTasks(): Promise<DailyTask[]> {
  return rowsOf(await api.getDailyTasks(), 'tasks').map(toTask);
}
