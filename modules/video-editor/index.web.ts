import type { VideoEditor } from './types';

/** Browsers can't cut a video in a time that anybody would wait for. */
export const videoEditor: VideoEditor | null = null;
