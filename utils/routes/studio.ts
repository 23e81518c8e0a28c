import type { Unnamed } from './params';

export interface StudioParams {
  studio: Unnamed;

  'studio-feed': Unnamed;

  'studio-record': Unnamed;

  'studio-my-clips': Unnamed;

  'studio-clip': Unnamed;

  'studio-edit-clip': Unnamed;

  'studio-perf-test': Unnamed;

  'studio-challenges': Unnamed;
  'studio-challenge-detail': Unnamed;

  'studio-contests': Unnamed;
  'studio-contest-detail': Unnamed;

  'studio-profile': Unnamed;
  'studio-public-profile': Unnamed;

  'studio-ranking': Unnamed;

  'creator-wallet': Unnamed;

  'creator-challenge': Unnamed;

  'create-quiz': Unnamed;

  'ai-quiz': Unnamed;

  'recap-video': Unnamed;

  'submit-proof': Unnamed;
}

export type StudioKey = keyof StudioParams;
