/*
 * Merges the tables of all areas into one, so that a page key is enough to find its row. The areas
 * hold import functions rather than the screens themselves, so building this table doesn't load
 * the screens that those functions import. A new area needs both an import here and a spread in
 * `SCREENS`.
 */
import type { RouteKey } from '@/utils/routes';
import { accountScreens } from './account';
import { activitiesScreens } from './activities';
import { assistantScreens } from './assistant';
import { badgesScreens } from './badges';
import { battlesScreens } from './battles';
import { bonusesScreens } from './bonuses';
import { careersScreens } from './careers';
import { chatScreens } from './chat';
import { coinShopScreens } from './coinShop';
import { communityScreens } from './community';
import { competeScreens } from './compete';
import { coursesScreens } from './courses';
import { diamondsScreens } from './diamonds';
import { directoryScreens } from './directory';
import { earningsScreens } from './earnings';
import { employerScreens } from './employer';
import { eventsScreens } from './events';
import { examsScreens } from './exams';
import { growthScreens } from './growth';
import { homeScreens } from './home';
import { megaEventsScreens } from './megaEvents';
import { memberProfileScreens } from './memberProfile';
import { merchantScreens } from './merchant';
import { missionsScreens } from './missions';
import { notificationsScreens } from './notifications';
import { onboardingScreens } from './onboarding';
import { ordersScreens } from './orders';
import { ownProfileScreens } from './ownProfile';
import { peerTasksScreens } from './peerTasks';
import { quizScreens } from './quiz';
import { quizMakingScreens } from './quizMaking';
import { quizPlayerScreens } from './quizPlayer';
import { readingScreens } from './reading';
import { rewardsScreens } from './rewards';
import type { Row } from './row';
import { sharingScreens } from './sharing';
import { shopsScreens } from './shops';
import { socialScreens } from './social';
import { staffScreens } from './staff';
import { studioScreens } from './studio';
import { tasksScreens } from './tasks';
import { teamsScreens } from './teams';
import { tournamentsScreens } from './tournaments';
import { walletScreens } from './wallet';
import { watchingScreens } from './watching';

/**
 * The type `Record<RouteKey, Row>` makes the compiler reject the table if a route key has no row,
 * for example after an area's spread is removed. It doesn't catch a key that two areas share:
 * object spread lets the later one win without an error, so a key should belong to one area. As
 * long as the keys differ, the order of the spreads has no effect, and the alphabetical order just
 * makes an area easy to find.
 */
export const SCREENS: Record<RouteKey, Row> = {
  ...accountScreens,
  ...activitiesScreens,
  ...assistantScreens,
  ...badgesScreens,
  ...battlesScreens,
  ...bonusesScreens,
  ...careersScreens,
  ...chatScreens,
  ...coinShopScreens,
  ...communityScreens,
  ...competeScreens,
  ...coursesScreens,
  ...diamondsScreens,
  ...directoryScreens,
  ...earningsScreens,
  ...employerScreens,
  ...eventsScreens,
  ...examsScreens,
  ...growthScreens,
  ...homeScreens,
  ...megaEventsScreens,
  ...memberProfileScreens,
  ...merchantScreens,
  ...missionsScreens,
  ...notificationsScreens,
  ...onboardingScreens,
  ...ordersScreens,
  ...ownProfileScreens,
  ...peerTasksScreens,
  ...quizScreens,
  ...quizMakingScreens,
  ...quizPlayerScreens,
  ...readingScreens,
  ...rewardsScreens,
  ...sharingScreens,
  ...shopsScreens,
  ...socialScreens,
  ...staffScreens,
  ...studioScreens,
  ...tasksScreens,
  ...teamsScreens,
  ...tournamentsScreens,
  ...walletScreens,
  ...watchingScreens,
};
