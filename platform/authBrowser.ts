import { openAuthSessionAsync } from 'expo-web-browser';
import type { AuthBrowserEnd } from './types';

/**
 * Shows another service's sign-in page until it sends the browser back to the return address.
 * Rejects if `getAddress` does.
 */
export async function openAuthBrowser(
  getAddress: () => string | Promise<string>,
  returnAddress: string,
): Promise<AuthBrowserEnd> {
  return openAuthSessionAsync(await getAddress(), returnAddress);
}
