import { toServerTime } from '../../utils/time';
import { area, type Past } from '../kernel/area';
import { newId } from '../kernel/ids';
import { choiceParam } from '../kernel/params';
import { member, type RpcRoutes } from '../kernel/routes';
import type { World } from '../kernel/world';

export const KINDS = [
  'diamond',
  'offer',
  'redemption',
  'quiz',
  'course',
  'certification',
  'invitation',
  'order',
  'shop_order',
  'work',
  'work_review',
  'system',
] as const;

export type NotificationKind = (typeof KINDS)[number];

/** The kinds that a member can switch off; account and security notices always come through. */
const SWITCHES = [
  ['diamond', 'Diamonds earned and received'],
  ['offer', 'New offers near you'],
  ['redemption', 'Redemptions'],
  ['quiz', 'Quizzes'],
  ['course', 'Courses'],
  ['certification', 'Agent certification'],
] as const;

export interface Notification {
  id: number;
  userId: number;
  kind: NotificationKind;
  title: string;
  body: string;
  at: number;
  read: boolean;
}

declare module '../kernel/world' {
  interface State {
    notifications: {
      list: Notification[];
      off: { userId: number; kind: NotificationKind }[];
    };
  }
}

export function notify(
  world: World,
  userId: number,
  kind: NotificationKind,
  title: string,
  body = '',
): void {
  const id = newId(world);
  const at = world.now();
  world.state.notifications.list.push({ id, userId, kind, title, body, at, read: false });
}

/** The one set behind the bell and the inbox: the member's own, without the kinds that are off. */
function inboxOf(world: World, userId: number): Notification[] {
  const { list, off } = world.state.notifications;
  const hidden = off.filter((entry) => entry.userId === userId).map((entry) => entry.kind);
  return list
    .filter((entry) => entry.userId === userId && !hidden.includes(entry.kind))
    .sort((a, b) => b.at - a.at || b.id - a.id);
}

function inboxReply(world: World, userId: number) {
  const notifications = inboxOf(world, userId).map(({ id, kind, title, body, at, read }) => {
    return { id, kind, title, body, created_at: toServerTime(at), read };
  });
  return { success: true, notifications };
}

function switchesReply(world: World, userId: number) {
  const { off } = world.state.notifications;
  const kinds = SWITCHES.map(([kind, label]) => {
    const enabled = !off.some((entry) => entry.userId === userId && entry.kind === kind);
    return { kind, label, enabled };
  });
  return { success: true, kinds };
}

const routes: RpcRoutes = {
  '/notifications/unread-count': member(({ world, caller }) => ({
    success: true,
    count: inboxOf(world, caller.id).filter((entry) => !entry.read).length,
  })),

  '/api/v1/community/notifications': member(({ world, caller }) => inboxReply(world, caller.id)),

  '/api/v1/community/notifications/read-all': member(({ world, caller }) => {
    for (const entry of inboxOf(world, caller.id)) entry.read = true;
    return inboxReply(world, caller.id);
  }),

  '/api/v1/community/notifications/prefs': member(({ world, caller }) =>
    switchesReply(world, caller.id),
  ),

  '/api/v1/community/notifications/prefs/set': member(({ world, caller }, params) => {
    const kind = choiceParam(
      params,
      'kind',
      SWITCHES.map(([name]) => name),
    );
    const { notifications } = world.state;
    notifications.off = notifications.off.filter(
      (entry) => entry.userId !== caller.id || entry.kind !== kind,
    );
    if (!params.enabled) notifications.off.push({ userId: caller.id, kind });
    return switchesReply(world, caller.id);
  }),
};

const told = (daysAgo: number, kind: NotificationKind, title: string, body: string): Past => [
  daysAgo,
  (world) => notify(world, 11, kind, title, body),
];

export default area({
  seed: () => ({ notifications: { list: [], off: [] } }),
  past: [
    told(3, 'system', 'New sign-in', 'Your account was opened on another phone.'),
    told(2.5, 'quiz', 'New quiz: Counties of Kenya', 'One diamond for every right answer.'),
    told(2, 'course', 'Your next lesson is waiting', 'Setting a fair price'),
    [
      1,
      ({ state }) => {
        for (const notice of state.notifications.list) notice.read = true;
      },
    ],
    told(0.8, 'offer', 'KSh 400 off at Nyota Hair & Beauty', 'Knotless braids, for 60 diamonds.'),
  ],
  routes,
});
