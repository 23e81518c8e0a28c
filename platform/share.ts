import { Share } from 'react-native';
import type { Shared, ShareOutcome } from './types';

/** Opens the phone's share sheet; done when it has closed. */
export async function share({ title, message, url }: Shared): Promise<ShareOutcome> {
  // Android hands on the message alone: a link that isn't in it would be lost.
  const text = url && !message.includes(url) ? `${message}\n${url}`.trim() : message;
  await Share.share({ message: text, ...(title && { title }) });
  return 'closed';
}
