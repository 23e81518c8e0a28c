import { mediaUrl } from '../../../api/media';
import { isWebAddress } from '../../../utils/url';

/** The web page of a proof, or none. Another member typed it: nothing else may be opened. */
export function proofPage(address: string): string | undefined {
  // An uploaded file lies on our own server.
  const full = address.startsWith('/') ? mediaUrl(address) : address;
  return full && isWebAddress(full) ? full : undefined;
}
