import type { None } from './params';

export interface QuizMakingParams {
  'create-quiz': None;

  'ai-quiz': None;

  'recap-video': None;
}
