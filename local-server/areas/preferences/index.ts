/*
 * Serves the settings pages: one route reads all preferences of the caller, and the others each
 * save a part of them. Switches are stored as changes on top of the defaults in `SWITCHES`, while
 * the talent pool record is replaced as a whole on each save. Values are checked before anything
 * is written, so a refused call leaves the saved preferences as they were.
 */
import { area } from '@/local-server/kernel/area';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { list, type Wire } from '@/utils/json';
import { type Group, SWITCHES, type Switches, setSwitches, switchesOf } from './switches';

interface TalentPool {
  open_to_opportunities: boolean;
  work_types: string[];
  work_modes: string[];
}

declare module '@/local-server/kernel/world' {
  interface State {
    /** The work that members are looking for, by user id. */
    talentPool: Record<number, TalentPool>;
  }
}

const WORK_TYPES = ['full_time', 'part_time', 'freelance', 'contract', 'internship'];
const WORK_MODES = ['remote', 'onsite', 'hybrid'];

/** Makes a route that saves the switches of these groups, and ignores all other params. */
const switchesRoute = (...groups: Group[]) => {
  // Only the keys matter here: they decide which params this route accepts. `Object.hasOwn` keeps
  // inherited names such as `toString` from passing as switches.
  const switches: Switches = Object.assign({}, ...groups.map((group) => SWITCHES[group]));
  return member(({ world, caller }, params) => {
    const changes = Object.entries(params).filter(([key]) => Object.hasOwn(switches, key));
    // One bad value refuses the whole call, so switches are never saved in part.
    if (changes.some(([, value]) => typeof value !== 'boolean')) {
      throw new Refusal('invalid_params', 'A switch is either on or off.');
    }
    setSwitches(world, caller.id, Object.fromEntries(changes) as Switches);
    return { success: true };
  });
};

function choicesParam(params: Wire, name: string, options: readonly string[]): string[] {
  // Repeated values are dropped first, so that the length comparison below finds only unknown
  // ones: ['remote', 'remote'] passes as one choice, but ['remote', 'spy'] leaves 1 of 2 and is
  // refused. An empty array is valid, a missing param is not.
  const values = [...new Set(list(params[name]))];
  const choices = values.filter((one): one is string => options.some((key) => key === one));
  if (choices.length < values.length || !Array.isArray(params[name])) {
    throw new Refusal('invalid_params', 'There is no such kind of work.');
  }
  return choices;
}

const rpcRoutes: RpcRoutes = {
  '/api/settings/prefs': member(({ world, caller }) => {
    const switchesIn = (group: Group) => switchesOf(world, caller.id, group);
    return {
      success: true,
      notification: switchesIn('notification'),
      activity: switchesIn('activity'),
      comm: switchesIn('comm'),
      privacy: switchesIn('privacy'),
      talent_pool: world.state.talentPool[caller.id] ?? {
        open_to_opportunities: false,
        work_types: [],
        work_modes: [],
      },
      // The older inbox reads its switches outside the groups.
      ...switchesIn('inbox'),
    };
  }),

  '/settings/notifications': switchesRoute('notification', 'activity', 'inbox'),
  '/settings/comm-preferences': switchesRoute('comm'),
  '/settings/privacy': switchesRoute('privacy'),

  '/settings/talent-pool': member(({ world, caller }, params) => {
    const { open_to_opportunities } = params;
    if (typeof open_to_opportunities !== 'boolean') {
      throw new Refusal('invalid_params', 'A switch is either on or off.');
    }
    // Both lists are checked while the new record is being built, before it is assigned, so a
    // refusal keeps the old record.
    world.state.talentPool[caller.id] = {
      open_to_opportunities,
      work_types: choicesParam(params, 'work_types', WORK_TYPES),
      work_modes: choicesParam(params, 'work_modes', WORK_MODES),
    };
    return { success: true };
  }),
};

export default area({
  seed: () => ({
    switches: {},
    talentPool: {
      11: { open_to_opportunities: true, work_types: ['part_time'], work_modes: ['hybrid'] },
    },
  }),
  rpcRoutes,
});
