/** Sample figures of an older economy. Nothing on this server changes them. */

export const OPERATIONS = {
  success: true,
  signups: { total: 1_284, today: 17, guest_free: 402, share_gift: 311, direct_paid: 571 },
  plays: {
    total_paid: 9_640,
    today_paid: 212,
    paying_users: 1_205,
    plays_per_paying_user: 8,
    tier_50: 6_120,
    tier_100: 2_410,
    tier_200: 1_110,
  },
  burn: {
    stakes_in: 5_915.38,
    challenge_payouts: 4_968.9,
    trust_payouts_total: 312,
    net: 634.48,
  },
  trapped_wallet: 1_870.5,
  gifts: { sent: 438, claimed: 311 },
};

/**
 * The rate is payouts over stakes in percent: 645,957 / 769,000 is about 84. Change the three
 * together.
 */
export const PAYOUT = {
  success: true,
  blended_rtp: 84,
  total_stakes: 769_000,
  total_payouts: 645_957,
};

/**
 * Installs are split into two groups that must add up: 615 unique users and 247 anonymous ones
 * make 862.
 */
export const INSTALLS = {
  success: true,
  total_installs: 862,
  today: 9,
  this_week: 74,
  unique_users: 615,
  anonymous_installs: 247,
};

/**
 * Earned and promotional coins add up to the balance: 151,800 + 32,500 = 184,300. The alert's 18%
 * is 32,500 of that, rounded. The ratio at the end matches the week's figures: 16,800 / 7,000 =
 * 2.4.
 */
export const COINS = {
  success: true,
  alerts: [{ level: 'warning', msg: 'Promotional coins are 18% of all in circulation.' }],
  circulation: {
    total_balance: 184_300,
    total_earned: 151_800,
    total_promo: 32_500,
    active_wallets: 640,
    total_wallets: 1_284,
  },
  faucet: { today: 2_450, week: 16_800, month: 71_200, lifetime: 512_400 },
  sink: { today: 1_300, week: 7_000, month: 40_100, lifetime: 328_100 },
  rtp: { value_rtp_pct: 92.5, avg_coins_per_play: 14.2, total_plays: 31_250 },
  redemptions: { catalog: 41_800, cash: 0, voucher: 96_500, expired: 12_800 },
  faucet_sink_ratio: 2.4,
};
