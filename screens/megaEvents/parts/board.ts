import { count, flag, listOf, recordOf, words } from '../../../api/fields';
import { record } from '../../../utils/json';
import { answered, type Reply } from '../../../utils/reply';

/** One member on any of the boards. */
const toPlayer = recordOf({
  rank: count('rank'),
  name: words('name'),
  plays: count(['challenge_count', 'challenges']),
  best: count(['best_score', 'score']),
  coins: count(['total_payout', 'total_earned', 'payout']),
  isAmbassador: flag('qualifies_ambassador'),
});

export type Player = ReturnType<typeof toPlayer>;

const leaders = listOf('leaders', toPlayer);
const leaderboard = listOf('leaderboard', toPlayer);

export function playersOf(reply: unknown): Player[] {
  const wire = record(reply);
  return [...leaderboard(wire), ...leaders(wire)];
}

/** None when the board could not be read: the one on show stays then. */
export const readPlayers = (asked: Promise<Reply | null>): Promise<Player[] | undefined> =>
  asked.then((reply) => playersOf(answered(reply))).catch(() => undefined);
