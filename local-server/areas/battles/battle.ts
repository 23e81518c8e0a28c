import { isBot } from '@/local-server/areas/accounts/seeds';
import type { Session } from '@/local-server/areas/accounts/state';
import { isBlocked } from '@/local-server/areas/chat/blocks';
import { isExcluded } from '@/local-server/areas/exclusion';
import { deleteNotifications, notify } from '@/local-server/areas/notifications';
import { limitChallenges, nameFor } from '@/local-server/areas/people/members';
import { payEntry, payWinner, prizeOf, requireCash } from '@/local-server/areas/pools/pot';
import { allows } from '@/local-server/areas/preferences/switches';
import { CATEGORIES } from '@/local-server/areas/rounds/bank';
import {
  callToPlay,
  isTimeOver,
  owesRound,
  randomScore,
  scoreIn,
  TIME_TO_PLAY,
  UNPLAYED,
  whyOnlyFree,
} from '@/local-server/areas/rounds/shared';
import { hasPaidEntry } from '@/local-server/areas/tournaments/tournament';
import { addCash, potOf as cashIn, usd } from '@/local-server/areas/wallet';
import { DAY, HOUR } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';

/** Two members answer the same questions, for free or for money. */
export interface Battle {
  id: number;
  category: string;
  /** Cents, from each side. */
  stake: number;
  makerId: number;
  /** Undefined until somebody has accepted. */
  opponentId?: number;
  /** The member who is asked to accept the battle. */
  offeredTo?: number;
  /** Only the member in `offeredTo` can accept. */
  closed?: boolean;
  madeAt: number;
  /** The round that both play. Undefined until somebody has accepted. */
  roundId?: number;
  /** If one of the two is a bot: when it plays, and its score, which is drawn in advance. */
  rival?: { playsAt: number; score: number };
  /** Right answers, the maker's first. `UNPLAYED` for a member who never played. Set at the end. */
  scores: [number, number];
  settled?: boolean;
}

/** The page that notifications about battles open, and the setting that turns them off. */
const PAGE = { url: '/battles', switchNames: ['notif_battles'] } as const;

const WAIT_MS = 60_000;
/** How long a member who has the app open gets to accept, before a bot does. */
const ANSWER_MS = 10 * WAIT_MS;
const RIVAL_PLAYS_MS = 2 * 60_000;
const CHALLENGE_EVERY_MS = 6 * HOUR;

/** Bots (see `isBot`). They accept what nobody else accepts, and challenge members. */
const RIVALS = [103, 106, 101, 107, 109, 111];
const RIVAL_STAKES = [0, 1_000];

/** The battle as `pot.ts` needs it, with the name that players see in their wallets. */
const gameOf = ({ id, category, stake }: Battle) => ({ id, name: category, stake });

export const playsIn = ({ makerId, opponentId }: Battle, userId: number): boolean =>
  makerId === userId || opponentId === userId;

/** Returns whether anybody has played. If not, both get their stake back. */
const wasPlayed = ({ scores }: Battle): boolean => scores.some((score) => score !== UNPLAYED);

/** Returns the finished battles that a member paid for. */
export const paidBattles = (world: World, userId: number): Battle[] =>
  world.state.battles.list.filter(
    (battle) => battle.settled && battle.stake > 0 && playsIn(battle, userId) && wasPlayed(battle),
  );

/** Returns the winner's id. Undefined until the battle is over, and after a draw. */
export function winnerIdOf({ settled, scores: [maker, opponent], makerId, opponentId }: Battle) {
  if (!settled || maker === opponent) return undefined;
  return maker > opponent ? makerId : opponentId;
}

type NewBattle = Pick<Battle, 'makerId' | 'category' | 'stake'> & Partial<Battle>;

/**
 * Returns why the members can't play this category for money now, or undefined if they can. The
 * member who asks comes last. A round only counts for one game: with two open games, a member would
 * lose the other one without playing it.
 */
