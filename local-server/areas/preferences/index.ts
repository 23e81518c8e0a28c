import { list, type Wire } from '../../../utils/json';
import { area } from '../../kernel/area';
import { member, Refusal, type RpcRoutes } from '../../kernel/routes';
import { type Group, SWITCHES, type Switches, setSwitches, switchesOf } from './switches';

interface TalentPool {
  open_to_opportunities: boolean;
  work_types: string[];
  work_modes: string[];
}

declare module '../../kernel/world' {
  interface State {
    /** The work that members are looking for, by user id. */
    talentPool: Record<number, TalentPool>;
  }
}

const WORK_TYPES = ['full_time', 'part_time', 'freelance', 'contract', 'internship'];
const WORK_MODES = ['remote', 'onsite', 'hybrid'];

/** Makes a route that saves the switches of these groups, and ignores all other params. */
const keep = (...groups: Group[]) => {
  const known: Switches = Object.assign({}, ...groups.map((group) => SWITCHES[group]));
  return member(({ world, caller }, params) => {
    const sent = Object.entries(params).filter(([key]) => Object.hasOwn(known, key));
    if (sent.some(([, value]) => typeof value !== 'boolean')) {
      throw new Refusal('invalid_params', 'A switch is either on or off.');
    }
    setSwitches(world, caller.id, Object.fromEntries(sent) as Switches);
    return { success: true };
  });
};

function chosen(params: Wire, name: string, known: readonly string[]): string[] {
  const wanted = [...new Set(list(params[name]))];
  const found = wanted.filter((one): one is string => known.some((key) => key === one));
  if (found.length < wanted.length || !Array.isArray(params[name])) {
    throw new Refusal('invalid_params', 'There is no such kind of work.');
  }
  return found;
}

const routes: RpcRoutes = {
  '/api/settings/prefs': member(({ world, caller }) => {
    const now = (group: Group) => switchesOf(world, caller.id, group);
    return {
      success: true,
      notification: now('notification'),
      activity: now('activity'),
      comm: now('comm'),
      privacy: now('privacy'),
      talent_pool: world.state.talentPool[caller.id] ?? {
        open_to_opportunities: false,
        work_types: [],
        work_modes: [],
      },
      // The older inbox reads its switches outside the groups.
      ...now('inbox'),
    };
  }),

  '/settings/notifications': keep('notification', 'activity', 'inbox'),
  '/settings/comm-preferences': keep('comm'),
  '/settings/privacy': keep('privacy'),

  '/settings/talent-pool': member(({ world, caller }, params) => {
    const { open_to_opportunities } = params;
    if (typeof open_to_opportunities !== 'boolean') {
      throw new Refusal('invalid_params', 'A switch is either on or off.');
    }
    world.state.talentPool[caller.id] = {
      open_to_opportunities,
      work_types: chosen(params, 'work_types', WORK_TYPES),
      work_modes: chosen(params, 'work_modes', WORK_MODES),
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
  routes,
});
