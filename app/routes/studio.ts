/*
 * Ties the studio route keys to screen names and props, and connects the record screen to the
 * recording service. That screen gets its commands through props built from the frame, and its
 * changing state through a hook that reads the recording stores. The other rows take plain
 * navigation props, some with the params added.
 */
import {
  globalSeconds,
  recording,
  startRecording,
  stopRecording,
  togglePause,
} from '../../services/recording';
import type { StudioKey } from '../../utils/routes/studio';
import { useStore } from '../../utils/store';
import { type Frame, notBuilt, type Routes, standard, withParams, withRecorder } from './row';

/**
 * Adds the start, pause and stop commands to what withRecorder already gives: onNavigate, onBack,
 * params and onRecReady.
 */
const withRecorderControls = (frame: Frame) => ({
  ...withRecorder(frame),
  onStartGlobalRecording: startRecording,
  onToggleGlobalPause: togglePause,
  // Wrapped because stopRecording takes the frame's navigate function, which the screen calling
  // this doesn't have to supply.
  onStopGlobalRecording: () => stopRecording(frame.go),
});

/**
 * Calls hooks, so it must itself run as one: during render, and without conditions. The seconds
 * come from a store of their own, apart from the two flags selected from recording.
 */
const useRecorder = () => ({
  isGlobalRecording: useStore(recording, (state) => state.isGlobalRecording),
  globalPaused: useStore(recording, (state) => state.globalPaused),
  globalSeconds: useStore(globalSeconds),
});

/**
 * Only 'studio-record' passes useLive, so the ticking seconds reach that screen without going
 * through the frame props of the others.
 */
export const studioRoutes: Routes<StudioKey> = {
  studio: notBuilt('CreatorStudioScreen', standard),

  'studio-feed': notBuilt('CreatorFeedScreen', standard),

  'studio-record': notBuilt('RecordScreen', withRecorderControls, { useLive: useRecorder }),

  'studio-my-clips': notBuilt('MyClipsScreen', standard),

  'studio-clip': notBuilt('ClipPlayerScreen', withParams),

  'studio-edit-clip': notBuilt('EditClipScreen', withParams),

  'studio-perf-test': notBuilt('PerfTestScreen', standard),

  'studio-challenges': notBuilt('ChallengesScreen', standard),
  'studio-challenge-detail': notBuilt('StudioChallengeDetailScreen', withParams),

  'studio-contests': notBuilt('ContestsScreen', standard),
  'studio-contest-detail': notBuilt('ContestsScreen', standard),

  'studio-profile': notBuilt('CreatorProfileScreen', standard),
  'studio-public-profile': notBuilt('PublicProfileScreen', withParams),

  'studio-ranking': notBuilt('CreatorRankingScreen', standard),

  'creator-wallet': notBuilt('CreatorWalletScreen', standard),

  'creator-challenge': notBuilt('CreatorChallengeScreen', standard),

  'create-quiz': notBuilt('CreateQuizScreen', standard),

  'ai-quiz': notBuilt('AIQuizScreen', standard),

  'recap-video': notBuilt('RecapVideoScreen', standard),

  'submit-proof': notBuilt('SubmitProofScreen', withParams),
};
