import { isRecord, text } from '../utils/json';
import type { RouteKey, RouteParams } from '../utils/routes';

interface NotificationTarget {
  /** A key as the notification names it: there may be no such screen. */
  screen: string;
  params: RouteParams | undefined;
}

const SCREENS: Readonly<Record<string, RouteKey>> = {
  daily_reward: 'rewards',
  gift_box: 'gifts',
  referral: 'referral',
  quiz: 'quiz',
  wallet: 'wallet',
};

/** Where a tapped notification leads, from its data. */
export function parseNotificationNavigation(data: unknown): NotificationTarget | undefined {
  if (!isRecord(data)) return undefined;
  const { screen, params, type } = data;
  if (typeof screen === 'string' && screen) {
    // Nobody is signed out from outside.
    if (screen === 'logout') return undefined;
    return { screen, params: isRecord(params) ? params : undefined };
  }
  const kind = text(type);
  const known = Object.hasOwn(SCREENS, kind) ? SCREENS[kind] : undefined;
  return { screen: known ?? 'notifications', params: undefined };
}
