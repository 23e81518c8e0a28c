import { refuseExcluded } from '@/local-server/areas/exclusion';
import { moveMoney, type Purse } from '@/local-server/areas/money';
import { notify, quoted } from '@/local-server/areas/notifications';
import type { NoticeSwitch } from '@/local-server/areas/preferences/switches';
import { hasAnswers } from '@/local-server/areas/rounds/attempts';
import { potOf as cashIn, usd } from '@/local-server/areas/wallet';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { potFromFees, splitPot } from '@/utils/prizes';

export interface Entry {
  /** Undefined for bots. */
  userId?: number;
  name: string;
  /** Cents. */
  paid: number;
  /** Answers, by question ID. */
  given?: Record<number, unknown>;
}

const BOTS = ['Atieno', 'Barasa', 'Chepkoech', 'Dida', 'Edna', 'Fundi', 'Gakuo', 'Hawa'];
/** Added to the names if there are more bots than names. */
const INITIALS = ['', ' K.', ' M.', ' N.', ' O.', ' W.', ' A.', ' J.'];

/** Returns the name of a bot, from the ID of the contest and its place. */
export const botName = (id: number, index: number): string =>
  `${BOTS[(id + index) % BOTS.length]}${INITIALS[Math.floor(index / BOTS.length) % INITIALS.length]}`;

/** A host gets this percentage of all entry fees if at least five members have played. */
const HOST = { players: 5, percent: 5 };
export const HOST_SHARE = 'Host share';

/** A game that is played for the entry fees of its players. */
interface Game {
  id: number;
  name: string;
}

interface GameWithSeats extends Game {
  seats: readonly Entry[];
  hostId?: number;
}

type ContestKind = 'Pool' | 'Tournament';
type Kind = ContestKind | 'Battle' | 'Challenge';

const purseOf = ({ id }: Game): Purse => `pot ${id}`;

/** Returns what the winners share, in cents. */
export const potOf = ({ seats }: Pick<GameWithSeats, 'seats'>): number =>
  Math.floor(potFromFees(seats.reduce((sum, { paid }) => sum + paid, 0)));

/** Returns what each place wins, in cents. The first place also gets what is left over. */
export function sharesOf(pot: number, winnerCount: number): number[] {
  const prizes = splitPot(pot).slice(0, winnerCount).map(Math.floor);
  const remainder = pot - prizes.reduce((sum, prize) => sum + prize, 0);
  return prizes.map((prize, index) => (index === 0 ? prize + remainder : prize));
}

export function requireCash(world: World, kind: Kind, userId: number, price: number): void {
  refuseExcluded(world, userId, price);
  if (cashIn(world, userId, 'deposit') >= price) return;
  const gameName = kind.toLowerCase();
  throw new Refusal(
    `There is not enough money in My Deposits for this ${gameName}: it costs ${usd(price)}.`,
  );
}

export function payEntry(world: World, kind: Kind, game: Game, userId: number, price: number) {
  requireCash(world, kind, userId, price);
  const why = `${kind} entry: ${game.name}`;
  if (price > 0) moveMoney(world, `cash deposit ${userId}`, purseOf(game), price, why);
}

type Payer = Pick<Entry, 'userId' | 'paid'>;

export function refundEntry(world: World, kind: Kind, game: Game, { userId, paid }: Payer): void {
  const playerPurse: Purse = userId ? `cash deposit ${userId}` : 'outside usd';
  const why = `${kind} entry refunded: ${game.name}`;
  if (paid > 0) moveMoney(world, purseOf(game), playerPurse, paid, why);
}

export const FEE_PERCENT = 10;

/** Returns the prize of a game between two members: both stakes without Brivano's fee. */
export const prizeOf = ({ stake }: { stake: number }): number =>
  Math.floor((2 * stake * (100 - FEE_PERCENT)) / 100);

