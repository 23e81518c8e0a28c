import { PUBLIC_WEB_ORIGIN } from '../../platform/settings';
import { figures } from '../../services/figures';
import { parseLink } from '../../utils/link';
import { segment } from '../../utils/url';

type Id = string | number;

/** Whoever joins by the address counts as the friend of the code's owner; one that it has stays. */
export function withCode(address: string, code = ''): string {
  const owner = code || figures.get().referralCode;
  const { query } = parseLink(address);
  if (!owner || 'ref' in query || 'refid' in query) return address;
  return `${address}${address.includes('?') ? '&' : '?'}ref=${segment(owner)}`;
}

/** Leads to the service; without a code it has the member's. */
export const inviteLink = (code: string): string => withCode(PUBLIC_WEB_ORIGIN, code);

/** A link of the member's own, to a public page. */
export const ownLink = (path = ''): string => withCode(PUBLIC_WEB_ORIGIN + path);

/** Opens what a member made, for whoever gets the link. */
export const shareLink = (kind: 'friend-quiz' | 'dare' | 'poll', token: Id): string =>
  ownLink(`/${kind}/${segment(token)}`);

/** The picture that stands for it where the link is shared. */
export const shareCard = (kind: string, id: Id): string =>
  `${PUBLIC_WEB_ORIGIN}/share/card/${kind}/${segment(id)}.png`;
