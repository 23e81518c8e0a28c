import type { None } from './params';

export interface OwnProfileParams {
  'community-profile': None;
  'community-edit-profile': None;
  'community-settings': None;
  'community-blocked': None;
}
