import { BACKEND_ORIGIN } from '@/platform/settings';
import type { MediaSource } from '@/platform/types';
import { isWebAddress, joinUrl, originOf } from '@/utils/url';
import { cookieHeader } from './session';

/** Whether the session may be sent to this full address, which is only true for our own origin. */
export function isOurs(address: string): boolean {
  return originOf(address) === originOf(BACKEND_ORIGIN);
}

/** Returns the full address of a path on the server. A full address stays as it is. */
export function mediaUrl(path: string | null | undefined): string | undefined {
  if (!path) return undefined;
  return isWebAddress(path) ? path : joinUrl(BACKEND_ORIGIN, path);
}

/**
 * Returns the source of a picture whose address came from another member. Only pictures from our
 * own server are loaded, or that member could find out who opens the chat. The session isn't sent,
 * as the address could be any page on the server.
 */
export function sharedSource(path: string | null | undefined): MediaSource | undefined {
  const uri = mediaUrl(path);
  return uri && isOurs(uri) ? { uri } : undefined;
}

/** Returns the source of an image or video, with the session if it comes from our own server. */
export function mediaSource(path: string | null | undefined): MediaSource | undefined {
  const uri = mediaUrl(path);
  if (!uri) return undefined;
  const headers = isOurs(uri) ? cookieHeader() : undefined;
  return headers ? { uri, headers } : { uri };
}
