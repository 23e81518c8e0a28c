import { pause } from '@/utils/pause';
import type { AuthBrowserEnd } from './types';

const CHECK_EVERY_MS = 100;

/**
 * Opens a pop-up window. The return address has the same origin as this page, so it can be read
 * there.
 */
export async function openAuthBrowser(
  getAddress: () => string | Promise<string>,
  returnAddress: string,
): Promise<AuthBrowserEnd> {
  // Safari only allows this during the tap, so it can't wait for the address.
  const popup = window.open('', '_blank', 'popup,width=420,height=640');
  if (!popup) throw new Error('Allow pop-up windows for this page and try again.');
  try {
    popup.location.replace(await getAddress());
  } catch (error) {
    popup.close();
    throw error;
  }
  for (;;) {
    await pause(CHECK_EVERY_MS);
    if (popup.closed) return { type: 'cancel' };
    const address = addressOf(popup);
    // Earlier pages may have this origin too, but only the result comes after a "#".
    if (!address?.startsWith(returnAddress) || !address.includes('#')) continue;
    popup.close();
    return { type: 'success', url: address };
  }
}

/** Returns undefined while the window shows a page from another origin. */
function addressOf(popup: Window): string | undefined {
  try {
    return popup.location.href;
  } catch {
    return undefined;
  }
}
