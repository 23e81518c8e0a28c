import { area } from '@/local-server/kernel/area';
import { DAY } from '@/local-server/kernel/days';
import { byId, newId } from '@/local-server/kernel/ids';
import { idParam, numberParam, requiredText } from '@/local-server/kernel/params';
import { extraFields, isPlain } from '@/local-server/kernel/plain';
import { type MemberCall, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { newCode } from '@/local-server/kernel/secrets';
import type { World } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { isBlocked } from './chat/blocks';
import { nameFor } from './people/members';
import {
  type Contest,
  enterContest,
  guestsOf,
  isOver,
  isWaiting,
  openContest,
  phaseOf,
  seatOf,
  startContest,
} from './pools/contest';
import { botName, requireCash } from './pools/pot';
import { addPowerups } from './powerups';
import { drawQuestions } from './rounds/attempts';
import { CATEGORIES } from './rounds/bank';

/** A pool for friends. Its players and their money are in the contest with the same ID. */
interface Squad {
  id: number;
  /** Anyone with this code can join. */
  code: string;
  /** The names that members gave the squad, by member ID. */
  groups: Record<number, string>;
  /** The host has got the reward for playing with friends. */
  isRewarded?: boolean;
}

declare module '@/local-server/kernel/world' {
  interface State {
    squadPools: Squad[];
  }
}

/** A squad that isn't full by then is cancelled. */
const WAITS_MS = 7 * DAY;

/** Dollars. */
const FEES = [0.5, 1, 1.5, 2, 20, 50, 100, 150, 200];
const SIZES = [3, 4, 5, 6, 8, 10];

const contestOf = (world: World, { id }: Squad): Contest | undefined =>
  byId(world.state.pools.list, id);

/** Returns a squad and its contest. Throws if the caller is not in the squad. */
function squadFor({ world, caller }: MemberCall, id: number): [Squad, Contest] {
  const squad = byId(world.state.squadPools, id);
  const contest = squad && contestOf(world, squad);
  if (!contest || !seatOf(contest, caller.id)) {
    throw new Refusal('You are not in this squad.', '', extraFields({ code: 'not_entered' }));
  }
  return [squad, contest];
}

function createSquad({ world, caller }: MemberCall, params: Wire): Squad {
  const fee = numberParam(params, 'entry_fee') ?? 0;
  const size = numberParam(params, 'required_members') ?? 0;
  const categoryId = idParam(params, 'category_id');
  const category = byId(CATEGORIES, categoryId);
  if (!FEES.includes(fee)) throw new Refusal('This entry fee is not available.');
  if (!SIZES.includes(size)) throw new Refusal('This squad size is not available.');
  if (categoryId && !category) throw new Refusal('This category was not found.');
  requireCash(world, 'Pool', caller.id, fee * 100);
  const squad: Squad = { id: newId(world), code: `SQ-${newCode()}`, groups: {} };
  const contest = openContest(world, {
    id: squad.id,
    name: category ? `Squad Pool: ${category.name}` : 'Squad Pool',
    fee: fee * 100,
    startsAt: world.now() + WAITS_MS,
    size,
    hostId: caller.id,
    ...(category && { asked: drawQuestions(category.questions) }),
  });
  enterContest(world, contest, caller.id);
  world.state.squadPools.push(squad);
  return squad;
}

function joinSquad({ world, caller, pathParams }: MemberCall): Squad {
  const code = pathParams.code?.trim().toUpperCase();
  const squad = world.state.squadPools.find((one) => one.code === code);
  const contest = squad && contestOf(world, squad);
  // Members who are already in the squad can open it again without paying, even if its host has
  // blocked them.
  if (contest && seatOf(contest, caller.id)) return squad;
  if (!contest || isBlocked(world, contest.hostId ?? 0, caller.id)) {
    throw new Refusal('There is no squad with this code.');
  }
  if (phaseOf(contest, world.now()) !== 'open')
    throw new Refusal('This squad has already started.');
  enterContest(world, contest, caller.id);
  return squad;
}

/** Gives the host a power-up if a friend has played. */
function rewardHost(world: World, squad: Squad, contest: Contest): void {
  const { hostId } = contest;
  squad.isRewarded = true;
  if (hostId && guestsOf(contest).length > 0) addPowerups(world, hostId, 'skip', 1);
}

/**
 * Returns the places of a squad. If it was started before it was full, the free places show the
 * bots that will take them.
 */
function placesOf(world: World, contest: Contest, viewerId: number): Wire[] {
  const { id, seats, size = 0 } = contest;
  const takenPlaces = seats.map(({ userId, name }) => ({
    name: userId ? nameFor(world, userId, viewerId) : name,
    status: 'joined',
  }));
  const isStarting = !isWaiting(contest);
  const freePlaces = Array.from({ length: size - seats.length }, (_, index) =>
    isStarting ? { name: botName(id, index), status: 'pending' } : { name: '', status: 'empty' },
  );
  return [...takenPlaces, ...freePlaces];
}

/**
 * Returns whether this member has been in the squad for the longest time. That is its maker, unless
 * they have left.
 */
const isHost = ({ seats }: Contest, userId: number): boolean => seats[0]?.userId === userId;

const rpcRoutes: RpcRoutes = {
  '/squad/create/submit': member((call, params) => {
    const { id, code } = createSquad(call, params);
    return { success: true, squad_id: id, invite_code: code };
  }),

  '/squad/join/:code/submit': member((call) => ({ success: true, squad_id: joinSquad(call).id })),

  '/squad/join-code': member((call, params) => {
    const { world, caller } = call;
    const [{ code }, contest] = squadFor(call, idParam(params, 'squad_id'));
    return {
      success: true,
      invite_code: code,
      members: placesOf(world, contest, caller.id),
      ...extraFields({ state: phaseOf(contest, world.now()) }),
    };
  }),

  /**
   * Starts the squad. If it has already started, this succeeds for all its members until the round
   * is over.
   */
  '/squad/:id/start': member((call) => {
    const { world, caller, pathParams } = call;
    const [, contest] = squadFor(call, Number(pathParams.id));
    if (isOver(contest, world.now())) throw new Refusal('This squad’s round is over.');
    if (isPlain() && !isWaiting(contest)) throw new Refusal('This squad has already started.');
    if (isWaiting(contest) && !isHost(contest, caller.id)) {
      throw new Refusal(
        'The round starts when the squad is full, or when its host starts it. Until then, you can cancel your booking and get your entry back.',
      );
    }
    startContest(world, contest);
    return { success: true };
  }),

  '/squad/:id/save-group': member((call, params) => {
    const [squad] = squadFor(call, Number(call.pathParams.id));
    const name = requiredText(params, 'group_name', MAX_LENGTHS.name);
    squad.groups[call.caller.id] = name;
    return { success: true, group_name: name };
  }),

  '/api/squad-battle/list': member(() => ({
    success: true,
    battles: BATTLES.map(([squad_name, opponent_name, state, wager, category], index) => ({
      id: index + 1,
      squad_name,
      opponent_name,
      state,
      wager,
      category,
    })),
  })),

  '/api/squads': member(({ world, caller }) => {
    const squads = world.state.squadPools.flatMap((squad) => {
      const contest = contestOf(world, squad);
      if (!contest || !seatOf(contest, caller.id)) return [];
      return {
        id: squad.id,
        ...extraFields({
          invite_code: squad.code,
          name: squad.groups[caller.id] ?? contest.name,
          entry_fee: contest.fee / 100,
          required_members: contest.size,
          is_host: isHost(contest, caller.id),
          state: phaseOf(contest, world.now()),
        }),
      };
    });
    return { success: true, squads: squads.reverse() };
  }),
};

/** Examples to look at: squad battles can't be started yet. */
const BATTLES = [
  ['Ngong Road Owls', 'Kisumu Quick Minds', 'in_progress', 25, 'General Knowledge'],
  ['Mombasa Breakers', 'Eldoret Pacers', 'completed', 10, 'Sports'],
  ['Thika Thinkers', 'Nakuru Flamingos', 'pending', 0, ''],
] as const;

export default area({
  seed: () => ({ squadPools: [] }),
  rpcRoutes,
  catchUp(world) {
    for (const squad of world.state.squadPools) {
      const contest = contestOf(world, squad);
      if (!contest) continue;
      if (contest.settled && !squad.isRewarded) rewardHost(world, squad, contest);
    }
  },
});
