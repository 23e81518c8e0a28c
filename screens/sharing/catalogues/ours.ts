/*
 * Defines the catalogues for quizzes, badges, social channels, Bazelo and the membership. Each
 * `load` fetches a list and maps it to the common item shape, which the choice and review steps
 * display; `route` later turns the chosen item into what the card opens. Quizzes are searched by
 * the request, badges and channels on the phone, and the remaining two lists ignore the search.
 */
import {
  type BazeloApp,
  type EarnedBadge,
  listBazeloApp,
  listCustomQuizzes,
  listMembershipPlans,
  listMyBadges,
  listSocials,
  type MembershipPlan,
  type ShareableQuiz,
  type SocialChannel,
} from '@/member-frame/data/shareLists';
import { BAZELO_ORIGIN, PUBLIC_WEB_ORIGIN } from '@/platform/settings';
import { pluralize } from '@/utils/pluralize';
import {
  ALL,
  benefitsOf,
  type CatalogueItem,
  isMatch,
  rowsOf,
  type ShareCatalogue,
} from './catalogue';

/** Catalogues of what the member has made or earned, and of Brivano's own products. */

const quiz: ShareCatalogue = {
  key: 'quiz',
  heading: 'Challenge Someone',
  blurb: (name) => `See how ${name} does.`,
  searchPlaceholder: 'Search your quizzes',
  filters: [{ key: 'mine', label: 'Mine' }, ...ALL],
  // Both the text and the filter go with the request, so nothing is filtered here. `quizItem` is
  // declared further down, which works because `load` runs only after the module has been
  // evaluated.
  load: async ({ q, filter }) => (await listCustomQuizzes({ q, scope: filter })).map(quizItem),
  empty: 'You have not made a quiz yet.',
  rowVisual: 'thumb',
  reviewTitle: 'Share Quiz',
  benefits: benefitsOf(
    ['game-controller', 'Quick play'],
    ['trophy', 'Beat my score'],
    ['happy', 'A laugh'],
  ),
  phrases: ['Bet you cannot beat me', 'Try this one', 'How well do you know me?'],
  cta: 'Play Quiz',
  // Here `href` holds the quiz token, not an address. Encoding keeps the token in one parameter:
  // `a&b=c` becomes `a%26b%3Dc`.
  route: ({ href = '' }) => `friend-quiz-play?token=${encodeURIComponent(href)}`,
};

/**
 * The token goes into `href` because the play route needs it and the id alone isn't enough.
 */
const quizItem = ({ id, title, creator, plays, token }: ShareableQuiz): CatalogueItem => ({
  id,
  title,
  subtitle: creator ? `by ${creator}` : undefined,
  metaRows: rowsOf(['play-circle', pluralize(plays, 'play')]),
  href: token,
});

const badge: ShareCatalogue = {
  key: 'badge',
  heading: 'Share an Achievement',
  blurb: (name) => `Show ${name} what you earned.`,
  searchPlaceholder: 'Search your badges',
  filters: ALL,
  // Fetches all the badges and then searches them on the phone, so a badge can also be found by
  // its category or level.
  load: async ({ q }) =>
    (await listMyBadges())
      .filter(({ name, category, level }) => isMatch(q, [name, category, level]))
      .map(badgeItem),
  empty: 'You have not earned a badge yet.',
  rowVisual: 'thumb',
  reviewTitle: 'Share Badge',
  benefits: benefitsOf(['ribbon', 'Earned it'], ['school', 'Tested'], ['trending-up', 'Wins work']),
  phrases: ['Finally passed this', 'Took a while', 'One down'],
  cta: 'View Badge',
  // The card opens the same page whichever badge was shared.
  route: () => 'badges',
};

/**
 * An empty category becomes `undefined`, so neither the preview nor the sent card has a subtitle.
 * Without a level there is no row.
 */
const badgeItem = ({ badgeId, name, category, level }: EarnedBadge): CatalogueItem => ({
  id: badgeId,
  title: name,
  subtitle: category || undefined,
  metaRows: rowsOf(['ribbon', level]),
});

