import { PUBLIC_WEB_ORIGIN } from '@/platform/settings';
import { figures } from '@/services/headerFigures';
import { parseLink } from '@/utils/link';
import { toPathSegment } from '@/utils/url';

type Id = string | number;

/**
 * Adds a referral code to an address, unless it has one. Anyone who joins by the address counts as
 * invited by the code's owner.
 */
export function withCode(address: string, code = ''): string {
  const referralCode = code || figures.get().referralCode;
  const { query } = parseLink(address);
  if (!referralCode || 'ref' in query || 'refid' in query) return address;
  return `${address}${address.includes('?') ? '&' : '?'}ref=${toPathSegment(referralCode)}`;
}

/** Returns a link to Brivano with this code, or with the member's own if it is empty. */
export const inviteLink = (code: string): string => withCode(PUBLIC_WEB_ORIGIN, code);

/** Returns a link to a public page, with the member's code. */
export const referralLink = (path = ''): string => withCode(PUBLIC_WEB_ORIGIN + path);

/** Returns a link that opens a quiz, dare or poll for anyone. */
export const publicLink = (kind: 'friend-quiz' | 'dare' | 'poll', token: Id): string =>
  referralLink(`/${kind}/${toPathSegment(token)}`);
