/*
 * Ties the directory's one route key to its lazily imported screen.
 */
import type { DirectoryParams } from '@/utils/routes/directory';
import { type Screens, screen } from './row';

export const directoryScreens: Screens<DirectoryParams> = {
  'community-all-screens': screen(() => import('@/screens/directory/AllScreens')),
};
