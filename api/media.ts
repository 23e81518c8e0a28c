import { BACKEND_ORIGIN } from '../platform/settings';
import type { MediaSource } from '../platform/types';
import { isWebAddress, joinUrl, originOf } from '../utils/url';
import { cookieHeader } from './session';

/** Whether the session may go to this full address: only to our own origin. */
export function isOurs(address: string): boolean {
  return originOf(address) === originOf(BACKEND_ORIGIN);
}

/** The full address of a server path; a full address stays as it is. */
export function mediaUrl(path: string | null | undefined): string | undefined {
  if (!path) return undefined;
  return isWebAddress(path) ? path : joinUrl(BACKEND_ORIGIN, path);
}

/**
 * A picture whose address came from another member. Only our own is fetched, or whoever wrote it would
 * learn who opens the chat; and it may name any page there, so no session goes along.
 */
export function sharedSource(path: string | null | undefined): MediaSource | undefined {
  const uri = mediaUrl(path);
  return uri && isOurs(uri) ? { uri } : undefined;
}

/** An image or video source, with the session for what only members may see. */
export function mediaSource(path: string | null | undefined): MediaSource | undefined {
  const uri = mediaUrl(path);
  if (!uri) return undefined;
  const headers = isOurs(uri) ? cookieHeader() : undefined;
  return headers ? { uri, headers } : { uri };
}
