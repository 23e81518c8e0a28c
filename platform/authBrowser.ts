import { openAuthSessionAsync } from 'expo-web-browser';
import type { AuthBrowserEnd } from './types';

/** Shows another service's sign-in page until it sends the browser back to the return address. */
export async function openAuthBrowser(url: string, returnAddress: string): Promise<AuthBrowserEnd> {
  return openAuthSessionAsync(url, returnAddress);
}
