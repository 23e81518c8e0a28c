import { isOurs } from '@/api/media';
import { openInBrowser } from '@/platform/browser';
import { APK_DOWNLOAD_URL } from '@/platform/settings';
import { bvAlert } from './alert';

/** Opens a download in the browser, if its address is safe. */
export async function openDownload(url: string): Promise<void> {
  try {
    if (!isSafe(url)) throw new Error('Not a safe address');
    await openInBrowser(url);
  } catch {
    bvAlert('Could not open the download', url);
  }
}

/**
 * Returns the address of the app's package: the server's if it is safe, otherwise the usual one.
 */
export function packageAddress(url: string): string {
  return isSafe(url) ? url : APK_DOWNLOAD_URL;
}

const isSafe = (url: string) => /^https:/i.test(url) || isLocalServer(url);

/** During development, downloads come from the local server, which has no https. */
function isLocalServer(url: string): boolean {
  return /^http:/i.test(url) && isOurs(url);
}
