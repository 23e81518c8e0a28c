/*
 * Tests what is left on the phone after an attempt to delete an account that succeeds, is refused,
 * or loses its reply. `deleteAccount` prepares unfinished work and runs the hook, and
 * `expectDropped` checks that everything of the member was removed, or nothing. After a lost
 * reply, the tests end the session themselves and then call `finishDeletion`. The mocked storage
 * outlives a single test, so those that depend on earlier requests clear it first.
 */
import { act, renderHook } from '@testing-library/react-native';
import { account } from '@/api/account';
import { api } from '@/api/backend';
import { dropFile } from '@/platform/keptFiles';
import { onAlert } from '@/services/alert';
import { auth } from '@/services/auth';
import { deletionRequest } from '@/services/deletionRequest';
import { unfinishedWork } from '@/services/unfinishedWork';
import { unsentForms } from '@/services/unsentForms';
import { dropVideo } from '@/services/videos/keptVideos';
import { Unconfirmed } from '@/utils/failure';
import type { Reply } from '@/utils/reply';
import { finishDeletion, useDeletion } from './useDeletion';

const VIDEO = { id: 1, owner: 11, file: 'clip.mp4', from: '', seconds: 9 };

jest.mock('@/services/videos/keptVideos', () => ({
  keptVideos: () => [VIDEO],
  dropVideo: jest.fn(),
}));
/**
 * Jest moves `jest.mock` calls to the top and lets their factories use outside variables only if
 * the names start with `mock`.
 */
const mockStored = new Map<string, string>();
jest.mock('@/platform/storage', () => ({
  storage: {
    get: async (key: string) => mockStored.get(key) ?? null,
    set: async (key: string, value: string) => void mockStored.set(key, value),
    remove: async (key: string) => void mockStored.delete(key),
  },
}));
jest.mock('@/platform/keptFiles', () => ({ dropFile: jest.fn(async () => undefined) }));
// Gives pending promises a turn without a real wait, so the loop in `finishDeletion` can go on.
jest.mock('@/utils/pause', () => ({ pause: () => new Promise(setImmediate) }));

/**
 * Does not end the session in `account`: tests that need that call `setMember(undefined, true)`.
 */
const logout = jest.spyOn(auth, 'logout').mockResolvedValue();

/** Deletes the account of a member who has unfinished work on this phone. */
async function deleteAccount(reply: () => Promise<Reply>): Promise<void> {
  account.setMember(11);
  await unfinishedWork.keep('11 unsent 4001 -5', { id: -5, attachment: {} });
  // Belongs to member 112 and must survive. Its key also starts with "11", so it would be lost if
  // keys were matched without the space after the number.
  await unfinishedWork.keep('112 unsent 4001 -6', { id: -6, attachment: {} });
  await unsentForms.keep('11 discussion', { now: { title: 'Boda boda' } });
  // Resets the call counts but keeps the mocked behaviour, so `expectDropped` counts from this
  // deletion on.
  jest.clearAllMocks();
  jest.spyOn(api, 'deleteAccount').mockImplementation(reply);
  const { result } = renderHook(() => useDeletion('No'));
  await act(() => result.current.run({ password: 'karibu2026' }));
}

/**
 * `count` is 0 or 1, and is also the number of messages removed. After a deletion 2 - 1 = 1 is
 * left, that of the other member.
 */
function expectDropped(count: number): void {
  expect(logout).toHaveBeenCalledTimes(count);
  expect(dropVideo).toHaveBeenCalledTimes(count);
  expect(dropFile).toHaveBeenCalledTimes(count);
  const items = Object.values(unfinishedWork.store.get()).filter(Boolean);
  expect(items).toHaveLength(2 - count);
  expect(Boolean(unsentForms.store.get()['11 discussion'])).toBe(count === 0);
}

test.each([
  [false, 0],
  [true, 1],
])(
  'removes recordings, unsent messages and forms from the phone if the account was deleted: %s',
  async (success, dropCount) => {
    await deleteAccount(async () => ({ success }));
    expectDropped(dropCount);
  },
);

// The columns after the name are: whether the server still knows the session, the hours until the
// session ends, and how often things are removed.
test.each([
  ['the session ends soon', false, 0, 1],
  ['the session ends a day later', false, 24, 0],
  ['the account is still there', true, 0, 0],
])(
  'removes them after a lost reply only if it was deleted: %s',
  async (_, isSignedIn, hours, dropCount) => {
    const ask = jest.spyOn(api, 'isSignedIn');
    // If the session is gone, this question gets no reply either, so the outcome stays open until
    // later.
    if (isSignedIn) ask.mockResolvedValue(true);
    else ask.mockRejectedValue(new Unconfirmed());
    await deleteAccount(() => Promise.reject(new Unconfirmed()));
    // Nothing may be removed while it is unknown whether the account still exists.
    expectDropped(0);
    // Moves the clock on by 24 × 3,600,000 = 86,400,000 ms in the second case. A session that ends
    // so late is no proof of a deletion.
    const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + hours * 3_600_000);
    await act(async () => account.setMember(undefined, true));
    await act(finishDeletion);
    clock.mockRestore();
    expectDropped(dropCount);
  },
);

test('leaves the rest to `finishDeletion` if another call has found out first', async () => {
  mockStored.clear();
  // Ends the session while the hook is still asking, as another call might. The hook then finds no
  // member and must leave the rest alone.
  jest.spyOn(api, 'isSignedIn').mockImplementation(async () => {
    account.setMember(undefined, true);
    return false;
  });
  await deleteAccount(() => Promise.reject(new Unconfirmed()));
  expectDropped(0);
  await act(finishDeletion);
  expectDropped(1);
});

test('tells the member even if another call of the ended session ends at that moment', async () => {
  jest.spyOn(api, 'isSignedIn').mockRejectedValue(new Unconfirmed());
  await deleteAccount(() => Promise.reject(new Unconfirmed()));
  account.setMember(undefined, true);
  const alert = jest.fn();
  const stop = onAlert(({ title }) => alert(title));
  // Lets a request end just while the stored one is being read. Only the first read is replaced;
  // another one would reach the real function.
  jest.spyOn(deletionRequest, 'read').mockImplementationOnce(async () => {
    account.noteRequestEnd(-1);
    return 11;
  });
  await act(finishDeletion);
  stop();
  // Exactly one alert: the message is neither lost nor repeated.
  expect(alert.mock.calls).toEqual([['Account Deleted']]);
});

test.each([
  ['an earlier request has deleted the account', true, 1],
  ['the session had ended before the first request', false, 0],
])('if a request is refused without a session: %s', async (_, isSecond, dropCount) => {
  mockStored.clear();
  jest.spyOn(api, 'isSignedIn').mockRejectedValue(new Unconfirmed());
  // The lost reply leaves a stored request behind. This is what tells the two cases apart when the
  // next request is refused.
  if (isSecond) await deleteAccount(() => Promise.reject(new Unconfirmed()));
  await deleteAccount(async () => {
    account.setMember(undefined, true);
    throw new Error('Session expired');
  });
  await act(finishDeletion);
  expectDropped(dropCount);
});