/** Pays the winner of a game between two members. Without a winner, both get their stake back. */
export function payWinner(
  world: World,
  kind: Kind,
  game: Game & { stake: number },
  userIds: readonly number[],
  winnerId?: number,
): void {
  const { name, stake } = game;
  if (stake === 0) return;
  if (!winnerId) {
    for (const userId of userIds) refundEntry(world, kind, game, { userId, paid: stake });
    return;
  }
  const prize = prizeOf(game);
  moveMoney(world, purseOf(game), `cash pool ${winnerId}`, prize, `${kind} prize: ${name}`);
  moveMoney(world, purseOf(game), 'fees usd', 2 * stake - prize, `${kind}: ${name}`);
}

/** Returns the address of the page with the result. */
export const resultPage = (kind: ContestKind, { id }: Pick<Game, 'id'>): string =>
  kind === 'Pool' ? `/pool-results?poolId=${id}` : `/tournament-bracket?tournamentId=${id}`;

const noticeKindOf = (kind: Kind) => (kind === 'Pool' ? 'pool' : 'quiz');

/** Pays the winners. If there are none, all players get their entry back. */
export function payPrizes(
  world: World,
  kind: ContestKind,
  game: GameWithSeats,
  winners: readonly Entry[],
): void {
  const { seats, name, hostId } = game;
  const purse = purseOf(game);
  const paidTotal = seats.reduce((sum, seat) => sum + seat.paid, 0);
  // If only bots have played, no money is moved.
  if (paidTotal === 0 || !seats.some(({ userId }) => userId)) return;
  const botTotal = seats.reduce((sum, seat) => sum + (seat.userId ? 0 : seat.paid), 0);
  moveMoney(world, 'outside usd', purse, botTotal, `${kind} entry: ${name}`);
  if (winners.length === 0) {
    for (const seat of seats) refundEntry(world, kind, game, seat);
    return;
  }
  for (const [index, prize] of sharesOf(potOf(game), winners.length).entries()) {
    const userId = winners[index]?.userId;
    const winnerPurse: Purse = userId ? `cash pool ${userId}` : 'outside usd';
    moveMoney(world, purse, winnerPurse, prize, `${kind} prize: ${name}`);
    if (!userId) continue;
    notify(
      world,
      userId,
      noticeKindOf(kind),
      `You won ${usd(prize)}`,
      `Place ${index + 1} in ${quoted(name)}.`,
      {
        url: resultPage(kind, game),
        switchNames: [],
      },
    );
  }
  const players = seats.filter((seat) => seat.userId && hasAnswers(seat));
  const isDropped = hostId && world.state.operator.dropped.includes(hostId);
  const isHosted = hostId && !isDropped && players.length >= HOST.players;
  const share = isHosted ? Math.floor((paidTotal * HOST.percent) / 100) : 0;
  if (share > 0) moveMoney(world, purse, `cash pool ${hostId}`, share, `${HOST_SHARE}: ${name}`);
  moveMoney(world, purse, 'fees usd', paidTotal - potOf(game) - share, `${kind}: ${name}`);
}

/** Notifies the players who won no money. `payPrizes` notifies the winners. */
export function notifyOfPlaces(
  world: World,
  kind: ContestKind,
  game: Game,
  [rankedSeats, winnerCount]: [rankedSeats: readonly Entry[], winnerCount: number],
  noticeSwitch: NoticeSwitch,
): void {
  for (const [index, { userId, paid }] of rankedSeats.entries()) {
    if (!userId || index < winnerCount) continue;
    const isPaidBack = winnerCount === 0 && paid > 0;
    const refundNote = isPaidBack ? ' Your entry went back to My Deposits.' : '';
    const title = `Place ${index + 1} of ${rankedSeats.length}`;
    notify(world, userId, noticeKindOf(kind), title, `${quoted(game.name)} is over.${refundNote}`, {
      url: resultPage(kind, game),
      switchNames: isPaidBack ? [] : [noticeSwitch],
    });
  }
}
