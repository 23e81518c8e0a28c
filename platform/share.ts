import { Share } from 'react-native';
import type { ShareOutcome } from './types';

/** Opens the phone's share sheet. Android tells at once that it is open, and never what came of it. */
export async function share(message: string, title?: string): Promise<ShareOutcome> {
  await Share.share({ message, ...(title && { title }) });
  return 'closed';
}
