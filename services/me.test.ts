/*
 * Checks how `MeStore` loads the member's profile, keeps it fresh and changes its city. The tests
 * make their own store, but the `api` spies, `account` and `authStore` are shared. `loadProfile`
 * gives a store that already holds Amina in Nairobi, so a test can go on from a known state. Where
 * the order of replies matters, `pendingReply` holds one back until the test answers it, mostly to
 * let an outdated reply arrive after newer data.
 */
import { account } from '@/api/account';
import { api } from '@/api/backend';
import { pendingReply } from '@/api/fakeFetch';
import type { AccountProfile } from '@/api/replies';
import { Unconfirmed } from '@/utils/failure';
import type { Reply } from '@/utils/reply';
import { authStore } from './auth';
import { MeStore } from './me';

const getMyProfile = jest.spyOn(api, 'getMyProfile');
const updateProfile = jest.spyOn(api, 'updateProfile');

const SESSION = { name: 'Amina Yusuf', email: '', mustResetPassword: false };
const AMINA = { id: 7, name: 'Amina Yusuf', city: 'Nairobi' };

async function loadProfile() {
  getMyProfile.mockResolvedValueOnce(AMINA);
  const me = new MeStore();
  await me.refresh();
  return me;
}

// Also removes one-time replies that were queued but not used, which would otherwise answer a
// request of the next test.
beforeEach(() => jest.resetAllMocks());

describe('loading', () => {
  it('sends one request for all callers while it is loading', async () => {
    getMyProfile.mockResolvedValue(AMINA);
    const me = new MeStore();
    const [header, explore] = [jest.fn(), jest.fn()];
    me.subscribe(header);
    me.subscribe(explore);
    // Asks while two followers are subscribed: all of them have to share one request, and both
    // followers hear of the result.
    await me.refresh();
    expect(getMyProfile).toHaveBeenCalledTimes(1);
    for (const follower of [header, explore]) {
      expect(follower).toHaveBeenLastCalledWith(expect.objectContaining({ name: 'Amina Yusuf' }));
    }
  });

  it.each([
    ['a refusal', async () => ({ error: 'Not now' })],
    ['an empty reply', async () => ({})],
    ['a lost connection', () => Promise.reject(new Error('Connection lost'))],
  ])('keeps the old profile after %s, and tries again the next time', async (_, reply) => {
    const me = await loadProfile();
    // The failed attempt gives back the profile from before instead of throwing. It must not block
    // the next `refresh`, which sends a new request and gets the new name.
    getMyProfile.mockImplementationOnce(reply);
    expect(await me.refresh()).toMatchObject({ name: 'Amina Yusuf' });
    getMyProfile.mockResolvedValueOnce({ ...AMINA, name: 'Amina Y.' });
    expect(await me.refresh()).toMatchObject({ name: 'Amina Y.' });
  });

  it('stays up to date without a request on every page', async () => {
    // Set before the profile is loaded, so that its age is counted on the same clock that is moved
    // forward below.
    jest.useFakeTimers();
    const me = await loadProfile();
    await me.refreshIfOld();
    expect(getMyProfile).toHaveBeenCalledTimes(1);
    // Right after loading, `refreshIfOld` sent nothing. After 60 seconds it sends the second
    // request.
    jest.advanceTimersByTime(60_000);
    getMyProfile.mockResolvedValueOnce({ ...AMINA, city: 'Kisumu' });
    await me.refreshIfOld();
    expect(me.get()?.city).toBe('Kisumu');
    // Without a profile the age doesn't matter: the third request goes out although no time has
    // passed.
    me.clear();
    getMyProfile.mockResolvedValueOnce(AMINA);
    await me.refreshIfOld();
    expect(getMyProfile).toHaveBeenCalledTimes(3);
    jest.useRealTimers();
  });

  it('keeps showing the new picture if it has the same address as the old one', async () => {
    const withPicture = { ...AMINA, avatar_url: '/avatar/7.jpg' };
    getMyProfile.mockResolvedValue(withPicture);
    const me = new MeStore();
    await me.refresh();
    // The address stays the same when the picture changes, so a `?v=` number is added to make it a
    // different one.
    me.bumpAvatar('/avatar/7.jpg');
    const profile = me.get();
    expect(profile?.avatarUrl).toMatch(/7\.jpg\?v=\d+$/);
    await me.refresh();
    // The same object, not just an equal one: the repeated reply neither removes the number nor
    // counts as a change.
    expect(me.get()).toBe(profile);
    getMyProfile.mockResolvedValue({ ...withPicture, avatar_url: '/avatar/8.jpg' });
    await me.refresh();
    expect(me.get()?.avatarUrl).toMatch(/8\.jpg$/);
  });

  it('is loaded again after a change, and updates the name of the signed-in member', async () => {
    // Requested before the change and answered after it, so it still has the old name and city.
    const oldReply = pendingReply<AccountProfile>();
    getMyProfile.mockReturnValueOnce(oldReply.promise);
    const me = new MeStore();
    const refresh = me.refresh();
    authStore.set({ loading: false, user: { ...SESSION, uid: 7 } });
    getMyProfile.mockResolvedValueOnce({ ...AMINA, name: 'Amina Kamau', city: 'Mombasa' });
    // Can't wait for the request that is already open, since that one may not know of the change.
    // It sends its own.
    await me.refreshAfterChange();
    oldReply.answer(AMINA);
    await refresh;
    expect(me.get()).toMatchObject({ name: 'Amina Kamau', city: 'Mombasa' });
    expect(authStore.get().user?.name).toBe('Amina Kamau');
  });

  it('ignores a reply that comes after the member has signed out', async () => {
    const [first, second] = [pendingReply<AccountProfile>(), pendingReply<AccountProfile>()];
    getMyProfile.mockReturnValueOnce(first.promise).mockReturnValueOnce(second.promise);
    const me = new MeStore();
    const firstRefresh = me.refresh();
    account.noteSessionChange();
    me.clear();
    // Must not join the first request, which belongs to the session that has ended.
    const secondRefresh = me.refresh();
    first.answer(AMINA);
    // Waits until the late reply has been handled. Otherwise the check below could pass too early.
    await firstRefresh;
    expect(me.get()).toBeUndefined();
    second.answer({ id: 8, name: 'Brian Otieno' });
    expect(await secondRefresh).toMatchObject({ userId: 8 });
  });

  // `handle` goes before `username`, an empty one is passed over, and a username gets the "@" in
  // front.
  it.each([
    [{ handle: '@amina', username: 'other' }, '@amina'],
    [{ handle: '', username: 'amina' }, '@amina'],
    [{}, ''],
  ])('reads the handle of %j', async (names, handle) => {
    getMyProfile.mockResolvedValueOnce({ id: 7, ...names });
    expect(await new MeStore().refresh()).toMatchObject({ handle });
  });
});

