import { requireOptionalNativeModule } from 'expo';
import type { VideoEditor } from './types';

/** The editor is a native module. Null in a build without it. */
export const videoEditor: VideoEditor | null = requireOptionalNativeModule('VideoEditor');

/** Tells members why the editor is missing. */
export const NO_EDITOR = "This version of Brivano can't edit videos.";
