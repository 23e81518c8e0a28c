import { hearServerTime, isTimeKnown, serverNow, serverTime, toServerTime } from './time';

const NOON = Date.UTC(2026, 2, 5, 12);

test.each([
  '2026-03-05 12:00:00',
  '2026-03-05T12:00',
  '2026-03-05 12:00:00.000000',
  '2026-03-05T12:00:00Z',
  '2026-03-05T12:00:00z',
  '2026-03-05T15:00:00+03:00',
  '2026-03-05T08:30:00-0330',
])('%s is one and the same moment', (value) => {
  expect(serverTime(value)).toBe(NOON);
});

test('parts of a second count, however they are written', () => {
  expect(serverTime('2026-03-05 12:00:00.25')).toBe(NOON + 250);
  expect(serverTime('2026-03-05 12:00:00.250999')).toBe(NOON + 250);
});

test.each([
  '',
  'soon',
  '05/03/2026',
  '2026-03-05 12',
  '2026-13-05',
  '2026-03-05 25:00',
  false,
  null,
])('%j is no time', (value) => {
  expect(serverTime(value)).toBeNaN();
});

test('a time survives the way to the server and back', () => {
  expect(toServerTime(NOON)).toBe('2026-03-05 12:00:00');
});

const DAY = 86_400_000;
const written = (ms: number) => new Date(ms).toUTCString();

test.each([
  ['two years ahead', 730 * DAY],
  ['an hour behind', -DAY / 24],
])('a phone that is %s goes by the server once that has answered', (_, off) => {
  jest.useFakeTimers({ now: NOON + off });
  hearServerTime(written(NOON), 200);
  expect(serverNow()).toBe(NOON);

  // On a slow line an answer is old when it comes, and some come without a time.
  jest.advanceTimersByTime(90_000);
  hearServerTime(written(NOON + 2_000), 89_000);
  hearServerTime(null, 200);
  expect(serverNow()).toBe(NOON + 90_000);
  jest.useRealTimers();
});

test('a clock that is set while a reply is on its way is only trusted after the next reply', () => {
  jest.useFakeTimers({ now: NOON });
  hearServerTime(written(NOON), 200);
  jest.setSystemTime(NOON + 10 * DAY);
  hearServerTime(written(NOON), 10 * DAY + 200);
  expect(isTimeKnown()).toBe(false);
  hearServerTime(written(NOON), 200);
  expect([isTimeKnown(), serverNow()]).toEqual([true, NOON]);
  jest.useRealTimers();
});
