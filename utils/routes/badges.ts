/*
 * Types the params of the badge screens for ScreenParams.
 */
import type { Id, NoParams } from './params';

type Badge = { badgeId: Id; badgeName?: string };

/**
 * Partial makes even the id optional here, so Navigate accepts 'badge-earned' without params.
 */
type BadgeEarned = Partial<Badge> & {
  badgeLevel?: string;
  badgeIcon?: string;
  badgeColor?: string;
  score?: number;
  description?: string;
};

export interface BadgesParams {
  badges: NoParams;
  'badge-detail': { badgeId: Id };
  'badge-test': Badge;
  'badge-purchase': Badge;
  'badge-earned': BadgeEarned;
}
