import { api } from '../../../api/backend';
import { numberFrom, numberOr, recordOf, textFrom } from '../../../api/fields';
import { offerToShare } from '../../../member-frame/kit/share';
import { useCached } from '../../../member-frame/kit/useCached';
import { BACKEND_ORIGIN } from '../../../platform/settings';
import { requireReply } from '../../../utils/reply';
import { toPathSegment } from '../../../utils/url';

const toReferrals = recordOf({
  link: textFrom('referral_url'),
  sentCode: textFrom('referral_code'),
  signupCount: numberFrom('signup_count'),
  /** The number of sign-ups, or of commissions if the server doesn't send sign-ups. */
  friendCount: numberOr(['signup_count', 'stats.total_commissions'], 0),
  /** In the unit that the referral programme uses. */
  earnings: numberOr('stats.total_earned', 0),
});

type Referrals = ReturnType<typeof toReferrals>;

/**
 * Throws if the reply is empty. Otherwise the page would share a link that isn't the member's, and
 * earns them nothing.
 */
async function readReferrals(): Promise<Referrals> {
  const reply = requireReply(await api.getAffiliateStats());
  if (Object.keys(reply).length === 0) throw new Error();
  return toReferrals(reply);
}

export const useReferrals = () => useCached('referrals', readReferrals, []);

/** Returns the member's code, which is also the end of their link. */
function referralCodeOf({ link, sentCode }: Referrals): string {
  const index = link.lastIndexOf('ref=');
  return sentCode || (index < 0 ? '' : link.slice(index + 4));
}

/** Shares an invitation, with the member's own picture if their code is known. */
export function shareReferral(message: string, referrals: Referrals): void {
  const code = referralCodeOf(referrals);
  const url = code ? `${BACKEND_ORIGIN}/share/card/referral/${toPathSegment(code)}.png` : undefined;
  offerToShare({ message, url });
}

/** Tells the server that the link was copied. If that fails, the member doesn't need to know. */
export const reportCopy = (): void => void api.copyAffiliateLink().catch(() => undefined);
