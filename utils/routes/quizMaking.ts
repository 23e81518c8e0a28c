import type { Id, None } from './params';

export interface QuizMakingParams {
  'create-quiz': None;

  'ai-quiz': None;

  'recap-video': None;

  'edit-quiz': { configId?: Id; config_id?: Id };
}
