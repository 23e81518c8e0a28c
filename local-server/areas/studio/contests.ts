import { accountById } from '@/local-server/areas/accounts';
import { notify } from '@/local-server/areas/notifications';
import { nameFor } from '@/local-server/areas/people/members';
import { addCash } from '@/local-server/areas/wallet';
import { DAY } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import type { World } from '@/local-server/kernel/world';
import { toServerTime } from '@/utils/time';
import { inviters, taskerTimes } from './taskers';

/** For seven days, creators compete to bring the most taskers. Then the next contest starts. */
export interface Contest {
  id: number;
  startsAt: number;
  endsAt: number;
  isPaid?: boolean;
}

const WEEK = 7 * DAY;
/** In cents, by place. */
const PRIZES = [15_000, 10_000, 7_500, 5_000, 3_500, 2_500, 2_000, 1_800, 1_500, 1_200];
const SHOWN_ROWS = 20;
const SHOWN_CONTESTS = 3;
const NAME = 'Creator Week';

const BRIEFS = [
  'Show the first task you were paid for',
  'Explain one rule in half a minute',
  'Play a round and think aloud',
  'Answer a question that a friend asked',
  'Show how you keep your time',
  'Film where you work',
  'Say what you would tell yourself a year ago',
];

export const seedContests = (now: number): Contest[] => [
  { id: 1, startsAt: now - 4 * DAY, endsAt: now + 3 * DAY },
];

/**
 * Returns the members who brought taskers, best first. In a tie, the member who reached the number
 * first comes first.
 */
const rankCreators = (world: World, { startsAt, endsAt }: Contest) =>
  inviters(world)
    // Members who left before the end don't take a prize from others.
    .filter((userId) => (accountById(world, userId)?.deletedAt ?? endsAt) >= endsAt)
    .map((userId) => ({ userId, times: taskerTimes(world, userId, startsAt, endsAt) }))
    .filter(({ times }) => times.length > 0)
    .map(({ userId, times }) => ({ userId, taskers: times.length, at: Math.max(...times) }))
    .sort((a, b) => b.taskers - a.taskers || a.at - b.at || a.userId - b.userId)
    .map((row, index) => ({ ...row, rank: index + 1, cents: PRIZES[index] ?? 0 }));

export function contestRows(world: World, viewerId: number) {
  return world.state.studio.contests
    .slice(-SHOWN_CONTESTS)
    .reverse()
    .map((contest) => {
      const board = rankCreators(world, contest);
      const ownRow = board.find(({ userId }) => userId === viewerId);
      return {
        id: contest.id,
        name: NAME,
        description: 'Bring people who finish a first paid task. The ten best share the prize.',
        state: contest.isPaid ? 'closed' : 'active',
        end_date: toServerTime(contest.endsAt),
        prize_pool: PRIZES.reduce((sum, cents) => sum + cents, 0) / 100,
        top_n: PRIZES.length,
        total_entries: board.length,
        briefs: BRIEFS.map((title, day) => ({ id: day + 1, day_number: day + 1, title })),
        your_rank: ownRow?.rank,
        your_taskers: ownRow?.taskers ?? 0,
        your_prize: ownRow?.cents ? ownRow.cents / 100 : undefined,
        leaderboard: board.slice(0, SHOWN_ROWS).map(({ userId, rank, taskers, cents }) => ({
          rank,
          name: nameFor(world, userId, viewerId),
          taskers,
          prize: cents / 100,
          is_me: userId === viewerId,
        })),
      };
    });
}

/** Pays the winners of contests that have ended, and starts the next one. */
export function closeContests(world: World): void {
  const { contests } = world.state.studio;
  for (const contest of contests) {
    if (contest.isPaid || contest.endsAt > world.now()) continue;
    contest.isPaid = true;
    for (const { userId, rank, cents } of rankCreators(world, contest)) {
      if (cents === 0) continue;
      addCash(world, userId, 'task', cents, `${NAME}: place ${rank}`);
      notify(
        world,
        userId,
        'money',
        `You finished number ${rank} in ${NAME}`,
        'Your prize is in your wallet.',
      );
    }
    // The loop reaches the new contest too, in case it has also ended.
    contests.push({ id: newId(world), startsAt: contest.endsAt, endsAt: contest.endsAt + WEEK });
  }
}
