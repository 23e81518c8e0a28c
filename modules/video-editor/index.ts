import { requireOptionalNativeModule } from 'expo';
import type { VideoEditor } from './types';

/** The editor is a native module of its own; a build without it has none. */
export const videoEditor: VideoEditor | null = requireOptionalNativeModule('VideoEditor');
