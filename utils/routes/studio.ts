import type { Id, NoParams } from './params';

export interface StudioParams {
  studio: NoParams;

  'studio-feed': NoParams;

  /**
   * Prepares a recording, lets the member choose a video ("upload"), or continues with a recorded
   * one.
   */
  'studio-record': {
    mode?: string;
    /** The topic of the recording. Both names mean the same. */
    topic?: unknown;
    challenge?: unknown;
    returnToPreview?: boolean;
    recordedSeconds?: number;
    videoUri?: string;
    category?: unknown;
    categoryName?: string;
    taskId?: Id;
    taskName?: string;
  };

  'studio-my-clips': NoParams;

  /** A clip in the format of the lists. */
  'studio-clip': { clip?: object };

  'studio-edit-clip': {
    clip?: object;
    topic?: unknown;
    videoUri?: string;
    duration?: number;
    /** The recording on this phone that the clip uses. */
    recording?: number;
  };

  'studio-perf-test': NoParams;

  'studio-challenges': NoParams;
  /** A topic in the format of the lists. */
  'studio-challenge-detail': { challenge?: object };

  'studio-contests': NoParams;
  /** A contest in the format of the list. Without one, the page shows the list. */
  'studio-contest-detail': { contest?: object };

  'studio-profile': NoParams;
  'studio-public-profile': { userId?: Id };

  'studio-ranking': NoParams;

  'creator-wallet': NoParams;

  'creator-challenge': NoParams;

  /** The activity of the creator challenge. Both names mean the same. */
  'submit-proof': { activityId?: Id; activity_id?: Id };
}