function refusalFor(
  world: World,
  { category, stake }: Pick<Battle, 'category' | 'stake'>,
  userIds: number[],
): string | undefined {
  const endsAt = world.now() + TIME_TO_PLAY;
  const busyUserId =
    stake > 0 &&
    userIds.findLast(
      (id) => owesRound(world, id, category) || hasPaidEntry(world, id, category, endsAt),
    );
  if (!busyUserId) return whyOnlyFree(stake);
  const who = busyUserId === userIds.at(-1) ? 'You still have' : 'The other player still has';
  return `${who} to play a round of ${category} for another game first.`;
}

function refuseIf(reason: string | undefined): void {
  if (reason) throw new Refusal(reason);
}

/**
 * Opens a battle. The stakes are only taken when somebody accepts, but the maker must already have
 * enough money.
 */
export function openBattle(world: World, details: NewBattle): Battle {
  const id = details.id ?? newId(world);
  const battle: Battle = { id, madeAt: world.now(), scores: [0, 0], ...details };
  refuseIf(refusalFor(world, battle, [battle.makerId]));
  requireCash(world, 'Battle', battle.makerId, battle.stake);
  if (battle.closed && battle.offeredTo) {
    limitChallenges(world, battle.makerId, battle.offeredTo);
  }
  world.state.battles.list.push(battle);
  if (details.offeredTo) invite(world, battle, details.offeredTo);
  return battle;
}

const invitationTitle = (world: World, { makerId }: Battle, userId: number): string =>
  `${nameFor(world, makerId, userId)} challenged you to a battle`;

function invite(world: World, battle: Battle, userId: number): void {
  const { category, stake } = battle;
  const terms = `${category}, ${stake > 0 ? usd(stake) : 'free'}.`;
  notify(world, userId, 'quiz', invitationTitle(world, battle, userId), terms, PAGE);
}

export function acceptBattle(world: World, battle: Battle, userId: number): void {
  // The app asks again if the first reply was lost.
  if (battle.opponentId === userId) return;
  if (battle.opponentId) throw new Refusal('Somebody else has accepted this challenge.');
  const { stake, makerId } = battle;
  refuseIf(refusalFor(world, battle, [makerId, userId]));
  for (const id of [makerId, userId]) requireCash(world, 'Battle', id, stake);
  for (const id of [makerId, userId]) payEntry(world, 'Battle', gameOf(battle), id, stake);
  battle.opponentId = userId;
  const realPlayers = [makerId, userId].filter((id) => !isBot(id));
  if (realPlayers.length < 2) {
    battle.rival = { playsAt: world.now() + RIVAL_PLAYS_MS, score: randomScore() };
  }
  battle.roundId = callToPlay(world, 'Your battle has started', battle.category, realPlayers, {
    page: `/battle-play?battleId=${battle.id}`,
    isPaid: stake > 0,
  });
}

/** Declines a challenge. If nobody else can accept it, it is cancelled. */
export function declineBattle(world: World, battle: Battle): void {
  battle.offeredTo = undefined;
  if (battle.closed) cancelBattle(world, battle, 'Your challenge was declined');
}

function cancelBattle(world: World, battle: Battle, title: string): void {
  world.state.battles.list = world.state.battles.list.filter((one) => one !== battle);
  const { offeredTo } = battle;
  // Removes the notification about the challenge, which no longer exists.
  if (offeredTo) {
    const oldTitle = invitationTitle(world, battle, offeredTo);
    deleteNotifications(world, offeredTo, ({ title }) => title === oldTitle);
  }
  const note = battle.stake > 0 ? ' Nothing was taken from My Deposits.' : '';
  notify(world, battle.makerId, 'quiz', title, `${battle.category}.${note}`, PAGE);
}

/** Returns a player's score, or undefined if they haven't played. */
export function scoreOf(world: World, { rival, roundId = 0 }: Battle, userId = 0) {
  if (!isBot(userId)) return scoreIn(world, roundId, userId);
  return rival && world.now() >= rival.playsAt ? rival.score : undefined;
}

export function settleBattle(world: World, battle: Battle): void {
  battle.settled = true;
  const { makerId, opponentId = 0 } = battle;
  payWinner(world, 'Battle', gameOf(battle), [makerId, opponentId], winnerIdOf(battle));
}

