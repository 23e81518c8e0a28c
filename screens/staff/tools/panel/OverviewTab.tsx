/*
 * Sums up the business in groups of figures: signups, paid plays, installs, payout ratio, burn
 * rate and trapped wallet. They come from three separate replies, each of which may be missing
 * without hiding the figures of the others. Missing values become placeholders or zeros through
 * the helpers from figures, so the layout hardly changes while data is absent.
 */
import { number, record } from '@/utils/json';
import type { Reply } from '@/utils/reply';
import {
  countOrNone,
  dollars,
  NONE,
  orNone,
  orZero,
  percent,
  Stats,
  verdictColor,
} from './figures';

/**
 * Null and undefined are treated alike: both mean that there is nothing to show from that request.
 */
type Answer = Reply | null | undefined;

interface OverviewTabProps {
  operations: Answer;
  payout: Answer;
  /**
   * Its group appears only when success is exactly true, so a refused or missing reply removes the
   * whole group instead of filling it with zeros.
   */
  installs: Answer;
}

export function OverviewTab({ operations, payout, installs }: OverviewTabProps) {
  // trapped_wallet is a single figure beside the groups, so it is taken out first and the rest is
  // unpacked group by group. Without a reply, record still has to give an object here, and every
  // group then reads as empty.
  const { trapped_wallet, ...groups } = record(operations);
  const signups = record(groups.signups);
  const plays = record(groups.plays);
  const burn = record(groups.burn);
  const gifts = record(groups.gifts);
  const { blended_rtp, total_stakes, total_payouts } = record(payout);
  // Separates "not loaded" from a real zero for the amounts and gift counts. Without operations
  // the result is NONE, whatever the formatter made of the missing value. The formatter runs first
  // in either case, so it must be able to take undefined.
  const ifLoaded = (figure: string) => (operations ? figure : NONE);
  // The limit is inclusive: 7 plays per paying user pass, 6.9 do not.
  const isEngaging = number(plays.plays_per_paying_user) >= 7;
  // The payout group reads only the payout reply, so it doesn't go through ifLoaded, which looks
  // at operations. A blended payout of exactly 100 still gets the good verdict; 101 does not.
  return (
    <>
      <Stats
        title="Signups"
        stats={[
          ['Total', orNone(signups.total)],
          ['Today', orNone(signups.today)],
          ['Guest', orNone(signups.guest_free)],
          ['Gift', orNone(signups.share_gift)],
          ['Direct', orNone(signups.direct_paid)],
        ]}
      />
      <Stats
        title="Paid Plays"
        stats={[
          ['Total Paid', orNone(plays.total_paid)],
          ['Today', orNone(plays.today_paid)],
          ['Paying Users', orNone(plays.paying_users)],
          ['Plays/User', orNone(plays.plays_per_paying_user), verdictColor(isEngaging)],
          ['Tier 50', orNone(plays.tier_50)],
          ['Tier 100', orNone(plays.tier_100)],
          ['Tier 200', orNone(plays.tier_200)],
        ]}
      />
      {installs?.success === true && (
        <Stats
          title="PWA Installs"
          stats={[
            ['Total Installs', orZero(installs.total_installs)],
            ['Today', orZero(installs.today)],
            ['This Week', orZero(installs.this_week)],
            ['Logged-in Users', orZero(installs.unique_users)],
            ['Anonymous', orZero(installs.anonymous_installs)],
          ]}
        />
      )}
      <Stats
        title="Payout Ratio"
        stats={[
          ['Blended Payout %', percent(blended_rtp), verdictColor(number(blended_rtp) <= 100)],
          ['Total Stakes', countOrNone(total_stakes)],
          ['Total Payouts', countOrNone(total_payouts)],
        ]}
      />
      <Stats
        title="Burn Rate"
        stats={[
          ['Stakes In', ifLoaded(dollars(burn.stakes_in))],
          ['Payouts', ifLoaded(dollars(burn.challenge_payouts))],
          ['Trust Payouts', ifLoaded(dollars(burn.trust_payouts_total))],
          ['Net (of 300K)', ifLoaded(dollars(burn.net))],
        ]}
      />
      <Stats
        title="Float / Trapped Wallet"
        stats={[
          ['Trapped Pool', ifLoaded(dollars(trapped_wallet))],
          ['Gifts Sent', ifLoaded(orZero(gifts.sent))],
          ['Gifts Claimed', ifLoaded(orZero(gifts.claimed))],
        ]}
      />
    </>
  );
}
