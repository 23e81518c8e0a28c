import { isRecord, text } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import type { RouteKey, RouteParams } from '@/utils/routes';

interface NotificationTarget {
  /** The screen's key from the notification. There may be no such screen. */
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

/** Returns the screen that a tapped notification opens. */
export function parseNotificationNavigation(data: unknown): NotificationTarget | undefined {
  if (!isRecord(data)) return undefined;
  const { screen, params, type } = data;
  if (typeof screen === 'string' && screen) {
    // A notification must not sign the member out.
    if (screen === 'logout') return undefined;
    return { screen, params: isRecord(params) ? params : undefined };
  }
  return { screen: lookUp(SCREENS, text(type)) ?? 'notifications', params: undefined };
}
