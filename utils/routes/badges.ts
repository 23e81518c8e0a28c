import type { Id, None } from './params';

type Badge = { badgeId: Id; badgeName?: string };

type BadgeEarned = Partial<Badge> & {
  badgeLevel?: string;
  badgeIcon?: string;
  badgeColor?: string;
  score?: number;
  description?: string;
};

export interface BadgesParams {
  badges: None;
  'badge-detail': { badgeId: Id };
  'badge-test': Badge;
  'badge-purchase': Badge;
  'badge-earned': BadgeEarned;
}
