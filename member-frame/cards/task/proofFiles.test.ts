/*
 * Runs `pickDocument` with a faked picker, photo converter and server call, and checks which file
 * and name would be uploaded.
 */
import { callWithFiles } from '@/api/files';
import { pickFile } from '@/platform/pickers';
import { pickDocument } from './proofFiles';

jest.mock('@/api/files', () => ({
  callWithFiles: jest.fn(async () => ({ success: true })),
}));
jest.mock('@/platform/pickers');
jest.mock('@/platform/fileCopy', () => ({ dropCopy: async () => undefined }));
jest.mock('@/platform/smallerPhoto', () => ({
  smallerPhoto: async () => ({
    uri: 'file:nowhere.jpg',
    fileName: 'home.jpg',
    mimeType: 'image/jpeg',
  }),
}));

// The photo must go out with the converter's address and name, while the PDF keeps its own. The
// capital `JPG` also covers upper-case extensions.
test.each([
  ['home.JPG', 'file:nowhere.jpg', 'home.jpg'],
  ['plan.pdf', 'file:plan.pdf', 'plan.pdf'],
])('clients don’t learn from %s where a photo was taken', async (name, uri, filename) => {
  const file = () => ({ uri: `file:${name}`, fileName: name, mimeType: '' });
  jest.mocked(pickFile).mockResolvedValue({ name, size: 9, file, discard: () => {} });
  await pickDocument();
  // Without a call `params` is undefined, so the comparison below fails.
  const [, , params] = jest.mocked(callWithFiles).mock.lastCall ?? [];
  expect(params).toEqual({ file: { uri }, filename });
});
