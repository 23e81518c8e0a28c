/*
 * Joins the route tables of all the areas into one lookup from route key to row. Each area keeps
 * its own table, and this is where they meet, so a new table takes effect once it is imported and
 * spread here.
 */
import type { RouteKey } from '../../utils/routes';
import { accountRoutes } from './account';
import { careersRoutes } from './careers';
import { chatRoutes } from './chat';
import { communityRoutes } from './community';
import { competeRoutes } from './compete';
import { competitionsRoutes } from './competitions';
import { contentRoutes } from './content';
import { coursesRoutes } from './courses';
import { diamondsRoutes } from './diamonds';
import { employerRoutes } from './employer';
import { growthRoutes } from './growth';
import { marketplaceRoutes } from './marketplace';
import { memberFrameRoutes } from './memberFrame';
import { merchantRoutes } from './merchant';
import { onboardingRoutes } from './onboarding';
import { quizzesRoutes } from './quizzes';
import { rewardsRoutes } from './rewards';
import type { Row } from './row';
import { sharingRoutes } from './sharing';
import { socialRoutes } from './social';
import { staffRoutes } from './staff';
import { studioRoutes } from './studio';
import { tasksRoutes } from './tasks';
import { walletRoutes } from './wallet';

/**
 * The Record type makes the compiler report a route key that no table supplies. It doesn't report
 * a key held by two tables: the later spread silently replaces the earlier row, so order matters
 * if keys ever overlap.
 */
export const ROUTES: Record<RouteKey, Row> = {
  ...memberFrameRoutes,
  ...onboardingRoutes,
  ...communityRoutes,
  ...chatRoutes,
  ...marketplaceRoutes,
  ...diamondsRoutes,
  ...sharingRoutes,
  ...coursesRoutes,
  ...careersRoutes,
  ...tasksRoutes,
  ...employerRoutes,
  ...staffRoutes,
  ...merchantRoutes,
  ...quizzesRoutes,
  ...walletRoutes,
  ...rewardsRoutes,
  ...competitionsRoutes,
  ...competeRoutes,
  ...socialRoutes,
  ...growthRoutes,
  ...studioRoutes,
  ...contentRoutes,
  ...accountRoutes,
};
