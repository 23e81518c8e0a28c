import { mediaUrl } from '@/api/media';
import { isWebAddress } from '@/utils/url';

/**
 * Returns the web address of a proof, or `undefined`. Another member typed it, so only web pages
 * may be opened.
 */
export function proofPage(address: string): string | undefined {
  // Uploaded files are on our own server.
  const fullAddress = address.startsWith('/') ? mediaUrl(address) : address;
  return fullAddress && isWebAddress(fullAddress) ? fullAddress : undefined;
}

/** Returns what to call an attached file. */
export const fileKind = (address: string): 'screenshot' | 'file' =>
  /\.(png|jpe?g)$/i.test(address) ? 'screenshot' : 'file';
