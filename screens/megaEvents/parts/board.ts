import { flag, listOf, numberFrom, recordOf, textFrom } from '@/api/fields';
import { record } from '@/utils/json';
import { type Reply, requireReply } from '@/utils/reply';

/** A member on one of the leaderboards. */
const toPlayer = recordOf({
  rank: numberFrom('rank'),
  name: textFrom('name'),
  plays: numberFrom(['challenge_count', 'challenges']),
  bestScore: numberFrom(['best_score', 'score']),
  coins: numberFrom(['total_payout', 'total_earned', 'payout']),
  isAmbassador: flag('qualifies_ambassador'),
});

export type Player = ReturnType<typeof toPlayer>;

const readLeaders = listOf('leaders', toPlayer);
const readLeaderboard = listOf('leaderboard', toPlayer);

export function playersOf(reply: unknown): Player[] {
  const wire = record(reply);
  return [...readLeaderboard(wire), ...readLeaders(wire)];
}

/** Returns `undefined` if the leaderboard can't be loaded. The page then keeps the last one. */
export const readPlayers = (response: Promise<Reply | null>): Promise<Player[] | undefined> =>
  response.then((reply) => playersOf(requireReply(reply))).catch(() => undefined);
