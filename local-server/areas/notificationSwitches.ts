/*
 * Stores which notification switches each member has changed and reports all switches in the
 * groups that the settings pages expect. Only changes are stored; defaults are filled in on
 * reading, so a member without a record simply gets the defaults.
 */
import { area } from '../kernel/area';
import { member, Refusal } from '../kernel/routes';

type Switches = Record<string, boolean>;

declare module '../kernel/world' {
  interface State {
    /** What each member chose, by the name of the switch; the others stand as they did at first. */
    notificationSwitches: Record<number, Switches>;
  }
}

/**
 * Turns a prefix and names separated by spaces into switches that are on: `push_` with "task
 * money" gives `push_task` and `push_money`.
 */
const on = (prefix: string, names: string): Switches =>
  Object.fromEntries(names.split(' ').map((name) => [prefix + name, true]));

const ACTIVITY = on(
  'notif_',
  'rewards gifts streaks battles pools squads spills polls dares tasks referrals badges',
);
const NOTIFICATION = {
  ...on('email_', 'quiz_results promotions weekly_digest friend_activity'),
  ...on('inapp_', 'quiz_results achievements friend_activity system promotions'),
  push_enabled: true,
};
/** Those of the older inbox stand beside the groups. */
const INBOX: Switches = {
  ...on('push_', 'task money test badge account'),
  ...on('email_', 'task money test badge account'),
  dnd_enabled: false,
};
/**
 * Serves both as the defaults and as the list of names that may be stored.
 */
const ALL: Switches = { ...ACTIVITY, ...NOTIFICATION, ...INBOX };

export default area({
  seed: () => ({ notificationSwitches: {} }),
  routes: {
    '/api/settings/prefs': member(({ world, caller }) => {
      const chosen = world.state.notificationSwitches[caller.id] ?? {};
      // `??` passes over missing values only, so a stored false wins over a default of true.
      const now = (group: Switches): Switches =>
        Object.fromEntries(
          Object.keys(group).map((key) => [key, chosen[key] ?? ALL[key] ?? false]),
        );
      return {
        success: true,
        notification: now(NOTIFICATION),
        activity: now(ACTIVITY),
        ...now(INBOX),
      };
    }),

    '/settings/notifications': member(({ world, caller }, params) => {
      const sent = Object.entries(params).filter(([key]) => Object.hasOwn(ALL, key));
      // One wrong value refuses the whole request before anything is stored. Unknown names were
      // dropped above and don't count.
      if (sent.some(([, value]) => typeof value !== 'boolean')) {
        throw new Refusal('invalid_params', 'A switch is either on or off.');
      }
      const all = world.state.notificationSwitches;
      // Merges into earlier choices, so a client can send just the switch that changed.
      all[caller.id] = { ...all[caller.id], ...(Object.fromEntries(sent) as Switches) };
      return { success: true };
    }),
  },
});
