/*
 * Ties the news, blog and story pages to lazily loaded screens. The blog page alone gets a prop of
 * its own.
 */
import { offerRecorder } from '@/services/videos/recording';
import type { ReadingParams } from '@/utils/routes/reading';
import { type Screens, screen } from './row';

export const readingScreens: Screens<ReadingParams> = {
  'news-page': screen(() => import('@/screens/reading/News')),
  news: screen(() => import('@/screens/reading/News')),
  'blog-detail': screen(() => import('@/screens/reading/BlogDetail'), {
    // Hands over the function itself, for the screen to call.
    props: () => ({ onRecReady: offerRecorder }),
  }),
  'creator-tips': screen(() => import('@/screens/reading/CreatorTips')),
  industries: screen(() => import('@/screens/reading/Industries')),
  'transformation-stories': screen(() => import('@/screens/reading/Stories')),
};
