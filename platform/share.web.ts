import { copy } from './clipboard';
import type { ShareOutcome } from './types';

/** Not every browser has a share sheet; the others copy the text. */
export async function share(message: string, title?: string): Promise<ShareOutcome> {
  if (!navigator.share) {
    await copy(message);
    return 'copied';
  }
  try {
    await navigator.share({ title, text: message });
  } catch (error) {
    const dismissed = error instanceof Error && error.name === 'AbortError';
    if (!dismissed) throw error;
  }
  return 'closed';
}
