/*
 * Checks that a failed deletion stays inside `dropCopy`, and that files outside the cache folder
 * are left alone.
 */
import { dropCopy } from './fileCopy';

const mockDelete = jest.fn();
jest.mock('expo-file-system', () => ({
  File: class {
    exists = true;
    delete = mockDelete;
  },
  Paths: { cache: { uri: 'file:///cache/' } },
}));

test('an upload doesn’t count as failed because its copy can’t be deleted', async () => {
  mockDelete.mockImplementation(() => {
    throw new Error('Busy');
  });
  // If `dropCopy` rejected, `finally` would pass on that error instead of 'sent'.
  const upload = Promise.resolve('sent').finally(() => dropCopy('file:///cache/1.jpg'));
  expect(await upload).toBe('sent');
  expect(mockDelete).toHaveBeenCalledTimes(1);
  await dropCopy('content://media/1.jpg');
  expect(mockDelete).toHaveBeenCalledTimes(1);
});
