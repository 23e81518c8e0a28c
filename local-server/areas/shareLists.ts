/*
 * Serves the short lists from which members pick something to recommend in a chat. Each route
 * pairs a key with a function that builds plain rows from the world's state or from constants, and
 * one shared wrapper searches the rows, cuts them to the page limit and puts them under that key.
 * Because the search reads the finished rows, whatever a builder puts into a row can also be
 * found. Items are built on top of the shop list, so they follow its rules about which shops are
 * shown and which addresses are hidden.
 */
import { area } from '@/local-server/kernel/area';
import { DAY, utcDay } from '@/local-server/kernel/days';
import { community } from '@/local-server/kernel/envelope';
import { choiceParam, pageParams, textParam } from '@/local-server/kernel/params';
import type { MemberCall, RpcRoutes } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';
import { toServerTime } from '@/utils/time';
import { profileBadges } from './appCourses';
import { isBlocked } from './chat/blocks';
import { hasFinished } from './learning/enrolments';
import { TIERS } from './membershipTiers';
import { openPeerTasks } from './peerTasks';
import { nameFor } from './people/members';
import { coverOf, liveOffers } from './shops';
import { isOnSale } from './shops/listings';
import { addressOf, hidesPlace, isListed } from './shops/merchants';

/** What members can recommend to each other in a chat, as short lists. */

/** Shops in these categories sell services, not goods. */
const SERVICE_CATEGORIES = ['Salon & Beauty', 'Barber Shop', 'Laundry'];

/**
 * The age of each job comes from its place in the list: 3, 9, 15 and 21 days. Inserting a job
 * therefore makes all those after it older.
 */
const JOBS = [
  {
    id: 9601,
    name: 'Field agent, Nairobi East',
    employer: 'Brivano',
    department: 'Merchant success',
    about:
      'You visit shops between Buruburu and Embakasi, show their owners how member offers work, and help with the first orders. You know the estates, you like talking with people, and you write down what you learn.\n\nFull time, with airtime and transport paid.',
    openings: 4,
  },
  {
    id: 9602,
    name: 'Member support, evenings',
    employer: 'Brivano',
    department: 'Support',
    about:
      'You answer members in English and Swahili from four to midnight, from home or from our office on Ngong Road.',
    openings: 2,
  },
  {
    id: 9603,
    name: 'Android developer',
    employer: 'Brivano',
    department: 'Engineering',
    about:
      'You care about phones with little memory and expensive data, because our members have them.',
    openings: 1,
  },
  {
    id: 9604,
    name: 'Community host, Kisumu',
    employer: 'Brivano',
    department: '',
    about: '',
    openings: 1,
  },
].map((job, index) => ({ ...job, daysAgo: 3 + index * 6 }));

/** Brivano's own pages on social networks. */
export const SOCIALS = [
  { id: 'tiktok', icon: 'logo-tiktok', name: 'TikTok', url: 'https://www.tiktok.com/@brivano' },
  {
    id: 'instagram',
    icon: 'logo-instagram',
    name: 'Instagram',
    url: 'https://www.instagram.com/brivano',
  },
  { id: 'x', icon: 'logo-x', name: 'X', url: 'https://x.com/brivano' },
  {
    id: 'facebook',
    icon: 'logo-facebook',
    name: 'Facebook',
    url: 'https://www.facebook.com/brivano',
  },
  { id: 'youtube', icon: 'logo-youtube', name: 'YouTube', url: 'https://www.youtube.com/@brivano' },
  {
    id: 'whatsapp',
    icon: 'logo-whatsapp',
    name: 'WhatsApp',
    url: 'https://whatsapp.com/channel/brivano',
  },
];

/**
 * The only row of its list. It still goes through the search, so a query that doesn't match
 * returns no rows.
 */
const BAZELO = {
  id: 1,
  name: 'Bazelo',
  tagline: 'The till, the stock and the offers of a shop',
  about: 'Takes M-Pesa at the counter and counts what is on the shelf.',
  url: 'https://bazelo.example',
};

/**
 * Builds a row for each listed shop. The address is left empty for shops that are only online or
 * that hide their place, and an unknown category becomes an empty text.
 */
function listShops(world: World) {
  const { merchants, categories } = world.state.market;
  const categoryNames = new Map(categories.map(({ id, name }) => [id, name]));
  return merchants
    .filter((merchant) => isListed(world, merchant))
    .map((merchant) => ({
      id: merchant.id,
      name: merchant.name,
      category: categoryNames.get(merchant.categoryId) ?? '',
      image: coverOf(merchant),
      address: merchant.isOnlineOnly || hidesPlace(merchant) ? '' : addressOf(merchant),
      offers: liveOffers(world, merchant.id).length,
      verified: Boolean(merchant.verifiedAt),
    }));
}

/**
 * Returns the items on sale of shops that sell either goods or services. The kind depends on the
 * shop's category and not on the item: everything that a laundry sells is a service, and a shop
 * without a known category sells products.
 */
