/*
 * Checks parsing and writing of server times, and the correction of the phone's clock. The clock
 * state lives in the module and carries over from test to test, so each test first calls
 * `setServerTime` to replace it.
 */
import { isTimeKnown, serverNow, serverTime, setServerTime, toServerTime } from './time';

/**
 * Months count from 0 in `Date.UTC`, so 2 is March.
 */
const NOON = Date.UTC(2026, 2, 5, 12);

test.each([
  '2026-03-05 12:00:00',
  '2026-03-05T12:00',
  '2026-03-05 12:00:00.000000',
  '2026-03-05T12:00:00Z',
  '2026-03-05T12:00:00z',
  '2026-03-05T15:00:00+03:00',
  '2026-03-05T08:30:00-0330',
])('%s is read as the same time', (value) => {
  expect(serverTime(value)).toBe(NOON);
});

test('reads fractions of a second in any length', () => {
  // ".25" is padded to 250 ms, while ".250999" is cut to its first three digits.
  expect(serverTime('2026-03-05 12:00:00.25')).toBe(NOON + 250);
  expect(serverTime('2026-03-05 12:00:00.250999')).toBe(NOON + 250);
});

// Month 13 and hour 25 match the pattern but roll over in `Date.UTC`, so the comparison with the
// original text rejects them.
test.each([
  '',
  'soon',
  '05/03/2026',
  '2026-03-05 12',
  '2026-13-05',
  '2026-03-05 25:00',
  false,
  null,
])('%j isn’t a time', (value) => {
  expect(serverTime(value)).toBeNaN();
});

test('writes a time in the server’s format', () => {
  expect(toServerTime(NOON)).toBe('2026-03-05 12:00:00');
});

const DAY = 86_400_000;
const dateHeader = (ms: number) => new Date(ms).toUTCString();

test.each([
  ['two years ahead', 730 * DAY],
  ['an hour behind', -DAY / 24],
])('a phone whose clock is %s uses the server’s time after the first reply', (_, offsetMs) => {
  jest.useFakeTimers({ now: NOON + offsetMs });
  setServerTime(dateHeader(NOON), 200);
  expect(serverNow()).toBe(NOON);

  // On a slow connection, a reply is old when it arrives. Some replies have no time.
  jest.advanceTimersByTime(90_000);
  // By the corrected clock this reply is 88 s old, within the 89 s waited, so nothing is
  // corrected.
  setServerTime(dateHeader(NOON + 2_000), 89_000);
  setServerTime(null, 200);
  expect(serverNow()).toBe(NOON + 90_000);
  jest.useRealTimers();
});

test('if the phone’s clock changes during a request, the time is known only after the next reply', () => {
  jest.useFakeTimers({ now: NOON });
  setServerTime(dateHeader(NOON), 200);
  jest.setSystemTime(NOON + 10 * DAY);
  // The 10 days of apparent age fit the equally wrong waiting time, so the clock isn't corrected
  // yet.
  setServerTime(dateHeader(NOON), 10 * DAY + 200);
  expect(isTimeKnown()).toBe(false);
  setServerTime(dateHeader(NOON), 200);
  expect([isTimeKnown(), serverNow()]).toEqual([true, NOON]);
  jest.useRealTimers();
});
