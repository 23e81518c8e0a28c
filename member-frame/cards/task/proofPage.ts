import { mediaUrl } from '../../../api/media';
import { isWebAddress } from '../../../utils/url';

/** The web page of a proof, or none. Another member typed it: nothing else may be opened. */
export function proofPage(address: string): string | undefined {
  // An uploaded file lies on our own server.
  const full = address.startsWith('/') ? mediaUrl(address) : address;
  return full && isWebAddress(full) ? full : undefined;
}

/** What an attached file is called. */
export const fileKind = (address: string): 'screenshot' | 'file' =>
  /\.(png|jpe?g)$/i.test(address) ? 'screenshot' : 'file';
