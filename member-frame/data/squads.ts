import { api } from '../../api/backend';
import { count, flag, listOf, oneOf, recordOf, words } from '../../api/fields';
import { number, text, type Wire } from '../../utils/json';
import { answered, Refused, succeeded } from '../../utils/reply';
import type { Once } from '../kit/once';
import { useAction } from '../kit/useAction';

/** A quiz pool for friends, who join it by its code. It is played as the pool of the same id. */
const toSquad = recordOf({
  id: count('squad_id'),
  /** Invites others; empty when the server didn't tell it. */
  code: words(['code', 'invite_code']),
  name: words('name'),
  /** What each member pays, in US dollars. */
  fee: count('entry_fee'),
  /** How many play. */
  size: count('required_members'),
  /** The member can start it before it is full. */
  isHost: flag('is_host'),
  /** As that of a quiz pool. */
  state: words('state'),
});

export type SquadPool = ReturnType<typeof toSquad>;

/** The member's own, the latest first. */
export async function readSquads(): Promise<SquadPool[]> {
  return listOf('squads', toSquad)(answered(await api.getSquads()));
}

interface SquadDraft {
  /** In US dollars. */
  fee: number;
  size: number;
  categoryId?: number;
  /** Stands on the list of pools, also for who has no invitation. */
  isOpen?: boolean;
}

/** What a squad of friends usually costs each of them, in US dollars. */
export const SQUAD_FEES = [0.5, 1, 1.5, 2];

async function createSquad({ fee, size, categoryId, isOpen }: SquadDraft): Promise<SquadPool> {
  const terms = {
    entry_fee: fee,
    required_members: size,
    category_id: categoryId,
    ...(isOpen && { open_to_all: true }),
  };
  const squad = toSquad(succeeded(await api.createSquad(terms)));
  const made = { ...squad, fee, size, isHost: true };
  if (made.code || !made.id) return made;
  // It is made and paid, whether its code can be read or not.
  const read = await readSquad(made.id).catch(() => undefined);
  return { ...made, code: read?.code ?? '' };
}

interface Telling<Made, Asked> {
  /** For a failure without words of its own. */
  failure: string;
  /** The title of an alert, where the page has no place for the words. */
  alert?: string;
  /** As in `useAction`. */
  open?: Once<[], Made>['open'];
  done: (made: Made, asked: [Asked]) => void;
}

/** Opens a squad; the entry of its maker is taken at once, and only once whatever gets lost. */
export const useSquadCreation = ({ open, ...telling }: Telling<SquadPool, SquadDraft>) =>
  useAction(createSquad, {
    ...telling,
    once: {
      name: 'squad pool',
      told: ({ fee }) => [`your $${fee.toFixed(2)} squad pool`, 'created'],
      look: readSquads,
      find: (fresh, { fee, size }) =>
        fresh.find((made) => made.isHost && made.fee === fee && made.size === size),
      open,
    },
  });

/** The squad with that code, if the member is in it. */
export async function findSquad(code: string): Promise<number | undefined> {
  const typed = code.trim().toUpperCase();
  return (await readSquads()).find((squad) => squad.code.toUpperCase() === typed)?.id;
}

/**
 * Joins by code and hands back the squad's id, 0 when the server doesn't tell it. The entry is taken
 * at once, so the member is asked before. Who is in the squad already pays nothing.
 */
export const useSquadJoining = ({ open, ...telling }: Telling<number, string>) =>
  useAction(joinSquad, {
    ...telling,
    once: {
      name: 'squad entry',
      told: (code) => [`your entry to the squad ${code}`, 'made'],
      ask: findSquad,
      open,
    },
  });

async function joinSquad(code: string): Promise<number> {
  const reply: Wire = await api.joinSquadByCode(code).then(succeeded);
  return number(reply.squad_id);
}

const toPlace = recordOf({
  /** Empty while nobody has it. */
  name: words('name'),
  status: oneOf('status', 'empty', 'joined', 'pending'),
});

export type SquadPlace = ReturnType<typeof toPlace>;

const toHeld = recordOf({
  code: words('invite_code'),
  places: listOf('members', toPlace),
  /** As that of a quiz pool. */
  state: words('state'),
});

async function readSquad(squadId: number) {
  return toHeld(succeeded(await api.getSquadData(squadId)));
}

/** None for who has no place in it, or no longer. */
export async function readOwnSquad(squadId: number) {
  try {
    return await readSquad(squadId);
  } catch (error) {
    if (error instanceof Refused && error.code === 'not_entered') return null;
    throw error;
  }
}

/** Whether there is a result. */
export const isPlayed = ({ state }: { state: string }): boolean =>
  state !== '' && !['upcoming', 'open', 'active'].includes(state);

/** Starts the round; once it has started, every member is let in by this too. */
export const startSquad = async (squadId: number) => succeeded(await api.startSquad(squadId));

/** Hands back the name as the server has saved it. */
export async function saveGroup(squadId: number, name: string): Promise<string> {
  const reply: Wire = succeeded(await api.saveSquadGroup(squadId, name));
  return text(reply.group_name) || name;
}

const toSquadBattle = recordOf({
  id: count('id'),
  squad: words('squad_name'),
  opponent: words('opponent_name'),
  state: words('state'),
  /** In US dollars. */
  wager: count('wager'),
  category: words('category'),
});

export type SquadBattle = ReturnType<typeof toSquadBattle>;

export async function readSquadBattles(): Promise<SquadBattle[]> {
  return listOf('battles', toSquadBattle)(answered(await api.getSquadBattles()));
}