function notifyPlayers(world: World, battle: Battle): void {
  const { stake, category, makerId, opponentId = 0 } = battle;
  const winner = winnerIdOf(battle);
  const refund = stake > 0 ? `. ${usd(stake)} went back to My Deposits.` : '';
  for (const userId of [makerId, opponentId]) {
    let title = wasPlayed(battle) ? 'Your battle ended in a draw' : 'Nobody played your battle';
    if (winner === userId) {
      title = `You won your battle${stake > 0 ? ` and ${usd(prizeOf(battle))}` : ''}`;
    } else if (winner) title = 'You lost your battle';
    const isPaid = stake > 0 && (!winner || winner === userId);
    const options = isPaid ? { ...PAGE, switchNames: [] } : PAGE;
    notify(world, userId, 'quiz', title, winner ? category : category + refund, options);
  }
}

/** Gives a bot the money for its stake. */
function fundRival(world: World, userId: number, stake: number): void {
  if (stake > 0) addCash(world, userId, 'deposit', stake, 'M-Pesa top-up');
}

function rivalFor(world: World, userId: number): number | undefined {
  const candidates = RIVALS.filter((id) => id !== userId && !isBlocked(world, id, userId));
  return candidates[world.state.battles.list.length % candidates.length];
}

/**
 * Returns whether a member had the app open within this time. `seenAt` is in the future while the
 * server creates past days.
 */
const isPresent = (world: World, { seenAt }: Session, withinMs: number): boolean =>
  seenAt <= world.now() && world.now() - seenAt < withinMs;

const canAnswer = (world: World, { offeredTo }: Battle): boolean =>
  Object.values(world.state.accounts.sessions).some(
    (session) => session.userId === offeredTo && isPresent(world, session, ANSWER_MS),
  );

function continueBattle(world: World, battle: Battle): void {
  const now = world.now();
  const { roundId, madeAt, makerId, opponentId, stake } = battle;
  if (roundId !== undefined) {
    const [maker, opponent] = [makerId, opponentId].map((id) => scoreOf(world, battle, id));
    const havePlayed = maker !== undefined && opponent !== undefined;
    if (!havePlayed && !isTimeOver(world, roundId)) return;
    battle.scores = [maker ?? UNPLAYED, opponent ?? UNPLAYED];
    settleBattle(world, battle);
    notifyPlayers(world, battle);
    return;
  }
  if (now - madeAt >= DAY) cancelBattle(world, battle, 'Nobody accepted your challenge');
  else if (stake > 0 && isExcluded(world, makerId)) {
    cancelBattle(world, battle, 'Challenge cancelled: you chose not to play for money');
  } else if (cashIn(world, makerId, 'deposit') < stake) {
    cancelBattle(world, battle, 'Challenge cancelled: not enough money in My Deposits');
  } else if (!battle.closed && now - madeAt >= (canAnswer(world, battle) ? ANSWER_MS : WAIT_MS)) {
    const rival = rivalFor(world, makerId);
    if (!rival || refusalFor(world, battle, [makerId])) return;
    fundRival(world, rival, stake);
    acceptBattle(world, battle, rival);
  }
}

/** Lets a bot challenge a member. */
function challengeMember(world: World, userId: number): void {
  const { list, challengedAt } = world.state.battles;
  const rival = rivalFor(world, userId);
  if (!rival) return;
  challengedAt[userId] = world.now();
  const pick = <T>(choices: readonly T[]) => choices[list.length % choices.length] as T;
  const category = pick(CATEGORIES).name;
  const usualStake = pick(RIVAL_STAKES);
  const isFree =
    isExcluded(world, userId) || refusalFor(world, { category, stake: usualStake }, [userId]);
  const stake = isFree ? 0 : usualStake;
  fundRival(world, rival, stake);
  openBattle(world, { makerId: rival, category, stake, offeredTo: userId, closed: true });
}

export function continueBattles(world: World): void {
  const { list, challengedAt } = world.state.battles;
  for (const battle of list) if (!battle.settled) continueBattle(world, battle);
  for (const session of Object.values(world.state.accounts.sessions)) {
    const { userId } = session;
    const isDue = world.now() - (challengedAt[userId] ?? 0) >= CHALLENGE_EVERY_MS;
    if (
      isDue &&
      isPresent(world, session, CHALLENGE_EVERY_MS) &&
      allows(world, userId, 'challenge_invites')
    )
      challengeMember(world, userId);
  }
}
