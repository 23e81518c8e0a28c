import { api } from '@/api/backend';
import {
  listOf,
  maybeFlag,
  maybeNumberFrom,
  numberFrom,
  oneOf,
  recordOf,
  textFrom,
} from '@/api/fields';
import type { Once } from '@/member-frame/kit/once';
import { offerTopUpIfShort } from '@/member-frame/kit/payment/offerTopUp';
import { useAction } from '@/member-frame/kit/useAction';
import { UnfinishedItems } from '@/services/unfinishedItems';
import { number, text, type Wire } from '@/utils/json';
import { Refused, requireReply, requireSuccess } from '@/utils/reply';
import type { Navigate } from '@/utils/routes';
import { withTimeout } from '@/utils/withTimeout';
import { isPoolOver, readPool, readPoolMoment, storeJoinedPool } from './pools';

/** A quiz pool for friends, who join with its code. They play it as the pool with the same id. */
const toSquad = recordOf({
  id: numberFrom(['squad_id', 'id']),
  /** The code for inviting friends. Empty if the server doesn't send it. */
  code: textFrom(['code', 'invite_code']),
  name: textFrom('name'),
  /** What each member pays, in US dollars. */
  fee: maybeNumberFrom('entry_fee'),
  /** How many members play. */
  size: maybeNumberFrom('required_members'),
  /** The member can start it before it is full. */
  isHost: maybeFlag('is_host'),
  /** The same states as a quiz pool, or "" if unknown. */
  state: textFrom('state'),
});

export type SquadPool = ReturnType<typeof toSquad>;

/** The squads that the member has paid for. The server's list may leave them out. */
const storedSquads = new UnfinishedItems<SquadPool>('squad');

function storeSquad(id: number, code: string): void {
  if (!id) return;
  void storedSquads.store(id, toSquad({ id, code }));
  storeJoinedPool(id);
}

const readList = async () => listOf('squads', toSquad)(requireReply(await api.getSquads()));

/** Returns the member's squads from the server's list, which may have only their ids. */
export const listSquads = async (): Promise<SquadPool[]> =>
  (await readList()).filter(({ id }) => id > 0);

/** Returns whether the server lists only other squads. One without an id could be this one. */
const isUnlisted = async (squadId: number): Promise<boolean> =>
  (await readList()).every(({ id }) => id > 0 && id !== squadId);

/** Returns the member's squads with their codes, the latest first. */
export async function readSquads(): Promise<SquadPool[]> {
  const listedSquads = await listSquads();
  const isMissing = ({ id }: SquadPool) => !listedSquads.some((one) => one.id === id);
  const unlistedSquads = await Promise.all(
    (await storedSquads.read()).filter(isMissing).map(async (squad) => {
      const ownSquad = await readOwnSquad(squad.id).catch(() => undefined);
      const isOver = ownSquad === null || (ownSquad && isPoolOver(ownSquad));
      if (isOver) void storedSquads.drop(squad.id);
      return isOver ? [] : squad;
    }),
  );
  return [...unlistedSquads.flat(), ...(await Promise.all(listedSquads.map(withCodeAndState)))];
}

async function withCodeAndState(squad: SquadPool): Promise<SquadPool> {
  if (squad.code || !squad.id) return squad;
  const ownSquad = await readOwnSquad(squad.id).catch(() => undefined);
  return ownSquad ? { ...squad, code: ownSquad.code, state: ownSquad.state } : squad;
}

interface SquadDraft {
  /** In US dollars. */
  fee: number;
  size: number;
  categoryId?: number;
}

/** The lowest fee that each member of a squad can pay, in US dollars. */
export const MIN_SQUAD_FEE = 0.5;
/** The fees to choose from, for each member. */
export const SQUAD_FEES = [MIN_SQUAD_FEE, 1, 1.5, 2];

async function createSquad({ fee, size, categoryId }: SquadDraft): Promise<MadeSquad> {
  const terms = { entry_fee: fee, required_members: size, category_id: categoryId };
  const squad = toSquad(requireSuccess(await api.createSquad(terms)));
  storeSquad(squad.id, squad.code);
  return toMadeSquad(squad, { fee, size });
}

/** Returns the new squad. It exists and is paid for, even if its code can't be loaded. */
const toMadeSquad = async (squad: SquadPool, { fee, size }: SquadDraft) => ({
  ...(await withCodeAndState(squad)),
  fee,
  size,
});

export type MadeSquad = Awaited<ReturnType<typeof toMadeSquad>>;

interface ActionOptions<Result, Args> {
  /** Opens the top-up if My Deposits is too low. */
  go: Navigate;
  /** The message if an error has none. */
  failure: string;
  /** The title of an alert, if the page has no place for the message. */
  alert?: string;
  /** As in `useAction`. */
  awayButton?: Once<[], Result>['awayButton'];
  onDone: (result: Result, args: [Args]) => void;
}

/**
 * Creates a squad. The member pays their own entry immediately, and only once even if a reply is
 * lost.
 */
export const useSquadCreation = ({
  awayButton,
  go,
  ...options
}: ActionOptions<MadeSquad, SquadDraft>) =>
  useAction(createSquad, {
    ...options,
    onFailure: (error, [{ fee }]) => offerTopUpIfShort(error, fee, go),
    once: {
      name: 'squad pool',
      describe: ({ fee }) => [`your $${fee.toFixed(2)} squad pool`, 'created'],
      list: listSquads,
      match(newEntries, draft) {
        // A friend's squad that the member has joined since is also new in the list.
        const isNewSquad = ({ id, isHost = true, fee = draft.fee, size = draft.size }: SquadPool) =>
          !storedSquads.find(id) && isHost && fee === draft.fee && size === draft.size;
        const squad = newEntries.find(isNewSquad);
        return squad && toMadeSquad(squad, draft);
      },
      mayMiss: true,
      awayButton,
    },
  });

