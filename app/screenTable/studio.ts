/*
 * Maps the studio route keys to their screens and connects some of them with the recorder and with
 * each other. The record page and the challenge page get a function of the recording service as
 * onRecReady, and the clip editor gets a way forward to the member's clips. These props are built
 * from what the row is given, so the screens don't have to know the route keys.
 */
import { armRecorder, offerRecorder } from '@/services/videos/recording';
import type { StudioParams } from '@/utils/routes/studio';
import { type Screens, screen } from './row';

/**
 * The list of contests and the page of one contest are the same screen, under two keys.
 */
const contests = () => import('@/screens/studio/contests/ContestsScreen');

export const studioScreens: Screens<StudioParams> = {
  studio: screen(() => import('@/screens/studio/CreatorStudioScreen'), { isWide: true }),
  'studio-feed': screen(() => import('@/screens/studio/feed/CreatorFeedScreen')),
  'studio-record': screen(() => import('@/screens/studio/record/RecordScreen'), {
    // The page of a task knows no topic, so the recorder keeps the one that was chosen before.
    props: ({ params }) => ({
      onRecReady: params.taskId === undefined ? armRecorder : offerRecorder,
    }),
  }),
  'studio-my-clips': screen(() => import('@/screens/studio/clips/MyClipsScreen')),
  'studio-clip': screen(() => import('@/screens/studio/clips/ClipPlayerScreen')),
  'studio-edit-clip': screen(() => import('@/screens/studio/editor/EditClipScreen'), {
    // Saving leads on to studio-my-clips. The two finishedKeys are the pages a member may have
    // come through to reach the editor, so a renamed route key must be changed here too.
    props: ({ onForward }) => ({ onSaved: () => onForward('studio-my-clips') }),
    finishedKeys: ['studio-record', 'studio-clip'],
  }),
  'studio-perf-test': screen(() => import('@/screens/studio/perfTest/PerfTestScreen')),
  'studio-challenges': screen(() => import('@/screens/studio/challenges/ChallengesScreen')),
  'studio-challenge-detail': screen(
    () => import('@/screens/studio/challenges/StudioChallengeDetailScreen'),
    { props: () => ({ onRecReady: armRecorder }) },
  ),
  'studio-contests': screen(contests),
  'studio-contest-detail': screen(contests),
  'studio-profile': screen(() => import('@/screens/studio/creators/CreatorProfileScreen')),
  'studio-public-profile': screen(() => import('@/screens/studio/creators/PublicProfileScreen')),
  'studio-ranking': screen(() => import('@/screens/studio/creators/CreatorRankingScreen')),
  'creator-wallet': screen(() => import('@/screens/studio/creators/CreatorWalletScreen')),
  'creator-challenge': screen(
    () => import('@/screens/studio/creatorChallenge/CreatorChallengeScreen'),
  ),
  'submit-proof': screen(() => import('@/screens/studio/creatorChallenge/SubmitProofScreen')),
};
