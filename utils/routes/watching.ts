import type { Id, None } from './params';

export interface WatchingParams {
  learn: None;

  'learn-video': { videoId?: Id };
}
