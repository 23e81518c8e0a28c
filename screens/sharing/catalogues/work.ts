/*
 * Turns records from the list functions into cards that a member can search, pick and share. Each
 * catalogue holds the wording of its pages, a load function and a route function. A search text
 * goes through load to a list function, and a mapper makes each record a CatalogueItem. The route
 * is built from the ids in such an item, so a mapper has to set the ids that its route reads. The
 * mappers that are constants stand below their catalogues, which works only because load is called
 * after the module has been set up.
 */
import {
  type CourseSummary,
  listCommunityTasks,
  listCourses,
  listJobs,
  listMerchantItems,
  listMerchants,
  type OpenPosition,
  type ShareableItem,
  type ShareableMerchant,
  type ShareableTask,
} from '@/member-frame/data/shareLists';
import { shortDate } from '@/utils/dates';
import { pluralize } from '@/utils/pluralize';
import { serverTime } from '@/utils/time';
import { truncate } from '@/utils/typed';
import { ALL, benefitsOf, type CatalogueItem, rowsOf, type ShareCatalogue } from './catalogue';

/** Catalogues of shops, products, courses and work. */

const merchant: ShareCatalogue = {
  key: 'merchant',
  heading: 'Share a Business',
  blurb: (name) => `Send ${name} somewhere worth going.`,
  searchPlaceholder: 'Search businesses or places',
  filters: ALL,
  // Only the search text is passed on. The filter is left out, because this catalogue offers
  // nothing beyond ALL.
  load: async ({ q }) => (await listMerchants({ q })).map(merchantItem),
  empty: 'No businesses to share just yet.',
  rowVisual: 'thumb',
  reviewTitle: 'Share Business',
  benefits: benefitsOf(
    ['storefront', 'Local business'],
    ['pricetag', 'Member offers'],
    ['location', 'Nearby'],
  ),
  phrases: ['I go here all the time', 'Ask for the member price', 'You will like this place'],
  cta: 'View Business',
  // The id goes out as merchant_id, one of the two spellings that the shop page looks for.
  route: ({ id }) => `community-merchant?merchant_id=${id}`,
};

/**
 * An empty category becomes undefined, so the subtitle counts as not set. With 0 offers the second
 * row gets undefined rather than a text about 0 offers.
 */
const merchantItem = (shop: ShareableMerchant): CatalogueItem => ({
  id: shop.id,
  title: shop.name,
  subtitle: shop.category || undefined,
  image: shop.image,
  metaRows: rowsOf(
    ['location', shop.address],
    ['pricetag', shop.offers ? pluralize(shop.offers, 'live offer') : undefined],
  ),
  tail: shop.verified ? 'Verified' : undefined,
});

const product: ShareCatalogue = {
  key: 'product',
  heading: 'Recommend an Item',
  blurb: (name) => `Something ${name} might want.`,
  searchPlaceholder: 'Search items',
  filters: ALL,
  load: async ({ q }) => (await listMerchantItems({ q, kind: 'product' })).map(shopItem),
  empty: 'No items to share just yet.',
  rowVisual: 'thumb',
  reviewTitle: 'Share Product',
  benefits: benefitsOf(
    ['bag-handle', 'Good value'],
    ['storefront', 'Local seller'],
    ['checkmark-circle', 'Worth it'],
  ),
  phrases: ['This is the one I use', 'Good price right now', 'Thought of you'],
  cta: 'View product',
  // Item 4 of shop 2 gives community-item?itemId=4&merchantId=2. The item page loads with both
  // ids, so shopItem must pass merchantId on.
  route: ({ id, merchantId }) => `community-item?itemId=${id}&merchantId=${merchantId}`,
};

const service: ShareCatalogue = {
  key: 'service',
  heading: 'Recommend a Service',
  blurb: (name) => `Someone ${name} can rely on.`,
  searchPlaceholder: 'Search services',
  filters: ALL,
  load: async ({ q }) => (await listMerchantItems({ q, kind: 'service' })).map(shopItem),
  empty: 'No services to share just yet.',
  rowVisual: 'thumb',
  reviewTitle: 'Share Service',
  benefits: benefitsOf(
    ['construct', 'Does good work'],
    ['time', 'Quick'],
    ['location', 'Close by'],
  ),
  phrases: ['They do a good job', 'This is who I use', 'Worth the trip'],
  cta: 'View Service',
  // Opens the shop behind the service, so it reads merchantId and not the id of the item itself.
  route: ({ merchantId }) => `community-merchant?merchant_id=${merchantId}`,
};

/**
 * Serves both products and services, so a change here affects two catalogues. The price is passed
 * as a row and again as priceLabel, and the review page is expected to show it once.
 */
