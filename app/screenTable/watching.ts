/*
 * Maps the two learning route keys to screens that are imported on demand.
 */
import type { WatchingParams } from '@/utils/routes/watching';
import { type Screens, screen } from './row';

export const watchingScreens: Screens<WatchingParams> = {
  learn: screen(() => import('@/screens/watching/Learn')),
  'learn-video': screen(() => import('@/screens/watching/LearnVideo')),
};
