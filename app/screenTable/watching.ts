import type { WatchingParams } from '../../utils/routes/watching';
import { type Screens, screen, standard, withParams } from './row';

export const watchingScreens: Screens<WatchingParams> = {
  learn: screen(() => import('../../screens/watching/Learn'), standard),

  'learn-video': screen(() => import('../../screens/watching/LearnVideo'), withParams),
};
