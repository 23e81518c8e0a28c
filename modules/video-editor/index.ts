import { requireOptionalNativeModule } from 'expo';
import type { VideoEditor } from './types';

/** The editor is a native module. Null in a build without it. */
export const videoEditor: VideoEditor | null = requireOptionalNativeModule('VideoEditor');
