/*
 * Ties the notifications page to its lazily loaded screen, with the usual props.
 */
import type { NotificationsParams } from '@/utils/routes/notifications';
import { type Screens, screen } from './row';

export const notificationsScreens: Screens<NotificationsParams> = {
  'community-notifications': screen(() => import('@/screens/notifications/Notifications')),
};
