import type { None } from './params';

export interface DirectoryParams {
  'community-all-screens': None;
}