describe('setCity', () => {
  // A `null` reply counts as saved, just like an explicit success.
  it.each([{ success: true }, null])('shows the city before it is saved: %j', async (reply) => {
    const me = await loadProfile();
    updateProfile.mockResolvedValueOnce(reply);
    // Not awaited yet, so the next line sees the city before the reply is handled. The spaces
    // around it are already gone.
    const saving = me.setCity(' Kisumu ');
    expect(me.get()?.city).toBe('Kisumu');
    expect(await saving).toBe(true);
    expect(updateProfile).toHaveBeenCalledWith({ city: 'Kisumu' });
    expect(me.get()?.city).toBe('Kisumu');
  });

  it.each([
    ['the server refuses', async () => ({ success: false })],
    ['the connection is lost', () => Promise.reject(new Error('Connection lost'))],
  ])('shows the old city again if %s', async (_, reply) => {
    const me = await loadProfile();
    updateProfile.mockImplementationOnce(reply);
    expect(await me.setCity('Kisumu')).toBe(false);
    expect(me.get()?.city).toBe('Nairobi');
  });

  it.each([
    ['Kisumu', true],
    ['Nairobi', false],
  ])('shows %s if the reply was lost and the profile has that city', async (city, isSaved) => {
    const me = await loadProfile();
    // `Unconfirmed` leaves open whether the city was saved, so the profile is read again and
    // decides: Kisumu there means true, Nairobi means false.
    updateProfile.mockRejectedValueOnce(new Unconfirmed());
    getMyProfile.mockResolvedValueOnce({ ...AMINA, city });
    expect(await me.setCity('Kisumu')).toBe(isSaved);
    expect(me.get()?.city).toBe(city);
  });

  it('does not change the profile of the next member if saving for the last one fails', async () => {
    const me = await loadProfile();
    const saveReply = pendingReply<Reply>();
    updateProfile.mockReturnValueOnce(saveReply.promise);
    const saving = me.setCity('Kisumu');
    me.clear();
    // The next member has the very city that was being saved. Comparing cities alone would
    // therefore take it for the failed change and put Nairobi back.
    getMyProfile.mockResolvedValueOnce({ id: 8, city: 'Kisumu' });
    await me.refresh();
    saveReply.answer({ success: false });
    expect(await saving).toBe(false);
    expect(me.get()).toMatchObject({ userId: 8, city: 'Kisumu' });
  });

  it('is not replaced by a profile that was requested before the change', async () => {
    const me = await loadProfile();
    const profileReply = pendingReply<AccountProfile>();
    getMyProfile.mockReturnValueOnce(profileReply.promise);
    const reading = me.refresh();
    updateProfile.mockResolvedValueOnce({ success: true });
    await me.setCity('Kisumu');
    // This reply still says Nairobi, but the city was saved after it was requested, so even the
    // waiting `refresh` gives Kisumu.
    profileReply.answer(AMINA);
    expect(await reading).toMatchObject({ city: 'Kisumu' });
  });

  // With no profile loaded, the result is false and no request is sent.
  it('does nothing without a profile', async () => {
    expect(await new MeStore().setCity('Kisumu')).toBe(false);
    expect(updateProfile).not.toHaveBeenCalled();
  });
});
