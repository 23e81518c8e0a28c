import { referralLink, sharedPictureUrl } from '../../../member-frame/data/shareLinks';
import { offerToShare } from '../../../member-frame/kit/share';
import { toPathSegment } from '../../../utils/url';

/**
 * Shares the code and a link that contains it. If `squadId` is 0, the picture is the general one.
 */
export function shareInvite(invitation: string, code: string, squadId: number): void {
  const link = code && `\n${referralLink(`/squad/join/${toPathSegment(code)}`)}`;
  offerToShare({
    message: `${invitation} Code: ${code}${link}`,
    url: sharedPictureUrl('squad', squadId),
  });
}
