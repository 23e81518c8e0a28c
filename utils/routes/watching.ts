/*
 * Types two learning screens; the `videoId` may be left out.
 */
import type { Id, NoParams } from './params';

export interface WatchingParams {
  learn: NoParams;

  'learn-video': { videoId?: Id };
}
