import type { None } from './params';

export interface HomeParams {
  'community-home': None;
}