const shopItem = (item: ShareableItem): CatalogueItem => ({
  id: item.id,
  title: item.name,
  subtitle: item.merchant || undefined,
  image: item.image,
  metaRows: rowsOf(['pricetag', item.priceLabel], ['location', item.address]),
  tail: item.category || undefined,
  priceLabel: item.priceLabel || undefined,
  merchantId: item.merchantId,
});

const task: ShareCatalogue = {
  key: 'task',
  heading: 'Share Paid Work',
  blurb: (name) => `A job ${name} could take on.`,
  searchPlaceholder: 'Search tasks',
  filters: ALL,
  load: async ({ q }) => (await listCommunityTasks({ q })).map(taskItem),
  empty: 'No open tasks to share right now.',
  rowVisual: 'thumb',
  reviewTitle: 'Share Task',
  benefits: benefitsOf(['cash', 'Paid work'], ['flash', 'Start now'], ['person', 'Good fit']),
  phrases: ['This looks like your thing', 'Easy money', 'You could do this'],
  cta: 'View Task',
  route: ({ id }) => `community-task-detail?taskId=${id}`,
};

/**
 * The category wins over the task type as subtitle. Without a usable deadline the time row gets
 * undefined, and with 0 applicants there is no tail.
 */
function taskItem(work: ShareableTask): CatalogueItem {
  const deadline = serverTime(work.deadline);
  return {
    id: work.id,
    title: work.name,
    subtitle: work.category || work.taskType || undefined,
    metaRows: rowsOf(
      ['diamond', work.earnLabel],
      ['time', deadline ? `By ${shortDate(deadline)}` : undefined],
    ),
    tail: work.applicants ? `${work.applicants} applied` : undefined,
  };
}

const course: ShareCatalogue = {
  key: 'course',
  heading: 'Share a Course',
  blurb: (name) => `Help ${name} learn, grow and earn.`,
  searchPlaceholder: 'Search courses',
  filters: [
    ...ALL,
    { key: 'consult', label: 'Consult' },
    { key: 'implement', label: 'Implement' },
    { key: 'support', label: 'Support' },
  ],
  // The chosen filter key goes to the server list as part, so the keys above must be values that
  // listCourses understands.
  load: async ({ q, filter }) => (await listCourses({ q, part: filter })).map(courseItem),
  empty: 'No courses to share just yet.',
  rowVisual: 'thumb',
  reviewTitle: 'Share Course',
  benefits: benefitsOf(
    ['school', 'Get certified'],
    ['book', 'Written lessons'],
    ['briefcase', 'Work with it'],
  ),
  phrases: ['This is worth your time', 'Start with this one', 'Thought of you'],
  cta: 'View Course',
  route: ({ id }) => `community-course?courseId=${id}`,
};

/**
 * A count of 0 is treated like a missing one: neither "0 lessons" nor "0 min" is passed to the
 * rows.
 */
const courseItem = ({ id, name, topic, lessonCount, minutes }: CourseSummary): CatalogueItem => ({
  id,
  title: name,
  subtitle: topic || undefined,
  metaRows: rowsOf(
    ['book', lessonCount ? pluralize(lessonCount, 'lesson') : undefined],
    ['time', minutes ? `${minutes} min` : undefined],
  ),
  tail: 'Included',
});

const job: ShareCatalogue = {
  key: 'job',
  heading: 'Share a Job',
  blurb: (name) => `Help ${name} find her next opportunity.`,
  searchPlaceholder: 'Search roles',
  filters: ALL,
  load: async ({ q }) => (await listJobs({ q })).map(jobItem),
  empty: 'No open positions to share just yet.',
  rowVisual: 'thumb',
  reviewTitle: 'Share Job',
  benefits: benefitsOf(
    ['briefcase', 'Real opening'],
    ['trending-up', 'Room to grow'],
    ['people', 'Good team'],
  ),
  phrases: ['This looks like you', 'Worth applying for', 'Thought of you'],
  cta: 'View Job',
  route: ({ id }) => `community-jobs?id=${id}`,
};

/**
 * The number of openings is only told from 2 up: 3 gives "3 openings", while 1 gives no tail. The
 * description is shortened with a limit of 90 to fit a row.
 */
const jobItem = (position: OpenPosition): CatalogueItem => ({
  id: position.id,
  title: position.name,
  subtitle: position.employer || undefined,
  metaRows: rowsOf(
    ['business', position.department],
    ['document-text', truncate(position.about, 90)],
  ),
  tail: position.openings > 1 ? `${position.openings} openings` : undefined,
});

/**
 * The catalogues are not exported one by one, so a new one reaches other modules only if it is
 * added here.
 */
export const workCatalogues = [merchant, product, service, task, course, job];
