import type { VideoEditor } from './types';

/** Null in browsers, where cutting a video would take too long. */
export const videoEditor: VideoEditor | null = null;
