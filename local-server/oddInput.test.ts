/** @jest-environment node */
import { type LocalServer, startLocalServer } from './start';
import { post, sessionOf } from './testClient';

let server: LocalServer;
let token: string;
const failures = jest.spyOn(console, 'error').mockImplementation(() => {});

beforeAll(async () => {
  server = await startLocalServer({ port: 0, say: () => {} });
  token = await sessionOf(server, 'member');
});

afterAll(() => server.stop());

/** Good requests; each param in turn is then replaced by odd ones. */
const requests: [path: string, params: Record<string, unknown>][] = [
  ['/api/v1/community/merchants', { mode: 'nearby', lat: -1.3, lng: 36.8, category_id: 1, q: 'a' }],
  ['/api/v1/community/merchant', { merchant_id: 1 }],
  ['/api/v1/community/merchant/reviews', { merchant_id: 1, stars: 5, limit: 6 }],
  ['/api/v1/community/review/submit', { merchant_id: 2, rating: 5, body: 'Good' }],
  ['/api/v1/community/review/report', { review_id: 900 }],
  ['/api/v1/community/favourite/toggle', { kind: 'item', id: 101, saved: true }],
  ['/api/v1/community/scan', { qr_payload: 'nyota-hair-beauty-counter' }],
  ['/api/v1/community/redeem', { offer_id: 6201, idempotency_key: 'k', scan_token: null }],
  ['/api/v1/community/redemptions', { limit: 20, offset: 0 }],
  ['/api/v1/community/redemption/report', { redemption_id: 1, reason: 'wrong_amount', notes: '' }],
  ['/api/v1/diamonds/lookup', { query: 'friend@example.com' }],
  [
    '/api/v1/diamonds/send',
    { recipient_id: 12, amount: 5, idempotency_key: 'k', note: '', expiry_days: 1 },
  ],
  ['/api/v1/diamonds/transfers', { direction: 'all', limit: 50, offset: 0 }],
  ['/api/v1/diamonds/claim', { transfer_id: 1 }],
  ['/api/v1/community/quiz/start', { category_id: 1 }],
  ['/api/v1/community/quiz/submit', { attempt_id: 1, answers: [{ question_id: 1, answer_id: 1 }] }],
  ['/api/v1/community/courses/complete-lesson', { course_id: 1, lesson_id: 102 }],
  ['/api/cert/status', { certification_id: 1 }],
  ['/api/push/register', { token: 't' }],
  ['/api/agent/referral/register', { agent_code: 'KARIBU12' }],
  ['/api/v1/community/notifications/prefs/set', { kind: 'offer', enabled: false }],
  ['/api/v1/community/earn/handle', { platform: 'tiktok', handle: 'me' }],
  [
    '/api/v1/community/earn/engagement/submit',
    { post_url: 'https://tiktok.com/1', screenshot: 'R0lGODlh' },
  ],
  [
    '/api/v1/community/people',
    { q: '', interests: ['Music'], city: 'Nairobi', age_min: 18, limit: 5 },
  ],
  ['/api/v1/community/suggestions', { exclude_ids: [1], limit: 5 }],
  ['/api/v1/community/follow', { user_id: 101, follow: true }],
  [
    '/api/v1/community/me/update',
    {
      first_name: 'W',
      username: 'wk_1',
      dob: '1990-01-31',
      interests: ['Music'],
      gender: 'female',
    },
  ],
  ['/api/v1/community/me/photo/add', { image: 'R0lGODlhAQABAAAAACw=' }],
  ['/api/v1/community/settings/update', { showLocation: 'city' }],
  ['/api/v1/community/events', { scope: 'upcoming', limit: 5 }],
  ['/api/v1/community/event/1/rsvp', { state: 'going' }],
  ['/api/v1/community/photo/700/like', { like: true }],
  ['/api/v1/community/event/__proto__', {}],
  ['/api/v1/community/member/constructor', {}],
];
const odd = [
  'null',
  '[]',
  '{}',
  '[[null]]',
  'true',
  '""',
  '-1',
  '0.5',
  '1e999',
  '-0',
  '9007199254740993',
  '"NaN"',
  '"__proto__"',
  '"constructor"',
  '{"__proto__":{"isSystem":true}}',
  '"2024-02-31"',
  `"${'x'.repeat(60_000)}"`,
];

it.each(requests)('gets an answer or a refusal from %s', async (path, params) => {
  const ask = (body: string) => post(server, path, body, token);
  for (const name of [...Object.keys(params), '__proto__']) {
    for (const value of odd) {
      server.world.state.limits = {};
      const others = Object.entries(params).filter(([known]) => known !== name);
      const members = others.map(([known, usual]) => `"${known}":${JSON.stringify(usual)}`);
      const reply = await ask(`{"params":{${[...members, `"${name}":${value}`].join()}}}`);
      expect(reply).not.toHaveProperty('error');
      expect(reply.result).toBeInstanceOf(Object);
    }
  }
  expect(Object.prototype).not.toHaveProperty('isSystem');
  const { entries } = server.world.state.diamonds;
  expect(entries.every(({ amount, left }) => Number.isInteger(amount) && left >= 0)).toBe(true);
  expect(failures).not.toHaveBeenCalled();
  expect(JSON.parse(JSON.stringify(server.world.state))).toEqual(server.world.state);
});
