/*
 * Checks how `callWithFiles` picks a name for each stored body, keeps the idempotency key and
 * reacts to a session change. Writing the body and sending the call are mocked, while the naming,
 * key and session handling run for real.
 */
import { createCallBody } from '@/platform/callBody';
import { FileContent } from '@/utils/callBody';
import { account } from './account';
import { api } from './backend';
import { callWithFiles } from './files';
import { currentIdempotencyKey, withIdempotencyKey } from './request';

jest.mock('@/platform/callBody');
jest.mock('./backend', () => ({ api: { callWithFile: jest.fn(async () => null) } }));

const save = () => callWithFiles('shop', '/save', { photo: new FileContent('file:///a.jpg') });

test('does not overwrite the body of a call that is still being sent', async () => {
  jest.mocked(createCallBody).mockResolvedValue({ discard: jest.fn() } as never);
  // The second call starts while the first still holds 'shop', so it moves on to 'shop-2'.
  await Promise.all([save(), save()]);
  // Both names are released by now, so this call gets 'shop' again.
  await save();
  const names = jest.mocked(createCallBody).mock.calls.map(([name]) => name);
  expect(names).toEqual(['shop', 'shop-2', 'shop']);
});

test('sends the idempotency key even though the files are read first', async () => {
  jest.mocked(createCallBody).mockResolvedValue({ discard: jest.fn() } as never);
  const keys: string[] = [];
  jest.mocked(api.callWithFile).mockImplementation(async () => {
    keys.push(currentIdempotencyKey());
    return null;
  });
  await withIdempotencyKey('wish 1', save);
  await save();
  expect(keys[0]).toBe('wish 1');
  expect(keys[1]).not.toBe('wish 1');
});

test('never sends the documents of one member as the next one', async () => {
  const body = { discard: jest.fn() };
  jest.mocked(createCallBody).mockImplementation(async () => {
    // Lets `callWithFiles` start watching the session first, as a change made before that wouldn't
    // count.
    await null;
    account.noteSessionChange();
    return body as never;
  });
  jest.mocked(api.callWithFile).mockClear();
  await expect(save()).rejects.toThrow('Session expired');
  expect(api.callWithFile).not.toHaveBeenCalled();
  // The body was written although it was never sent, so it must still be removed.
  expect(body.discard).toHaveBeenCalled();
});