const followUs: ShareCatalogue = {
  key: 'follow_us',
  heading: 'Share Our Socials',
  blurb: (name) => `Point ${name} at where we post.`,
  searchPlaceholder: 'Search channels',
  filters: ALL,
  // Only the channel's name is searched, not its address.
  load: async ({ q }) =>
    (await listSocials()).filter(({ name }) => isMatch(q, [name])).map(socialItem),
  empty: 'No channels to share just yet.',
  rowVisual: 'thumb',
  reviewTitle: 'Share Channel',
  benefits: benefitsOf(
    ['sparkles', 'New stuff first'],
    ['gift', 'Giveaways'],
    ['people', 'The community'],
  ),
  phrases: ['We post here', 'Worth a follow', 'Good stuff on here'],
  cta: 'Follow Us',
  // A channel without an address opens the public website.
  route: ({ href }) => href || PUBLIC_WEB_ORIGIN,
};

/**
 * Channels have names as ids, but shares need numbers. So use the position in this list, which must
 * not change.
 */
const NETWORKS = ['tiktok', 'instagram', 'x', 'facebook', 'youtube', 'whatsapp'];

const socialItem = ({ id, name, url }: SocialChannel): CatalogueItem => ({
  id: NETWORKS.indexOf(id) + 1,
  title: name,
  subtitle: url.replace(/^https?:\/\/(www\.)?/, ''),
  metaRows: [],
  href: url,
});

const bazelo: ShareCatalogue = {
  key: 'bazelo_app',
  heading: 'Share Bazelo',
  blurb: (name) => `For ${name}, if they run a shop.`,
  searchPlaceholder: 'Bazelo',
  filters: ALL,
  // Takes no query, so the search and the filter don't change the result.
  load: async () => (await listBazeloApp()).map(bazeloItem),
  empty: 'Bazelo could not be loaded.',
  rowVisual: 'thumb',
  reviewTitle: 'Share Bazelo',
  benefits: benefitsOf(
    ['bar-chart', 'Track sales'],
    ['cube', 'Manage stock'],
    ['pricetag', 'Run offers'],
  ),
  phrases: ['This would suit your shop', 'Have a look at this', 'Might help the business'],
  cta: 'Get Bazelo',
  route: ({ href }) => href || BAZELO_ORIGIN,
};

/**
 * Builds its row with `benefitsOf`, which keeps every row it is given, whereas `rowsOf` would drop
 * one without text.
 */
const bazeloItem = ({ id, name, tagline, about, url }: BazeloApp): CatalogueItem => ({
  id,
  title: name,
  subtitle: tagline,
  metaRows: benefitsOf(['information-circle', about]),
  href: url,
});

const plus: ShareCatalogue = {
  key: 'brivano_plus',
  heading: 'Share Brivano Plus',
  blurb: (name) => `What ${name} gets by upgrading.`,
  searchPlaceholder: 'Brivano Plus',
  filters: ALL,
  load: async () => (await listMembershipPlans()).map(planItem),
  empty: 'Brivano Plus could not be loaded.',
  rowVisual: 'thumb',
  reviewTitle: 'Share Brivano Plus',
  benefits: benefitsOf(
    ['flash', 'More plays'],
    ['trending-up', 'Earn faster'],
    ['lock-open', 'More categories'],
  ),
  phrases: ['This is what I use', 'Worth it if you play daily', 'Have a look at this'],
  cta: 'See Brivano Plus',
  // Every plan leads to the same membership page.
  route: () => 'membership',
};

/**
 * The price appears twice on purpose: as a row for the preview, and as `priceLabel` for the card.
 * `requestFor` compares the two and removes the row from the card, so both must hold the same
 * text.
 */
const planItem = ({ id, name, tagline, priceLabel, about }: MembershipPlan): CatalogueItem => ({
  id,
  title: name,
  subtitle: tagline || undefined,
  metaRows: rowsOf(['pricetag', priceLabel], ['information-circle', about]),
  priceLabel: priceLabel || undefined,
});

/**
 * The lookup is built from each catalogue's `key`, so a repeated key would replace an earlier
 * catalogue.
 */
export const ownCatalogues = [quiz, badge, followUs, bazelo, plus];
