/*
 * Ties the assistant's single route key to its lazily imported screen.
 */
import type { AssistantParams } from '@/utils/routes/assistant';
import { type Screens, screen } from './row';

export const assistantScreens: Screens<AssistantParams> = {
  'community-ask': screen(() => import('@/screens/assistant/Assistant')),
};
