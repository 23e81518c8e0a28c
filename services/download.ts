import { isOurs } from '../api/media';
import { openInBrowser } from '../platform/browser';
import { APK_DOWNLOAD_URL } from '../platform/settings';
import { bvAlert } from './alert';

/** Opens a download; what would travel unprotected or isn't on the web is not opened. */
export async function openDownload(url: string): Promise<void> {
  try {
    if (!isSafe(url)) throw new Error('Not a safe address');
    await openInBrowser(url);
  } catch {
    bvAlert('Could not open the download', url);
  }
}

/** Where the app's package comes from: the server's address for it if that is safe, else the usual. */
export function packageAddress(url: string): string {
  return isSafe(url) ? url : APK_DOWNLOAD_URL;
}

const isSafe = (url: string) => /^https:/i.test(url) || isLocalServer(url);

/** While developing, the downloads come from the same plain server as everything else. */
function isLocalServer(url: string): boolean {
  return /^http:/i.test(url) && isOurs(url);
}