function listItems(world: World, kind: 'product' | 'service') {
  const sellers = new Map(
    listShops(world)
      .filter(({ category }) => SERVICE_CATEGORIES.includes(category) === (kind === 'service'))
      .map((shop) => [shop.id, shop]),
  );
  // Returning an empty list drops the item. That happens if its shop is unlisted or of the other
  // kind, or if the item isn't on sale.
  return world.state.market.items.flatMap((item) => {
    const shop = sellers.get(item.merchantId);
    if (!shop || !isOnSale(world, item)) return [];
    return {
      id: item.id,
      merchantId: shop.id,
      name: item.name,
      merchant: shop.name,
      image: coverOf(item) || shop.image,
      priceLabel: `KSh ${item.price.toLocaleString('en-KE')}`,
      address: shop.address,
      category: shop.category,
    };
  });
}

/**
 * Combines three sources into one list: the verified mark, the badges of the profile and the
 * finished courses.
 */
function listBadges(world: World, caller: Account) {
  const { courses } = world.state.learning;
  const finishedCourses = courses.filter(({ id }) => hasFinished(world, caller.id, id));
  // Course badges get 100 plus the id of the course, so course 5 becomes badge 105. This keeps
  // them apart from the fixed 99 of the verified mark.
  return [
    ...(caller.verified
      ? [{ badgeId: 99, name: 'Verified member', category: 'Trust', level: '' }]
      : []),
    ...profileBadges(world, caller.id).map(({ id, name, category, level }) => {
      return { badgeId: id, name, category, level };
    }),
    ...finishedCourses.map(({ id, name, topic }) => {
      return { badgeId: 100 + id, name, category: topic, level: 'Course finished' };
    }),
  ];
}

/** Makes a route for a list. The search finds any text in its rows. */
const listRoute = (key: string, listRows: (call: MemberCall, params: Wire) => object[]) =>
  community((call, params) => {
    const { limit } = pageParams(params, 30);
    const query = textParam(params, 'q', 200).trim().toLowerCase();
    // All values of a row are joined into one text, including ids and links. A query can therefore
    // run across neighbouring fields: “developer brivano” finds a job by the end of its name and
    // its employer. An empty query matches every row.
    const matches = listRows(call, params).filter((row) =>
      Object.values(row).join(' ').toLowerCase().includes(query),
    );
    // The limit is applied after the search, so matches further down the list are still found.
    return { [key]: matches.slice(0, limit) };
  });

const PATH = '/api/v1/community';

/**
 * Task types are made readable, so “data_entry” would become “Data entry”. Any quiz scope other
 * than “all” lists just the caller's own open quizzes, and their own challenges appear in either
 * scope. Plan ids are positions among the tiers that aren't free, starting at 1, so a new tier in
 * the middle shifts the ids after it.
 */
const rpcRoutes: RpcRoutes = {
  [`${PATH}/share/merchants`]: listRoute('merchants', ({ world }) => listShops(world)),
  [`${PATH}/merchant-items`]: listRoute('items', ({ world }, params) =>
    listItems(world, choiceParam(params, 'kind', ['product', 'service'])),
  ),
  [`${PATH}/tasks`]: listRoute('tasks', ({ world, caller }) =>
    openPeerTasks(world, caller).map(({ id, name, type, coins, applications }) => ({
      id,
      name,
      category: type.charAt(0).toUpperCase() + type.slice(1).replace(/_/g, ' '),
      taskType: 'Online',
      earnLabel: `${coins} diamonds`,
      applicants: applications.length,
    })),
  ),
  [`${PATH}/quizzes`]: listRoute('quizzes', ({ world, caller }, { scope }) =>
    world.state.friendQuizzes
      // A challenge is only for its two players.
      .filter(
        ({ makerId, isClosed, duel }) =>
          !isClosed && (makerId === caller.id || (scope === 'all' && !duel)),
      )
      .filter(({ makerId }) => !isBlocked(world, makerId, caller.id))
      .map(({ id, title, token, plays, makerId }) => {
        // The name is looked up for this caller, with an empty text as the fallback.
        const creator = nameFor(world, makerId, caller.id, '');
        return { id, title, token, plays: plays.length, creator };
      }),
  ),
  [`${PATH}/my-badges`]: listRoute('badges', ({ world, caller }) => listBadges(world, caller)),
  [`${PATH}/socials`]: listRoute('socials', () => SOCIALS),
  [`${PATH}/bazelo-app`]: listRoute('apps', () => [BAZELO]),
  [`${PATH}/membership-plans`]: listRoute('plans', () =>
    TIERS.filter((tier) => !tier.is_free).map(({ name, price_kes, features }, index) => ({
      id: index + 1,
      name,
      tagline: features[1],
      price_label: `KSh ${price_kes.toLocaleString('en-KE')} a month`,
      about: features.join(', '),
    })),
  ),
  [`${PATH}/jobs`]: listRoute('jobs', ({ world }) =>
    JOBS.map(({ daysAgo, ...job }) => ({
      ...job,
      // This time stays the same all day.
      posted: toServerTime((utcDay(world.now()) - daysAgo) * DAY),
    })),
  ),
};

/**
 * The lists keep no state of their own, so the area consists of routes alone.
 */
export default area({ rpcRoutes });
