import { api } from '../../../api/backend';
import { count, countOr, recordOf, words } from '../../../api/fields';
import { offerToShare } from '../../../member-frame/kit/share';
import { useCached } from '../../../member-frame/kit/useCached';
import { BACKEND_ORIGIN } from '../../../platform/settings';
import { answered } from '../../../utils/reply';
import { segment } from '../../../utils/url';

const toReferrals = recordOf({
  link: words('referral_url'),
  sentCode: words('referral_code'),
  signups: count('signup_count'),
  /** For the page that counts commissions where no sign-ups are told. */
  friends: countOr(['signup_count', 'stats.total_commissions'], 0),
  /** In the programme's own unit. */
  earned: countOr('stats.total_earned', 0),
});

type Referrals = ReturnType<typeof toReferrals>;

/** Without a word of the member's own link another one would be shared, which earns nothing. */
async function readReferrals(): Promise<Referrals> {
  const reply = answered(await api.getAffiliateStats());
  if (Object.keys(reply).length === 0) throw new Error();
  return toReferrals(reply);
}

export const useReferrals = () => useCached('referrals', readReferrals, []);

/** A code ends its link. */
function codeOf({ link, sentCode }: Referrals): string {
  const at = link.lastIndexOf('ref=');
  return sentCode || (at < 0 ? '' : link.slice(at + 4));
}

/** An invitation with the member's own card, where the code is known. */
export function shareReferral(message: string, referrals: Referrals): void {
  const code = codeOf(referrals);
  const url = code ? `${BACKEND_ORIGIN}/share/card/referral/${segment(code)}.png` : undefined;
  offerToShare({ message, url });
}

/** The server counts how often a link is copied; the member needs no word of it. */
export const countCopy = (): void => void api.copyAffiliateLink().catch(() => undefined);
