import { api } from '@/api/backend';
import { numberFrom, numberOr, recordOf, textFrom } from '@/api/fields';
import { useCached } from '@/member-frame/kit/useCached';
import { requireReply } from '@/utils/reply';

const toReferrals = recordOf({
  link: textFrom('referral_url'),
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

/** Tells the server that the link was copied. If that fails, the member doesn't need to know. */
export const reportCopy = (): void => void api.copyAffiliateLink().catch(() => undefined);
