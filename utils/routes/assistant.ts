import type { None } from './params';

export interface AssistantParams {
  'community-ask': None;
}
