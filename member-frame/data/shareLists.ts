/*
 * Loads the lists from the community routes and turns each raw row into a typed one. Most lists go
 * through `readList`, which passes on a caller's filters and converts the rows. Courses and shops
 * go through `readPlainList` instead, as their replies may lack the `data` wrapper, and are
 * filtered here. Both paths end in `rowsIn`, which tells an empty list from a missing one. Venues
 * are the exception: they come from `listEvents`.
 */
import { api } from '@/api/backend';
import { readCommunity } from '@/api/community';
import { flag, numberFrom, recordOf, textFrom } from '@/api/fields';
import { getCoords } from '@/member-frame/kit/location';
import { isRecord, record, records, text, type Wire } from '@/utils/json';
import { type EventInfo, listEvents, placeOf } from './events';

/**
 * Short lists of what members can share in a chat. If one can't be loaded, the error has a message
 * for the member.
 */

export type ShareableMerchant = ReturnType<typeof toShop>;
/**
 * The row types are inferred from the converters below, so changing a converter's fields changes
 * its type for callers too.
 */
export type ShareableItem = ReturnType<typeof toShopItem>;
export type ShareableTask = ReturnType<typeof toTask>;
export type ShareableQuiz = ReturnType<typeof toQuiz>;
export type EarnedBadge = ReturnType<typeof toBadge>;
export type SocialChannel = ReturnType<typeof toChannel>;
export type BazeloApp = ReturnType<typeof toApp>;
export type OpenPosition = ReturnType<typeof toPosition>;
export type CourseSummary = ReturnType<typeof toCourse>;
export type MembershipPlan = ReturnType<typeof toPlan>;

const toShop = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  category: textFrom('category'),
  image: textFrom('image'),
  address: textFrom('address'),
  /** How many offers are live. */
  offers: numberFrom('offers'),
  verified: flag('verified'),
});

const toShopItem = recordOf({
  id: numberFrom('id'),
  merchantId: numberFrom('merchantId'),
  name: textFrom('name'),
  /** The shop's name. */
  merchant: textFrom('merchant'),
  image: textFrom('image'),
  priceLabel: textFrom('priceLabel'),
  address: textFrom('address'),
  category: textFrom('category'),
});

const toTask = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  category: textFrom('category'),
  taskType: textFrom('taskType'),
  earnLabel: textFrom('earnLabel'),
  deadline: textFrom('deadline'),
  applicants: numberFrom('applicants'),
});

const toQuiz = recordOf({
  id: numberFrom('id'),
  title: textFrom('title'),
  creator: textFrom('creator'),
  plays: numberFrom('plays'),
  /** The token in the link that opens the quiz. */
  token: textFrom('token'),
});

const toBadge = recordOf({
  badgeId: numberFrom('badgeId'),
  name: textFrom('name'),
  category: textFrom('category'),
  level: textFrom('level'),
});

const toChannel = recordOf({
  /** The network, such as "tiktok". */
  id: textFrom('id'),
  name: textFrom('name'),
  url: textFrom('url'),
  icon: textFrom('icon'),
});

const toApp = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  tagline: textFrom('tagline'),
  about: textFrom('about'),
  url: textFrom('url'),
});

/**
 * A shop or an event venue in one common shape. The `id` belongs to either a merchant or an event,
 * so a shop and a venue may have the same one; `href` tells them apart.
 */
export interface Place {
  id: number;
  name: string;
  category: string;
  address: string;
  /**
   * `null` for venues, and for shops whose distance didn't arrive as a number.
   */
  distanceKm: number | null;
  image: string | null;
  /** The route that opens it. */
  href: string;
}

const toPosition = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  employer: textFrom('employer'),
  department: textFrom('department'),
  about: textFrom('about'),
  openings: numberFrom('openings'),
  posted: textFrom('posted'),
});

/**
 * The quoted names are the keys in the server's row and may differ from the property:
 * `lesson_count` becomes `lessonCount`.
 */
const toCourse = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  topic: textFrom('topic'),
  part: textFrom('part'),
  lessonCount: numberFrom('lesson_count'),
  minutes: numberFrom('minutes'),
  isAgentTrack: flag('is_agent_track'),
});

const toPlan = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  tagline: textFrom('tagline'),
  priceLabel: textFrom('price_label'),
  about: textFrom('about'),
});

/**
 * Spread after the caller's filters, so that it wins: `{ q: 'a', limit: 50 }` is sent with a limit
 * of 30.
 */
const LIMIT = { limit: 30 };

export const listMerchants = (filters: object = {}) =>
  readList('share/merchants', 'merchants', 'businesses', toShop, filters);

export const listMerchantItems = (filters: object = {}) =>
  readList('merchant-items', 'items', 'items', toShopItem, filters);

export const listCommunityTasks = (filters: object = {}) =>
  readList('tasks', 'tasks', 'tasks', toTask, filters);

export const listCustomQuizzes = (filters: object = {}) =>
  readList('quizzes', 'quizzes', 'quizzes', toQuiz, filters);

/**
 * The empty filters matter: with them the limit of 30 is sent, without them no params are.
 */
