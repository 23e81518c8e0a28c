/*
 * Checks which screen `linkTarget` picks for a link, and that the Android intent filters in the
 * app's config accept the path of each link that has a screen. A new rule therefore needs a
 * matching filter, or the table fails. The last test covers `parseLink`, which `linkTarget` relies
 * on for the path.
 */
import { parseLink } from '@/utils/link';
import { linkTarget } from './linkRules';

// The website has fewer links than the backend.
process.env.PUBLIC_WEB_ORIGIN = 'https://www.test';
/**
 * An `import` would be hoisted above the assignment, so `require` is what makes the config load
 * after the origin is set.
 */
const config = require('@/app.config.js');

const quiz = (id: number) => ({
  configId: id,
  config: expect.objectContaining({ id, questions: 10, time_limit: '2:30' }),
});

// Numbers are read up to the first other character, so `12ab` gives 12, and an id of 0 counts as
// none. `quiz-detail/employer-register` opens nothing because the first rule that matches decides,
// even if it returns `undefined`. `r//x` is long enough for its rule, but its segment is empty.
test.each<[path: string, target: object | undefined]>([
  ['community/event/42/photos', { key: 'community-event', params: { id: 42 } }],
  ['community/event/abc', undefined],
  ['community/event/0', undefined],
  ['spill/', undefined],
  ['spill/x', { key: 'spills-send', params: { token: 'x' } }],
  ['dare/t0k/more', { key: 'dare-respond', params: { token: 't0k' } }],
  ['squad/join/AB12', { key: 'squad-pool-invite', params: { code: 'AB12' } }],
  ['friend-quiz/a', undefined],
  ['friend-quiz/ab', { key: 'friend-quiz-play', params: { token: 'ab' } }],
  ['poll/', undefined],
  ['poll/12', { key: 'polls', params: { pollId: 12 } }],
  ['r/agent7?ref=X', { key: 'explore', params: { utm_agent: 'agent7' }, agent: 'agent7' }],
  ['r//x', undefined],
  ['gift/T%2F1', { key: 'viral-landing', params: { token: 'T/1' } }],
  ['gift', { key: 'gifts-hub' }],
  ['gifts', { key: 'gifts-hub' }],
  ['quiz-detail/12ab', { key: 'quiz-detail', params: quiz(12) }],
  ['quiz-detail/employer-register', undefined],
  ['merchant/7', { key: 'community-merchant', params: { merchantId: 7 } }],
  ['merchant/apply', undefined],
  ['jobs/employer-register/now', { key: 'employer-register' }],
  ['employer/register', { key: 'employer-register' }],
  ['play', { key: 'explore' }],
  ['play/more', undefined],
  ['', undefined],
])('the link %p', (path, target) => {
  // The last start has no host, so the path must begin right after the slashes there.
  for (const start of ['https://www.test/', 'http://localhost:8080/', 'brivano://']) {
    expect(linkTarget(`${start}${path}`)).toEqual(target);
  }
  // The phone only opens the app for links to a screen. Other pages of the website open in the
  // browser.
  if (target) expect(isHandedOver(`/${path}`)).toBe(true);
});

test.each(['/', '/faq', '/challenge/config/3', '/community', '/playground', '/web/signup'])(
  'the page %p stays in the browser',
  (path) => expect(isHandedOver(path)).toBe(false),
);

/**
 * Imitates how Android matches a path, without the query. It reads the last intent filter, so the
 * one for web links must stay at the end of the list. Android's pattern syntax is narrower than
 * that of `RegExp`, so patterns should use only what both understand.
 */
function isHandedOver(link: string): boolean {
  const [path = ''] = link.split('?');
  const filters = config.android.intentFilters.at(-1).data;
  return filters.some(
    (filter: { path?: string; pathPrefix?: string; pathPattern?: string }) =>
      filter.path === path ||
      (filter.pathPrefix && path.startsWith(filter.pathPrefix)) ||
      (filter.pathPattern && new RegExp(`^${filter.pathPattern}$`).test(path)),
  );
}

test('opens nothing for an invalid link', () => {
  expect(linkTarget('https://')).toBeUndefined();
  expect(linkTarget('%%%')).toBeUndefined();
  // The last escape is cut short and can't be decoded, so the token is expected just as it was
  // written.
  expect(linkTarget('https://www.test/gift/%E0%A4%A')?.params).toEqual({ token: '%E0%A4%A' });
});

test('reads the query by name, and ignores names that appear twice', () => {
  // `a` is there twice and `b` not at all, so both are `undefined`. The `ref` after the `#` must
  // not replace the one in the query.
  const { query } = parseLink('https://www.test/x?ref=A%20b&refid=c&a=1&a=2&__proto__=x#ref=z');
  expect([query.ref, query.refid, query.a, query.b]).toEqual(['A b', 'c', undefined, undefined]);
});
