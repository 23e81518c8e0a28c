import { PUBLIC_WEB_ORIGIN } from '../../platform/settings';
import { figures } from '../../services/figures';
import { segment } from '../../utils/url';

type Id = string | number;

/** A link of the member's own: whoever joins by it counts as their friend. */
export function ownLink(path = ''): string {
  const { referralCode } = figures.get();
  return PUBLIC_WEB_ORIGIN + path + (referralCode && `?ref=${segment(referralCode)}`);
}

/** Opens what a member made, for whoever gets the link. */
export const shareLink = (kind: 'friend-quiz' | 'dare' | 'spill' | 'poll', token: Id): string =>
  ownLink(`/${kind}/${segment(token)}`);

/** The picture that stands for it where the link is shared. */
export const shareCard = (kind: string, id: Id): string =>
  `${PUBLIC_WEB_ORIGIN}/share/card/${kind}/${segment(id)}.png`;
