import { referralLink } from '@/member-frame/data/shareLinks';
import { offerToShare } from '@/member-frame/kit/share';
import { toPathSegment } from '@/utils/url';

/** Shares the code and a link that contains it. */
export function shareInvite(invitation: string, code: string): void {
  const link = code && `\n${referralLink(`/squad/join/${toPathSegment(code)}`)}`;
  offerToShare({ message: `${invitation} Code: ${code}${link}` });
}
