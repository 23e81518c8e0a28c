import { offerRecorder } from '../../services/recording';
import type { ReadingParams } from '../../utils/routes/reading';
import { type Frame, type Screens, screen, standard, withParams } from './row';

const withOfferedRecorder = (frame: Frame) => ({
  ...withParams(frame),
  onRecReady: offerRecorder,
});

export const readingScreens: Screens<ReadingParams> = {
  'news-page': screen(() => import('../../screens/reading/News'), standard),
  news: screen(() => import('../../screens/reading/News'), standard),

  'blog-detail': screen(() => import('../../screens/reading/BlogDetail'), withOfferedRecorder),

  'creator-tips': screen(() => import('../../screens/reading/CreatorTips'), standard),

  industries: screen(() => import('../../screens/reading/Industries'), standard),

  'transformation-stories': screen(() => import('../../screens/reading/Stories'), standard),
};
