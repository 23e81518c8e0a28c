import type { World } from '@/local-server/kernel/world';

/** Switches by name. The values here are the defaults. */
export type Switches = Readonly<Record<string, boolean>>;

declare module '@/local-server/kernel/world' {
  interface State {
    /** Only the switches that a member has changed, by user id and name. */
    switches: Record<number, Switches>;
  }
}

const switchedOn = <Prefix extends string, Name extends string>(prefix: Prefix, ...names: Name[]) =>
  Object.fromEntries(names.map((name) => [prefix + name, true])) as Record<
    `${Prefix}${Name}`,
    boolean
  >;

/** Each name is in only one group. */
export const SWITCHES = {
  activity: switchedOn(
    'notif_',
    'rewards',
    'gifts',
    'streaks',
    'battles',
    'pools',
    'squads',
    'spills',
    'polls',
    'dares',
    'tasks',
    'referrals',
    'badges',
  ),
  notification: {
    ...switchedOn('email_', 'quiz_results', 'promotions', 'weekly_digest', 'friend_activity'),
    ...switchedOn(
      'inapp_',
      'quiz_results',
      'achievements',
      'friend_activity',
      'system',
      'promotions',
    ),
  },
  /** The switches of the older inbox. */
  inbox: {
    ...switchedOn('push_', 'task', 'money', 'test', 'badge', 'account'),
    ...switchedOn('email_', 'task', 'money', 'test', 'badge', 'account'),
    dnd_enabled: false,
  },
  comm: {
    comm_email_enabled: true,
    comm_sms_enabled: false,
    comm_whatsapp_enabled: false,
    comm_push_enabled: true,
  },
  privacy: {
    public_profile: true,
    show_leaderboard: true,
    activity_status: true,
    quiz_history: true,
    challenge_invites: true,
  },
} satisfies Record<string, Switches>;

export type Group = keyof typeof SWITCHES;

export type NoticeSwitch = keyof typeof SWITCHES.activity | keyof typeof SWITCHES.notification;

export const switchesOf = (world: World, userId: number, group: Group): Switches => {
  const saved = world.state.switches[userId] ?? {};
  return Object.fromEntries(
    Object.entries(SWITCHES[group]).map(([key, defaultValue]) => [key, saved[key] ?? defaultValue]),
  );
};

export function setSwitches(world: World, userId: number, changes: Switches): void {
  const { switches } = world.state;
  switches[userId] = { ...switches[userId], ...changes };
}

/** Returns whether a member allows others to see or do what a privacy switch is about. */
export const allows = (
  world: World,
  userId: number,
  name: keyof typeof SWITCHES.privacy,
): boolean => world.state.switches[userId]?.[name] ?? SWITCHES.privacy[name];
