import { copyToClipboard } from './clipboard';
import type { ShareOutcome } from './types';

/** Opens the browser's share sheet. If there is none, copies the text instead. */
export async function openShareSheet(message: string, title?: string): Promise<ShareOutcome> {
  if (!navigator.share) {
    await copyToClipboard(message);
    return 'copied';
  }
  try {
    await navigator.share({ title, text: message });
  } catch (error) {
    const isDismissed = error instanceof Error && error.name === 'AbortError';
    if (!isDismissed) throw error;
  }
  return 'closed';
}
