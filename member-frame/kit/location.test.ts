/*
 * Checks `getCoords` against a mocked phone and a fake clock that starts at 0. The module
 * remembers its last position, so each test first calls `restartApp` for a fresh copy. The tests
 * then change the phone's answers or move the clock, and compare the result.
 */
import { location } from '@/platform/location';

jest.mock('@/platform/location', () => ({
  location: {
    requestAccess: jest.fn(),
    lastKnown: jest.fn(),
    switchOn: jest.fn(),
    current: jest.fn(),
  },
}));

const phone = jest.mocked(location);
const nairobi = { lat: -1.28, lng: 36.82 };

/** Restarts the app, without a stored position. */
async function restartApp() {
  // `isolateModules` runs its callback at once and gives it a separate module registry. `doMock`
  // hands the new copy the same `phone` mocks that the tests control.
  let newModule: typeof import('./location') | undefined;
  jest.isolateModules(() => {
    jest.doMock('@/platform/location', () => ({ location: phone }));
    newModule = require('./location');
  });
  // The cast is needed because TypeScript doesn't see that the callback has set the variable.
  return (newModule as typeof import('./location')).getCoords;
}

// By default, access is granted and the phone knows a position. `current` never settles, so only
// the timeout can end a wait for it. The resets also clear the call counts.
beforeEach(() => {
  jest.useFakeTimers({ now: 0 });
  phone.requestAccess.mockResolvedValue(true);
  phone.lastKnown.mockResolvedValue(nairobi);
  phone.switchOn.mockReset().mockResolvedValue();
  phone.current.mockReset().mockReturnValue(new Promise(() => {}));
});

test('a position is used for five minutes, even if the permission is withdrawn', async () => {
  const getCoords = await restartApp();
  expect(await getCoords()).toEqual({ status: 'ok', coords: nairobi });
  phone.requestAccess.mockResolvedValue(false);
  // The position was stored at 0, so at 299,999 ms it is still used without asking for access. At
  // 300,000 ms it is too old, and the refusal shows. An exact request skips the stored position,
  // so it is refused even before that.
  jest.setSystemTime(299_999);
  expect(await getCoords()).toMatchObject({ status: 'ok' });
  expect(await getCoords(true)).toEqual({ status: 'denied' });
  jest.setSystemTime(300_000);
  expect(await getCoords()).toEqual({ status: 'denied' });
});

test('with `isExact`, returns the current position instead of an old one', async () => {
  const getCoords = await restartApp();
  const mombasa = { lat: -4.04, lng: 39.67 };
  // The phone's last known position is an hour old, and in another town.
  phone.lastKnown.mockImplementation(async (maxAge = Infinity) =>
    maxAge < 3_600_000 ? undefined : nairobi,
  );
  // The exact request asks for a last position of at most 300,000 ms, gets none, and so moves on
  // to `current`.
  phone.current.mockResolvedValue(mombasa);
  expect(await getCoords(true)).toEqual({ status: 'ok', coords: mombasa });
});

test('waits six seconds for a fix', async () => {
  const getCoords = await restartApp();
  phone.lastKnown.mockRejectedValue(new Error('off'));
  const result = getCoords();
  await jest.advanceTimersByTimeAsync(5_999);
  const onResult = jest.fn();
  void result.then(onResult);
  // Lets waiting promise callbacks run, so that a result that came too early would be noticed
  // here.
  await jest.advanceTimersByTimeAsync(0);
  expect(onResult).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(1);
  expect(await result).toEqual({ status: 'unavailable' });
});

test('with `isExact`, waits until the member has switched location on, and otherwise does not ask', async () => {
  const getCoords = await restartApp();
  phone.lastKnown.mockResolvedValue(undefined);
  let answer = () => {};
  phone.switchOn.mockReturnValue(
    new Promise((done) => {
      answer = done;
    }),
  );
  const result = getCoords(true);
  // Twenty seconds is more than the six allowed for a fix. The request survives because that limit
  // only starts once `switchOn` has settled.
  await jest.advanceTimersByTimeAsync(20_000);
  phone.current.mockResolvedValue(nairobi);
  answer();
  expect(await result).toEqual({ status: 'ok', coords: nairobi });
  expect(phone.requestAccess).toHaveBeenLastCalledWith(true);
  // A fresh copy has no stored position, so this rough request does reach the phone. The count of
  // `switchOn` must stay at the one call from before.
  const list = await restartApp();
  await list();
  expect(phone.requestAccess).toHaveBeenLastCalledWith(false);
  expect(phone.switchOn).toHaveBeenCalledTimes(1);
});

test('never fails', async () => {
  const getCoords = await restartApp();
  phone.requestAccess.mockRejectedValue(new Error('no such service'));
  expect(await getCoords()).toEqual({ status: 'unavailable' });
});
