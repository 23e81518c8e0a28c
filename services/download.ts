import { isOurs } from '../api/media';
import { openInBrowser } from '../platform/browser';
import { bvAlert } from './alert';

/** Opens a download; what would travel unprotected or isn't on the web is not opened. */
export async function openDownload(url: string): Promise<void> {
  try {
    if (!/^https:/i.test(url) && !isLocalServer(url)) throw new Error('Not a safe address');
    await openInBrowser(url);
  } catch {
    bvAlert('Could not open the download', url);
  }
}

/** While developing, the downloads come from the same plain server as everything else. */
function isLocalServer(url: string): boolean {
  return /^http:/i.test(url) && isOurs(url);
}
