import type { None } from './params';

export interface NotificationsParams {
  'community-notifications': None;
}
