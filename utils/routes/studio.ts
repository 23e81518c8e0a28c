import type { Id, None, Unnamed } from './params';

export interface StudioParams {
  studio: None;

  'studio-feed': Unnamed;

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

  'studio-perf-test': Unnamed;

  'studio-challenges': Unnamed;
  'studio-challenge-detail': { challenge?: object; reward?: object };

  'studio-contests': Unnamed;
  'studio-contest-detail': Unnamed;

  'studio-profile': Unnamed;
  'studio-public-profile': Unnamed;

  'studio-ranking': Unnamed;

  'creator-wallet': Unnamed;

  'creator-challenge': Unnamed;

  'create-quiz': None;

  'ai-quiz': None;

  'recap-video': None;

  'submit-proof': Unnamed;
}

export type StudioKey = keyof StudioParams;
