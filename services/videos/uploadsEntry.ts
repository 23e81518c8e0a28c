import { uploadManager } from './uploads';

/**
 * The first page imports this file when there are uploads to continue. If it imported `uploads.ts`
 * itself, which other pages share, that would be part of every first visit.
 */
export const resume = (): Promise<void> => uploadManager.resume();
