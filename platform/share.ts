import { Share } from 'react-native';
import type { ShareOutcome } from './types';

/** Opens the phone's share sheet; done when it has closed. */
export async function share(message: string, title?: string): Promise<ShareOutcome> {
  await Share.share({ message, ...(title && { title }) });
  return 'closed';
}
