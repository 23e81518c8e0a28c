import {
  globalSeconds,
  recording,
  startRecording,
  stopRecording,
  togglePause,
} from '../../services/recording';
import type { StudioKey } from '../../utils/routes';
import { useStore } from '../../utils/store';
import { type Frame, type Routes, screen, standard, withParams, withRecorder } from './row';

const withRecorderControls = (frame: Frame) => ({
  ...withRecorder(frame),
  onStartGlobalRecording: startRecording,
  onToggleGlobalPause: togglePause,
  onStopGlobalRecording: () => stopRecording(frame.go),
});

const useRecorder = () => ({
  isGlobalRecording: useStore(recording, (state) => state.isGlobalRecording),
  globalPaused: useStore(recording, (state) => state.globalPaused),
  globalSeconds: useStore(globalSeconds),
});

export const studioRoutes: Routes<StudioKey> = {
  studio: screen('CreatorStudioScreen', standard),
  'studio-feed': screen('CreatorFeedScreen', standard),
  'studio-record': screen('RecordScreen', withRecorderControls, { useLive: useRecorder }),
  'studio-my-clips': screen('MyClipsScreen', standard),
  'studio-clip': screen('ClipPlayerScreen', withParams),
  'studio-edit-clip': screen('EditClipScreen', withParams),
  'studio-perf-test': screen('PerfTestScreen', standard),
  'studio-challenges': screen('ChallengesScreen', standard),
  'studio-challenge-detail': screen('StudioChallengeDetailScreen', withParams),
  'studio-contests': screen('ContestsScreen', standard),
  'studio-contest-detail': screen('ContestsScreen', standard),
  'studio-profile': screen('CreatorProfileScreen', standard),
  'studio-public-profile': screen('PublicProfileScreen', withParams),
  'studio-ranking': screen('CreatorRankingScreen', standard),
  'creator-wallet': screen('CreatorWalletScreen', standard),
  'creator-challenge': screen('CreatorChallengeScreen', standard),
  'create-quiz': screen('CreateQuizScreen', standard),
  'ai-quiz': screen('AIQuizScreen', standard),
  'recap-video': screen('RecapVideoScreen', standard),
  'submit-proof': screen('SubmitProofScreen', withParams),
};
