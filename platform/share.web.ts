import type { Shared, ShareOutcome } from './types';

/** Not every browser has a share sheet; the others copy the text. */
export async function share({ title, message, url }: Shared): Promise<ShareOutcome> {
  const withUrl = url && !message.includes(url);
  if (!navigator.share) {
    await navigator.clipboard.writeText(withUrl ? `${message}\n${url}`.trim() : message);
    return 'copied';
  }
  try {
    await navigator.share({ title, text: message, ...(withUrl && { url }) });
  } catch (error) {
    const dismissed = error instanceof Error && error.name === 'AbortError';
    if (!dismissed) throw error;
  }
  return 'closed';
}
