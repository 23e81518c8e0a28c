import { useEffect, useEffectEvent } from 'react';
import { api } from '@/api/backend';
import { onNotificationTap } from '@/platform/notificationTaps';
import { parseNotificationNavigation } from '@/services/notificationTarget';
import type { RouteParams } from '@/utils/routes';
import { linkTarget } from './linkRules';
import { followLinks } from './links';
import type { Destination } from './navigator';

/** A notification that arrived longer ago than this opens nothing. */
const FRESH_MS = 60_000;

/** Turns opened links and tapped notifications into steps of the navigator. */
export function useLinks(openTarget: (target: Destination, params?: RouteParams) => void): void {
  const handleDeepLink = useEffectEvent((url: string) => {
    const target = linkTarget(url);
    if (!target) return;
    if (target.agent) api.registerReferralAttribution(target.agent).catch(() => undefined);
    openTarget(target.key, target.params);
  });
  const handleTap = useEffectEvent((data: unknown, age: number) => {
    const target = parseNotificationNavigation(data);
    // The notification may contain any key. Without such a screen, the not-found page opens.
    if (target && age <= FRESH_MS) openTarget(target.screen as Destination, target.params);
  });
  useEffect(() => followLinks((url) => handleDeepLink(url)), []);
  useEffect(() => onNotificationTap((data, age) => handleTap(data, age)), []);
}
