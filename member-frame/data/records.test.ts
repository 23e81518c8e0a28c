/*
 * These tests check the mappers that turn server JSON into the app's records. The first one sends
 * faulty values to each exported function in this folder whose name starts with “to” and a capital
 * letter; test files are skipped, as their names have a second dot. Each mapper also gets an empty
 * merchant, no items and a balance of 0, which toOffer needs. The later tests call mappers by name
 * through one merged object, and fix the defaults, fallbacks and calculations that a type check
 * can't see.
 */
import { readdirSync } from 'node:fs';
import type { Wire } from '@/utils/json';
import * as agents from './agents';
import * as courses from './courses';
import * as diamonds from './diamonds';
import * as members from './members';
import * as merchants from './merchants';
import * as quizzes from './quizzes';
import * as social from './social';

const records = {
  ...agents,
  ...courses,
  ...diamonds,
  ...members,
  ...merchants,
  ...quizzes,
  ...social,
};

/** All mappers in this folder. New ones are found automatically. */
const MAPPERS = readdirSync(__dirname)
  .filter((file) => /^\w+\.ts$/.test(file))
  .flatMap((file) => Object.entries<unknown>(require(`./${file}`)))
  .filter(([name]) => /^to[A-Z]/.test(name))
  .map(
    ([name, map]) =>
      [name, (data: unknown) => (map as (...args: unknown[]) => object)(data, {}, [], 0)] as const,
  );

/**
 * The server's keys that get faulty values. When a mapper reads a new key, add it here, or the
 * test sees it only as missing.
 */
const FIELDS = [
  'id',
  'name',
  'first_name',
  'price',
  'category',
  'photos',
  'rating',
  'rating_avg',
  'tags',
  'best_offer',
  'offer',
  'distribution',
  'lessons',
  'last_categories',
  'expiry_options',
  'format',
  'file_size',
  'state',
  'direction',
  'date',
  'photo_url',
  'affordable',
  'item_id',
  'last_score',
  'passing_score',
  'kind',
  'enabled',
  'balance_earned',
  'question_count',
];

/**
 * Besides wrong types, these include values that are easily mistaken for missing ones, such as 0,
 * false and '', numbers sent as strings, and lists with unusable entries.
 */
const SHAPES: unknown[] = [
  null,
  undefined,
  0,
  -1,
  1.5,
  1e308,
  '',
  '0',
  '7',
  'seven',
  true,
  false,
  {},
  [],
  [null],
  [[]],
  { name: 3, id: [], average: '4' },
  [{ id: '3', name: null }, 'x', 4, null],
  'javascript:x',
];

test.each(MAPPERS)('%s returns a valid record for any JSON', (_, toRecord) => {
  // The record for an empty object sets the type that each field must keep. A field that is
  // undefined there may have any type, but NaN is a fault everywhere.
  const defaults = toRecord({}) as Record<string, unknown>;
  // Faults are collected instead of failing at the first, so that one run shows them all with the
  // data that caused them.
  const faults: unknown[] = [];
  const check = (data: unknown) => {
    for (const [field, value] of Object.entries(toRecord(data))) {
      const defaultValue = defaults[field];
      const isValid = defaultValue === undefined || typeof value === typeof defaultValue;
      if (!isValid || Number.isNaN(value)) faults.push({ sent: data, field, value });
    }
  };
  for (const shape of SHAPES) {
    check(shape);
    for (const field of FIELDS) check({ [field]: shape, unknown: shape });
    // All fields get the same shape at once, which also tests fallbacks whose sources are all
    // faulty.
    check(Object.fromEntries(FIELDS.map((field) => [field, shape])));
  }
  expect(faults).toEqual([]);
});

