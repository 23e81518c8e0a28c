import { offerRecorder, recording } from '../../services/recording';
import type { Forward } from '../../utils/routes';
import type { StudioParams } from '../../utils/routes/studio';
import { useStore } from '../../utils/store';
import { type Frame, type Screens, screen, standard, withParams, withRecorder } from './row';

const withRecorderControls = (frame: Frame) => ({
  ...withRecorder(frame),
  // The page of a task doesn't know of the topic that led to it.
  ...(frame.params.taskId !== undefined && { onRecReady: offerRecorder }),
  restored: frame.restored,
  onReplace: frame.replace as Forward,
});

const useRecorder = () => ({
  isGlobalRecording: useStore(recording, (state) => state.isGlobalRecording),
});

const contests = screen(() => import('../../screens/studio/contests/ContestsScreen'), withParams);

export const studioScreens: Screens<StudioParams> = {
  studio: screen(() => import('../../screens/studio/CreatorStudioScreen'), standard),

  'studio-feed': screen(() => import('../../screens/studio/feed/CreatorFeedScreen'), standard),

  'studio-record': screen(
    () => import('../../screens/studio/record/RecordScreen'),
    withRecorderControls,
    { useLive: useRecorder },
  ),

  'studio-my-clips': screen(() => import('../../screens/studio/clips/MyClipsScreen'), standard),

  'studio-clip': screen(() => import('../../screens/studio/clips/ClipPlayerScreen'), withParams),

  'studio-edit-clip': screen(
    () => import('../../screens/studio/editor/EditClipScreen'),
    (frame) => ({
      ...withParams(frame),
      onSaved: () => frame.forward('studio-my-clips', {}, ['studio-record', 'studio-clip']),
    }),
  ),

  'studio-perf-test': screen(
    () => import('../../screens/studio/perfTest/PerfTestScreen'),
    standard,
  ),

  'studio-challenges': screen(
    () => import('../../screens/studio/challenges/ChallengesScreen'),
    standard,
  ),
  'studio-challenge-detail': screen(
    () => import('../../screens/studio/challenges/StudioChallengeDetailScreen'),
    withRecorder,
  ),

  'studio-contests': contests,
  'studio-contest-detail': contests,

  'studio-profile': screen(
    () => import('../../screens/studio/creators/CreatorProfileScreen'),
    standard,
  ),
  'studio-public-profile': screen(
    () => import('../../screens/studio/creators/PublicProfileScreen'),
    withParams,
  ),

  'studio-ranking': screen(
    () => import('../../screens/studio/creators/CreatorRankingScreen'),
    standard,
  ),

  'creator-wallet': screen(
    () => import('../../screens/studio/creators/CreatorWalletScreen'),
    standard,
  ),

  'creator-challenge': screen(
    () => import('../../screens/studio/creatorChallenge/CreatorChallengeScreen'),
    standard,
  ),

  'submit-proof': screen(
    () => import('../../screens/studio/creatorChallenge/SubmitProofScreen'),
    withParams,
  ),
};
