import { uploadManager } from './uploads';

/**
 * For the first page, which opens this when it has to. Other pages share the queue itself: opened
 * directly it would come with every first visit.
 */
export const resume = (): Promise<void> => uploadManager.resume();
