import { ownLink, shareCard } from '../../../member-frame/data/shareLinks';
import { offerToShare } from '../../../member-frame/kit/share';
import { segment } from '../../../utils/url';

/** Sends friends the code and the link that brings it; `squadId` 0 shows them the general picture. */
export function shareInvite(words: string, code: string, squadId: number): void {
  const link = code && `\n${ownLink(`/squad/join/${segment(code)}`)}`;
  offerToShare({ message: `${words} Code: ${code}${link}`, url: shareCard('squad', squadId) });
}
