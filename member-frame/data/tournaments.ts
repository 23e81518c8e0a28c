import { api } from '@/api/backend';
import { flag, listOf, numberFrom, recordOf, textFrom } from '@/api/fields';
import { isRecord, number, record, records, text, type Wire } from '@/utils/json';
import { requireReply, requireSuccess } from '@/utils/reply';
import { type OwnRound, toOwnRound } from './ownRound';
import { rowsIn } from './unwrap';

/** The entry fees, in US dollars, and the numbers of players to choose from. */
export const CUP_FEES = [0, 50, 100, 200];
export const CUP_SIZES = [4, 8, 16, 32, 64];

export const cupFeeText = (fee: number): string => (fee === 0 ? 'Free' : `$ ${fee}`);

interface TournamentDraft {
  name: string;
  categoryId: number;
  /** In US dollars. */
  fee: number;
  difficulty: string;
  format: string;
  size: number;
}

/** Creates a tournament and returns the server's message. */
export async function createTournament(draft: TournamentDraft): Promise<string> {
  const { name, categoryId, fee, difficulty, format, size } = draft;
  const reply = await api.createTournament(name, categoryId, fee, difficulty, format, size);
  return text(requireSuccess(reply, 'Failed to create tournament').message);
}

/**
 * Returns the tournaments that the member has joined and that haven't started. If the server sends
 * no id, the name replaces it.
 */
export async function readBookedTournaments(): Promise<{ id: number | string; name: string }[]> {
  const reply: Wire = requireReply(await api.getTournaments('upcoming'));
  return records(reply.tournaments)
    .filter(({ my_state: state }) => state === 'registered')
    .map(({ id, name }) => ({ id: number(id) || text(name), name: text(name) }));
}

const toCup = recordOf({
  /** 0 if the server doesn't send it. In that case, the bracket can't be opened. */
  id: numberFrom('id'),
  name: textFrom('name'),
  isLive: flag('is_live'),
  /** The number of the current round, or 0 before the first. */
  round: numberFrom('current_round'),
  roundCount: numberFrom('total_rounds'),
  /** The state in the server's words. */
  state: textFrom('state_label'),
  playerCount: numberFrom('current_players'),
  /** In US dollars. */
  prize: numberFrom('prize_pool'),
  fee: numberFrom('entry_fee'),
  /** The member's place, or 0. */
  placement: numberFrom('my_placement'),
  /** "registered", "active", "eliminated" or "completed"; empty for all others. */
  standing: textFrom('my_state'),
  prizes: listOf('prizes', recordOf({ place: textFrom('place'), amount: numberFrom('amount') })),
});

export type Cup = ReturnType<typeof toCup>;

/** Returns the running cups, then the upcoming ones. */
export async function readCups(): Promise<Cup[]> {
  const tabs = await Promise.allSettled(
    ['active', 'upcoming'].map(async (tab) => {
      return rowsIn(await api.getTournaments(tab), 'tournaments').map(toCup);
    }),
  );
  const cups = tabs.flatMap((tab) => (tab.status === 'fulfilled' ? tab.value : []));
  const failedTab = tabs.find((tab) => tab.status === 'rejected');
  // If one of the lists failed, there may be cups although the other list is empty.
  if (cups.length === 0 && failedTab) throw failedTab.reason;
  return cups;
}

export interface Player {
  name: string;
  score: number;
  isWinner: boolean;
}

export interface Match {
  id: string;
  isPlayed: boolean;
  players: [Player, Player];
}

export interface Bracket {
  /** "registration" while members can leave, "completed" when it is over. */
  state: string;
  /** The number of the current round, or 0. */
  currentRound: number;
  rounds: { number: number; name: string; matches: Match[] }[];
  /** The member's round in the current one. */
  ownRound: OwnRound;
  /** Empty until it is over. */
  champion: string;
}

export async function readBracket(tournamentId: number): Promise<Bracket> {
  const reply: Wire = requireSuccess(await api.getTournamentBracket(tournamentId));
  const { rounds, winner } = record(reply.bracket);
  return {
    state: text(reply.state),
    currentRound: number(reply.current_round),
    ownRound: toOwnRound(reply),
    rounds: records(rounds).map((round) => ({
      number: number(round.number),
      name: text(round.name),
      matches: records(round.matches).map(toMatch),
    })),
    champion: reply.state === 'completed' ? text(record(winner).name) : '',
  };
}

function toMatch(data: Wire, index: number): Match {
  const toPlayer = (player: unknown): Player => {
    const { id, name, score } = record(player);
    const isWinner = isRecord(player) && Boolean(id) && id === data.winner_id;
    return { name: text(name), score: number(score), isWinner };
  };
  return {
    id: text(data.id) || `at ${index}`,
    isPlayed: data.state === 'completed',
    players: [toPlayer(data.player1), toPlayer(data.player2)],
  };
}
