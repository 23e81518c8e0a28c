import type { VideoEditor } from './types';

/** Null in browsers, where cutting a video would take too long. */
export const videoEditor: VideoEditor | null = null;

export const NO_EDITOR = 'Video editing available on mobile app only';
