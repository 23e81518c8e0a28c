/**
 * Holds the fixed wording about becoming a host or an ambassador, with no logic of its own. Most
 * lists are tuples marked `as const`, so code that reads them by position gets exact types, and
 * the order within a row matters. Some facts, such as the 60 days and the laptop, occur in more
 * than one list and have to be changed together.
 */
export const OFFERS = [
  ['🥇', 'Gold per referral'],
  ['🏟️', 'Host pools'],
  ['60', 'Days to graduate'],
  ['💻', 'Laptop at Senior'],
] as const;

export const BENEFITS = [
  [
    '🥇',
    'Earn Gold Instantly',
    'Gold for every friend who plays, to spend on task boosts, power-ups and cosmetics.',
  ],
  ['💰', 'Monthly Salary', 'Graduates earn a monthly salary, not commissions.'],
  ['🏟️', 'Host Squad Pools', 'Bring friends into paid quiz pools. More players give more XP.'],
  ['💻', 'Laptop Provided', 'For senior ambassadors.'],
  ['📊', 'Impact Dashboard', 'See your players, how many come back, your rake and your XP.'],
  ['🎓', 'Training & Support', 'A chat group, marketing material, guides and a team lead.'],
] as const;

/**
 * The order is the order in which a host goes through them. The 2,000 XP here repeat `minXp` of
 * the legend level in HOST_LADDER, so the two must agree.
 */
export const STEPS = [
  ['Host Squad Pools', 'Paid quiz pools with your friends earn you host XP.'],
  ['Climb the Host Ladder', 'You move up with the XP that you earn as a host.'],
  ['Reach Legend', 'You can apply once you have 2,000+ XP and players who come back.'],
  [
    'Apply & Graduate',
    'Our team reviews your application. A 60-day trial comes before the salary.',
  ],
] as const;

/**
 * The amounts are text for display, not numbers to calculate with.
 */
export const SALARY_LADDER = [
  ['🌱 Trial', 'Gold only'],
  ['🥉 Junior', '$ 5,000/mo'],
  ['🥈 Senior', '$ 15,000/mo'],
  ['👑 Territory', '$ 36,000/mo'],
  ['🌍 Country Director', '$ 60,000+/mo'],
] as const;

/**
 * Repeats the first text of a row in SALARY_LADDER, emoji included. If that row is renamed, this
 * has to change too, or the two no longer match.
 */
export const MARKED_LEVEL = '🥈 Senior';

export const NO_RISK = [
  'No fees',
  'No money to invest',
  'No experience needed',
  'You keep what you earned, even if you don’t graduate',
  'You can try again with the next batch',
];

export const SUPPORT = [
  ['💬', 'WhatsApp group'],
  ['📚', 'Training materials'],
  ['🗺️', 'Step-by-step guide'],
  ['🧑‍💼', 'Team lead access'],
] as const;

/**
 * Pairs of a question and its answer. The answer about not graduating makes the same two promises
 * as the end of NO_RISK.
 */
export const FAQ = [
  [
    'Does it cost anything?',
    'Nobody pays to become a host or an ambassador. In paid pools, you pay your own entry, and can lose it.',
  ],
  [
    'Do I earn before I am an ambassador?',
    'Yes. Hosts earn Gold for friends who play, and a share of the pools that they fill.',
  ],
  [
    'What if I don’t graduate?',
    'You keep everything you earned, and can apply again with the next batch.',
  ],
  [
    'Is this a pyramid scheme?',
    'No. You earn a share of the pools that people play in, and no money for signing people up. Referrals pay Gold, which is not cash.',
  ],
  ['How long does Legend take?', 'Four to eight weeks for active hosts.'],
] as const;

/** The support ticket with which a host applies. */
export const APPLICATION = {
  title: 'Ambassador application',
  description: 'I would like to become an ambassador.',
  category: 'general',
};
