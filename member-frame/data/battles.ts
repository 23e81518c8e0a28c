import { api } from '@/api/backend';
import { maybeNumberFrom, numberFrom, recordOf } from '@/api/fields';
import { authStore } from '@/services/auth';
import { ReadFailed } from '@/utils/failure';
import {
  firstFilled,
  firstPresent,
  maybeNumber,
  number,
  record,
  records,
  text,
  type Wire,
} from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import { requireReply } from '@/utils/reply';
import { type OwnRound, toOwnRound } from './ownRound';

export type Outcome = 'won' | 'tie' | 'lost';

interface Player {
  name: string;
  score: number | undefined;
}

/** The stakes to choose from, in US dollars. */
export const WAGERS = [0, 10, 20, 50, 100];

/** Shown before the member stakes money. */
export const STAKE_WARNING =
  'Then you have 24 hours to play. If you don’t play in time, you can lose your stake.';

/** A quiz duel of two members. Money is in US dollars. */
export interface Battle {
  id: number;
  /** The names of the member who sent the challenge and of the one who accepted it, if any. */
  challenger: string;
  opponent: string;
  /** The member sent the challenge. */
  isSent: boolean;
  category: string;
  /** The stake of each player. */
  wager: number;
  state: string;
  isOver: boolean;
  /** The member's side and the other player's, no matter who sent the challenge. */
  member: Player;
  rival: Player;
  /** The member's result. It is final only when the battle is over. */
  outcome: Outcome;
  /** What the winner gets. */
  winnings: number;
  round: OwnRound;
}

/** What the winner gets for each dollar staked, if the server doesn't send the sum. */
const USUAL_RETURN = 1.8;

const toBattle = (data: Wire): Battle => {
  const players = playersOf(data);
  const wager = number(data.wager_amount);
  const state = text(data.state);
  return {
    id: number(data.id),
    challenger: text(data.challenger_name),
    opponent: text(data.opponent_name),
    isSent: !isOpponent(data),
    category: text(firstFilled(data.category, data.category_name)),
    wager,
    state: state || 'pending',
    isOver: state === 'completed' || state === 'finished',
    ...players,
    outcome: outcomeOf(data, players.member.score, players.rival.score),
    winnings: number(firstPresent(data.winner_payout, Math.round(wager * USUAL_RETURN))),
    round: toOwnRound(data),
  };
};

const isMe = (id: unknown): boolean => number(id) === authStore.get().user?.uid;

/**
 * Returns whether the member is the opponent. The server describes a battle from the challenger's
 * side to both players.
 */
const isOpponent = ({ challenger_id: id }: Wire): boolean =>
  firstPresent(id) !== undefined && !isMe(id);

/**
 * Returns the member's value and the other player's. `memberValue` is the member's, if the server
 * sent it in a field of its own.
 */
function memberAndRival(data: Wire, field: 'name' | 'score', memberValue: unknown): unknown[] {
  const { [`challenger_${field}`]: challenger, [`opponent_${field}`]: opponent } = data;
  if (memberValue !== undefined) return [memberValue, opponent];
  return isOpponent(data) ? [opponent, challenger] : [challenger, opponent];
}

function playersOf(data: Wire): Pick<Battle, 'member' | 'rival'> {
  const [memberName, rivalName] = memberAndRival(data, 'name', firstFilled(data.my_name));
  const [memberScore, rivalScore] = memberAndRival(data, 'score', firstPresent(data.my_score));
  return {
    member: { name: text(memberName), score: maybeNumber(memberScore) },
    rival: { name: text(rivalName), score: maybeNumber(rivalScore) },
  };
}

function outcomeOf(data: Wire, memberScore: Player['score'], rivalScore: Player['score']): Outcome {
  const { result } = data;
  const isAhead = memberScore !== undefined && rivalScore !== undefined && memberScore > rivalScore;
  const isChallenged = isOpponent(data);
  const winner = firstFilled(data.winner_id);
  if (isChallenged && result === 'tie') return 'tie';
  if (winner) return isMe(winner) ? 'won' : 'lost';
  if (result === 'challenger_win') return isChallenged ? 'lost' : 'won';
  if (isAhead) return 'won';
  return result === 'tie' || memberScore === rivalScore ? 'tie' : 'lost';
}

/**
 * Reads a finished battle from the list. `winner_id` decides the outcome. If neither it nor
 * `result` says who won, the challenger has lost.
 */
function toFinishedBattle(data: Wire): Battle {
  const battle = toBattle(data);
  const { winner_id: winner } = data;
  if (winner !== undefined) {
    return { ...battle, outcome: winner ? (isMe(winner) ? 'won' : 'lost') : 'tie' };
  }
  if (isOpponent(data)) return battle;
  const outcomes: Record<string, Outcome> = { challenger_win: 'won', tie: 'tie' };
  return { ...battle, outcome: lookUp(outcomes, text(data.result)) ?? 'lost' };
}

/** The member's results so far. Figures that the server doesn't send are `undefined`. */
const toTally = recordOf({
  total: maybeNumberFrom('total_battles'),
  wins: maybeNumberFrom('wins'),
  losses: maybeNumberFrom('losses'),
  ties: maybeNumberFrom('ties'),
  /** Percent. */
  winRate: numberFrom('win_rate'),
});

export type Tally = ReturnType<typeof toTally>;

export async function readBattles() {
  const reply: Wire = requireReply(await api.getBattlesList());
  return {
    tally: toTally(reply.stats),
    /** Challenges that the member hasn't accepted or declined yet. */
    received: records(reply.pending_received).map(toBattle),
    active: records(reply.active).map(toBattle),
    /** In the server's order. */
    completed: records(reply.completed).map(toFinishedBattle),
  };
}

export type Battles = Awaited<ReturnType<typeof readBattles>>;

/** Returns the part of both stakes that Brivano keeps, such as 0.2 for 20%. */
export async function readBattleCut(): Promise<number> {
  const { config }: Wire = requireReply(await api.read('/api/battles/config'));
  const { platform_fee_percent: percent } = record(config);
  if (typeof percent !== 'number') throw new ReadFailed();
  return percent / 100;
}

/** Returns `undefined` if there is no such battle. */
export async function readBattle(id: number): Promise<Battle | undefined> {
  const reply: Wire = requireReply(await api.getBattleDetail(id), 'Could not load battle');
  const data = record(firstFilled(reply.battle, reply));
  return Object.keys(data).length > 0 ? toBattle(data) : undefined;
}
