import { Share } from 'react-native';
import type { ShareOutcome } from './types';

/**
 * Opens the phone's share sheet. Android only reports that the sheet is open, not whether the
 * member has shared anything.
 */
export async function openShareSheet(message: string, title?: string): Promise<ShareOutcome> {
  await Share.share({ message, ...(title && { title }) });
  return 'closed';
}
