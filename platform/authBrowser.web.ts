import { pause } from '../utils/pause';
import type { AuthBrowserEnd } from './types';

const LOOK_MS = 100;

/** A window of its own; the return address is on this page's origin, so it can be read there. */
export async function openAuthBrowser(url: string, returnAddress: string): Promise<AuthBrowserEnd> {
  const popup = window.open(url, 'sign-in', 'popup,width=420,height=640');
  if (!popup) throw new Error('Allow pop-up windows for this page and try again.');
  for (;;) {
    await pause(LOOK_MS);
    if (popup.closed) return { type: 'cancel' };
    const address = addressOf(popup);
    // The pages on the way there may be of this origin too; only the answer comes after a "#".
    if (!address?.startsWith(returnAddress) || !address.includes('#')) continue;
    popup.close();
    return { type: 'success', url: address };
  }
}

/** None while the window shows a page of somebody else. */
function addressOf(popup: Window): string | undefined {
  try {
    return popup.location.href;
  } catch {
    return undefined;
  }
}
