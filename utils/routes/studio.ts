import type { Id, None } from './params';

export interface StudioParams {
  studio: None;

  'studio-feed': None;

  /** Gets ready to record, picks a video ("upload"), or takes over what was recorded. */
  'studio-record': {
    mode?: string;
    /** What the recording is for; both names mean the same. */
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

  'studio-my-clips': None;

  /** A clip as a list of them has it. */
  'studio-clip': { clip?: object };

  'studio-edit-clip': {
    clip?: object;
    topic?: unknown;
    videoUri?: string;
    duration?: number;
    /** The recording on this phone from which the clip is made. */
    recording?: number;
  };

  'studio-perf-test': None;

  'studio-challenges': None;
  /** A topic as a list of them has it. */
  'studio-challenge-detail': { challenge?: object };

  'studio-contests': None;
  /** A contest as a list of them has it; the list itself without one. */
  'studio-contest-detail': { contest?: object };

  'studio-profile': None;
  'studio-public-profile': { userId?: Id };

  'studio-ranking': None;

  'creator-wallet': None;

  'creator-challenge': None;

  /** For one activity of the creator challenge; both names mean the same. */
  'submit-proof': { activityId?: Id; activity_id?: Id };
}