describe('merchants and offers', () => {
  const merchant: Wire = { id: 4, name: 'Duka' };
  const items = [records.toItem({ id: 9, name: 'Tea', price: 120 })];
  const offer = (data: object, balance = 0) => records.toOffer(data, merchant, items, balance);

  test('a merchant has no figures that the server didn’t send', () => {
    expect(records.toMerchant({})).toMatchObject({ category: '', categoryId: 0, isSaved: false });
    // A distance sent as a string isn't read as a number, so it stays undefined like the figures
    // that are missing.
    const { distanceKm, rating, ratingCount, bestOffer } = records.toMerchant({
      distance_km: '2.5',
    });
    expect([distanceKm, rating, ratingCount, bestOffer]).toEqual(Array(4).fill(undefined));
  });

  // A numeric rating_avg comes before the nested average, but the string '4.5' is passed over for
  // the 3. A rating_count of 0 is a real count, while false falls back to the nested 2.
  test.each([
    [{ rating_avg: 4.5, rating: { average: 3, count: 2 } }, 4.5, 2],
    [{ rating_avg: '4.5', rating: { average: 3 }, rating_count: 0 }, 3, 0],
    [{ rating_avg: 4.5, rating: { count: 2 }, rating_count: false }, 4.5, 2],
  ])('reads the rating of %j', (data, rating, ratingCount) => {
    expect(records.toMerchant(data)).toMatchObject({ rating, ratingCount });
  });

  // A discount of 0 was sent on purpose, so it must not fall back to the other field.
  test.each([
    [{ discount_amount_kes: 0, discount_kes: 50 }, 0],
    [{ discount_kes: 50 }, 50],
  ])('reads the discount of %j', (data, discountAmountKes) => {
    expect(offer(data)).toMatchObject({ discountAmountKes });
  });

  test('the balance decides only if the server doesn’t', () => {
    // A balance equal to the cost is enough. The server's explicit false wins even with 100
    // diamonds for a cost of 30.
    expect(offer({ diamond_cost: 30 }, 30).affordable).toBe(true);
    expect(offer({ diamond_cost: 30 }, 29).affordable).toBe(false);
    expect(offer({ diamond_cost: 30, affordable: false }, 100).affordable).toBe(false);
  });

  test('the member pays the price minus the discount, but never less than 0', () => {
    // The tea costs 120, so a discount of 20 leaves 100, and one of 500 would give -380, which
    // becomes 0.
    expect(offer({ item_id: 9, discount_kes: 20 }).memberPriceKes).toBe(100);
    expect(offer({ item_id: 9, discount_kes: 500 }).memberPriceKes).toBe(0);
    // Item 8 isn't in the list, so the offer builds it from its own fields, with a price of 0.
    const orphanOffer = offer({ item_id: 8, item_name: 'Cake', discount_kes: 20 });
    expect(orphanOffer).toMatchObject({
      memberPriceKes: 0,
      item: { id: 8, name: 'Cake', priceKes: 0 },
    });
  });
});

// The rows show where a sent 0 or empty list counts and where it doesn't: question_count keeps 0,
// but passing_score becomes 80 and exams_total 3. An empty expiry_options stays empty, while a
// missing one gets the default days. Only known spellings count, so the direction 'SENT' is read
// as received.
test.each([
  [records.toItem({ vat_inclusive: null }), { vatInclusive: true }],
  [records.toItem({ vat_inclusive: false }), { vatInclusive: false }],
  [records.toItem({ photo_url: 'web/p.jpg' }), { photoUrl: 'https://backend.test/web/p.jpg' }],
  [records.toItem({ photo_url: 'HTTPS://cdn.test/p' }), { photoUrl: 'HTTPS://cdn.test/p' }],
  [records.toRedemption({ date: '', redeemed_at: '2026-03-05' }), { redeemedAt: '2026-03-05' }],
  [records.toTransfer({ direction: 'SENT' }), { direction: 'received' }],
  [records.toTransfer({ amount: 20, net_amount: 0 }), { netAmount: 0 }],
  [records.toTransfer({ amount: 20 }), { netAmount: 20 }],
  [records.toTransferPolicy({}), { expiryOptions: [1, 3, 7, 14, 30], defaultExpiryDays: 7 }],
  [records.toTransferPolicy({ expiry_options: [] }), { expiryOptions: [] }],
  [records.toTransferPolicy({ remaining_today: 0 }), { remainingToday: 0 }],
  [records.toTransferPolicy({}), { remainingToday: undefined }],
  [records.toDiamondQuiz({ question_count: 0 }), { questionCount: 0 }],
  [records.toDiamondQuiz({}), { questionCount: 10 }],
  [
    records.toLesson({ format: 'PDF', file_size: '12' }),
    { format: 'written', fileSize: undefined },
  ],
  [records.toExamInfo({ passing_score: 0, last_score: '71' }), { passingScore: 80, lastScore: 71 }],
  [records.toExamInfo({ cooldown_days: 0, last_score: null }), { lastScore: undefined }],
  [
    records.toAgentCertification({ exams_total: 0, exam_score: 0 }),
    { examsTotal: 3, examScore: 0 },
  ],
  [records.toMemberSummary({ first_name: ' Wanjiru ', name: 'W' }), { name: 'Wanjiru' }],
  [records.toMemberSummary({ first_name: ' ', name: 'Wanjiru K' }), { name: 'Wanjiru K' }],
  [records.toNotification({}), { kind: 'diamond' }],
  [records.toReview({ rating: 4 }), { author: 'Member', rating: 4 }],
])('%#: %j has %j', (parsed, expected) => {
  // The expected fields are laid over the record itself, so only these are compared, and a failure
  // still shows the whole record.
  expect(parsed).toEqual({ ...parsed, ...expected });
});