export const listMyBadges = () => readList('my-badges', 'badges', 'your badges', toBadge, {});

export const listSocials = () => readList('socials', 'socials', 'our channels', toChannel);

export const listBazeloApp = () => readList('bazelo-app', 'apps', 'Bazelo', toApp);

export const listJobs = (filters: object = {}) =>
  readList('jobs', 'jobs', 'open positions', toPosition, filters);

export const listMembershipPlans = () =>
  readList('membership-plans', 'plans', 'Brivano Plus', toPlan);

/** Filters the courses here, as the server always sends all of them. */
export async function listCourses({ q = '', part = 'all' } = {}): Promise<CourseSummary[]> {
  // The part must match as a whole, apart from case: "Consult" finds "consult", but "con" doesn't.
  // The query may occur anywhere in the name, topic and part, which are joined with spaces. An
  // empty query matches every course.
  const wantedPart = part.toLowerCase();
  const courses = await readPlainList('courses', 'courses', 'courses');
  return courses
    .map(toCourse)
    .filter((course) => wantedPart === 'all' || course.part.toLowerCase() === wantedPart)
    .filter(({ name, topic, part: coursePart }) => hasQuery(q, name, topic, coursePart));
}

/** Returns places to share: shops with an address, or the venues of events. */
export async function listPlaces({ q = '', scope = 'nearby' } = {}): Promise<Place[]> {
  // Events are searched here, after at most 30 were requested, so fewer may remain. Those without
  // a place are dropped, which is why `toVenue` can rely on an address.
  if (scope === 'events') {
    const events = await listEvents('upcoming', 30);
    return events
      .filter((event) => placeOf(event) && hasQuery(q, event.title, placeOf(event)))
      .map(toVenue);
  }
  // Only the "nearby" scope asks for the position. Without coordinates, for example after a
  // denial, the request falls back to "browse" and still returns shops.
  const { coords } = scope === 'nearby' ? await getCoords() : {};
  const area = coords ? { mode: 'nearby', lat: coords.lat, lng: coords.lng } : { mode: 'browse' };
  // Here the server does the searching, unlike for events and courses. Shops that are online only
  // or have a blank address are removed after the limit was applied, so the list can be shorter
  // than 30 although more shops exist.
  const shops = await readPlainList('merchants', 'merchants', 'places', { ...area, q, ...LIMIT });
  return shops
    .filter((shop) => !shop.is_online_only && text(shop.address_text).trim())
    .map(toPlace);
}

function toVenue(event: EventInfo): Place {
  return {
    id: event.id,
    name: event.title,
    category: 'Event venue',
    address: placeOf(event),
    distanceKm: null,
    image: event.image || null,
    href: `community-event?id=${event.id}`,
  };
}

/**
 * Accepts a category that is either plain text or a record with a `name`. A distance of 2 is kept,
 * but the text "2" becomes `null`. The converted `id` is also used in `href`, so the two agree.
 */
function toPlace(shop: Wire): Place {
  const { distance_km: distance, category } = shop;
  const id = numberFrom('id')(shop);
  return {
    id,
    name: text(shop.name),
    category: text(isRecord(category) ? category.name : category),
    address: text(shop.address_text),
    distanceKm: typeof distance === 'number' ? distance : null,
    image: text(shop.photo_url) || null,
    href: `community-merchant?merchant_id=${id}`,
  };
}

/** Returns whether the joined texts contain the query. */
const hasQuery = (query: string, ...parts: (string | undefined)[]) =>
  parts
    .map((part) => part ?? '')
    .join(' ')
    .toLowerCase()
    .includes(query.toLowerCase());

/** Loads the list under `key`. With `filters`, it has at most 30 rows. */
async function readList<T>(
  route: string,
  key: string,
  subject: string,
  toRow: (data: Wire) => T,
  filters?: object,
): Promise<T[]> {
  // `filters &&` keeps the params `undefined` for lists called without filters, so these send no
  // limit either.
  const data = await readCommunity(route, subject, filters && { ...filters, ...LIMIT });
  return rowsIn(data, key, subject).map((row) => toRow(row));
}

/**
 * Loads a list from a route that may or may not wrap it in `data`. Its refusals have no messages
 * for members.
 */
async function readPlainList(
  route: string,
  key: string,
  subject: string,
  params?: object,
): Promise<Wire[]> {
  // Both `{ data: { courses: [] } }` and `{ courses: [] }` are accepted. A refusal has no list
  // under the key, so it fails in `rowsIn` with the general message.
  const reply = record(await api.read(`/api/v1/community/${route}`, params));
  return rowsIn(isRecord(reply.data) ? reply.data : reply, key, subject);
}

/**
 * An empty array is a valid list and returns no rows. If the key is missing or holds something
 * else, this throws, so that a failed load doesn't look like an empty list. `subject` completes
 * the sentence that members read, such as "Could not load our channels."
 */
function rowsIn(data: Wire, key: string, subject: string): Wire[] {
  if (!Array.isArray(data[key])) throw new Error(`Could not load ${subject}.`);
  return records(data[key]);
}
