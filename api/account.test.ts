import { AccountChanged, account, forThisAccount } from './account';

test('clears the data once for each change to another member', () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => undefined);
  const reset = jest.fn();
  account.onChange(() => {
    throw new Error('a store that fails');
  });
  account.onChange(reset);
  const resetsAfter = (uid: number | undefined, hasExpired = false) => {
    reset.mockClear();
    account.setMember(uid, hasExpired);
    return reset.mock.calls.length;
  };
  // The session expired while the app was closed, so the member's files are still on the phone.
  expect(resetsAfter(undefined, true)).toBe(1);
  expect([3, 3, undefined, undefined, 3, 4].map((uid) => resetsAfter(uid))).toEqual([
    0, 0, 1, 0, 0, 1,
  ]);
  // Data of the last member may have arrived after the sign-out.
  expect([undefined, 5].map((uid) => resetsAfter(uid))).toEqual([1, 1]);
  expect(account.uid()).toBe(5);
  warn.mockRestore();
});

test('throws for work of an account that has signed out, however the work ends', async () => {
  await expect(forThisAccount(Promise.resolve(1))).resolves.toBe(1);
  await expect(forThisAccount(Promise.reject(new Error('No')))).rejects.toThrow('No');
  const late = [Promise.resolve(1), Promise.reject(new Error('No'))].map(forThisAccount);
  account.noteSessionChange();
  for (const work of late) await expect(work).rejects.toBeInstanceOf(AccountChanged);
});