/** Returns the id of the squad with this code, if the member is in it. */
export async function findSquad(code: string): Promise<number | undefined> {
  const squadCode = code.trim().toUpperCase();
  const match = (await readSquads()).find((squad) => squad.code.toUpperCase() === squadCode);
  if (match) storeSquad(match.id, squadCode);
  return match?.id;
}

/**
 * How long to wait for the fee of a squad that the member has just joined. Without it, the page
 * doesn't say what was paid.
 */
const PATIENCE_MS = 4_000;

/** A place in a squad that the member has just paid for. */
export interface SquadEntry {
  /** The squad's id, or 0 if the server doesn't send it. */
  id: number;
  /** In US dollars. Undefined if it is unknown. */
  paidFee: number | undefined;
}

const toEntry = async (id: number): Promise<SquadEntry> => {
  const pool = id ? withTimeout(readPool(id), PATIENCE_MS, undefined) : undefined;
  return { id, paidFee: (await pool?.catch(() => undefined))?.fee };
};

interface JoiningOptions extends ActionOptions<SquadEntry, string> {
  /** In US dollars, or 0 if it is unknown. */
  fee: number;
}

/**
 * Joins a squad by its code. The entry is paid immediately, so ask the member first. A member who
 * is already in the squad pays nothing.
 */
export const useSquadJoining = ({ fee, awayButton, go, ...options }: JoiningOptions) =>
  useAction(joinSquad, {
    ...options,
    onFailure: (error) => offerTopUpIfShort(error, fee, go),
    once: {
      name: 'squad entry',
      describe: (code) => [`your place in squad ${code}`, 'booked'],
      async check(code) {
        const id = await findSquad(code);
        return id ? toEntry(id) : undefined;
      },
      awayButton,
    },
  });

async function joinSquad(code: string): Promise<SquadEntry> {
  const reply: Wire = await api.joinSquadByCode(code).then(requireSuccess);
  const id = number(reply.squad_id);
  storeSquad(id, code.trim().toUpperCase());
  return toEntry(id);
}

const toSeat = recordOf({
  /** Empty if the place is free. */
  name: textFrom('name'),
  status: oneOf('status', 'empty', 'joined', 'pending'),
});

export type SquadSeat = ReturnType<typeof toSeat>;

const toSquadDetail = recordOf({
  code: textFrom('invite_code'),
  seats: listOf('members', toSeat),
  /** The same states as a quiz pool. */
  state: textFrom('state'),
});

async function readSquad(squadId: number) {
  return toSquadDetail(requireSuccess(await api.getSquadData(squadId)));
}

/** Returns the squad, or `null` if the member has no place in it. */
export async function readOwnSquad(squadId: number) {
  try {
    const squad = await readSquad(squadId);
    return { ...squad, state: squad.state || (await readRoundState(squadId)) };
  } catch (error) {
    if (!(error instanceof Refused)) throw error;
    if (error.reply.code === 'not_entered') return null;
    if ((await readMoment(squadId))?.phase === 'outside') return null;
    if (await isUnlisted(squadId).catch(() => false)) return null;
    throw error;
  }
}

const readMoment = (squadId: number) => readPoolMoment(squadId).catch(() => undefined);

/** Returns the state of a squad from its round, or "" if the round hasn't started. */
async function readRoundState(squadId: number): Promise<string> {
  const moment = await readMoment(squadId);
  if (moment?.phase === 'over') return 'finished';
  const isRunning =
    moment?.phase === 'countdown' || (moment?.phase === 'question' && moment.question);
  return isRunning ? 'active' : '';
}

const findStart = async (squadId: number) =>
  (await readRoundState(squadId)) === 'active' ? 'started' : undefined;

/** Starts the round, unless another member has already started it. */
async function startSquad(squadId: number): Promise<'started'> {
  try {
    requireSuccess(await api.startSquad(squadId));
  } catch (error) {
    if (!(error instanceof Refused && (await findStart(squadId)))) throw error;
  }
  return 'started';
}

/**
 * Starts the round of a squad. Its page opens the round automatically, so members who have left the
 * page get no message.
 */
export const useSquadStart = (squadId: number, onDone: () => void) =>
  useAction(() => startSquad(squadId), {
    alert: { refused: 'Cannot Start', failed: 'Error' },
    failure: 'Not enough members or already started',
    once: {
      name: `start of squad ${squadId}`,
      describe: () => ['your squad pool', 'started'],
      check: () => findStart(squadId),
      isQuiet: true,
    },
    onDone,
  });

/** Saves the squad's name, and returns it as the server saved it. */
export async function saveSquadName(squadId: number, name: string): Promise<string> {
  const reply: Wire = requireSuccess(await api.saveSquadGroup(squadId, name));
  return text(reply.group_name) || name;
}

const toSquadBattle = recordOf({
  id: numberFrom('id'),
  squad: textFrom('squad_name'),
  opponent: textFrom('opponent_name'),
  state: textFrom('state'),
  /** In US dollars. */
  wager: numberFrom('wager'),
  category: textFrom('category'),
});

export type SquadBattle = ReturnType<typeof toSquadBattle>;

export async function readSquadBattles(): Promise<SquadBattle[]> {
  return listOf('battles', toSquadBattle)(requireReply(await api.getSquadBattles()));
}
