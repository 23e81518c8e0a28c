/*
 * Only `edit-quiz` has params: `configId` or `config_id`, and the type also allows neither.
 */
import type { Id, NoParams } from './params';

export interface QuizMakingParams {
  'create-quiz': NoParams;

  'ai-quiz': NoParams;

  'recap-video': NoParams;

  'edit-quiz': { configId?: Id; config_id?: Id };
}
