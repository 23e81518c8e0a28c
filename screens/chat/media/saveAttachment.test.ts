/*
 * Tests the names that saved attachments get and the place where they end up: the gallery, a
 * chosen folder, or nowhere if the member cancels. The download and the calls to the device are
 * mocked, while storage is a working map, so a chosen folder is remembered from one save to the
 * next. One listener collects the alerts, and the tests read from it what the member was told.
 */
import { addToGallery, pickFolder, writeIntoFolder } from '@/platform/exportedFiles';
import { storage } from '@/platform/storage';
import { onAlert } from '@/services/alert';
import { dropAttachmentCopy, loadAttachment } from '@/services/chat/attachments';
import { safeName, saveAttachment } from './saveAttachment';

jest.mock('@/platform/exportedFiles', () => ({
  mayAddToGallery: async () => ({ granted: true }),
  askToAddToGallery: async () => ({ granted: true }),
  addToGallery: jest.fn(),
  pickFolder: jest.fn(),
  writeIntoFolder: jest.fn(),
}));
jest.mock('@/platform/storage', () => {
  // The map is created inside the factory, because Jest moves `jest.mock` above the imports, where
  // constants of the test file aren't ready yet.
  const entries = new Map<string, string>();
  return {
    storage: {
      get: async (key: string) => entries.get(key) ?? null,
      set: async (key: string, value: string) => entries.set(key, value),
      remove: async (key: string) => entries.delete(key),
    },
  };
});
jest.mock('@/services/chat/attachments', () => ({
  loadAttachment: jest.fn(),
  dropAttachmentCopy: jest.fn(async () => undefined),
}));

const alerted = jest.fn();
onAlert(({ title, message }) => alerted(title, message));

const PHOTO = { id: 42, mimeType: 'image/png' };
const DOCUMENT = { id: 43, mimeType: 'application/pdf', fileName: 'a/b.pdf' };

beforeEach(async () => {
  // This forgets earlier calls but keeps changed results, such as a rejected download, so the
  // normal results are set again below.
  jest.clearAllMocks();
  // A folder left by an earlier test would keep the picker from being asked.
  await storage.remove('brivano.chat.saveDirectory');
  jest.mocked(loadAttachment).mockResolvedValue('file:///copy');
  for (const mock of [addToGallery, writeIntoFolder]) jest.mocked(mock).mockResolvedValue();
  jest.mocked(pickFolder).mockResolvedValue('content://papers');
});

// In `scan.1234567` the ending has seven characters, one more than an extension may have, so
// `.pdf` is added. In the name with `../..`, the control character goes first, then slashes become
// underscores, then leading dots are cut, which leaves `_.._.x.pdf`.
test.each([
  [{ ...PHOTO }, 'brivano-42.png'],
  [{ ...PHOTO, fileName: ' \n ' }, 'brivano-42.png'],
  [{ ...DOCUMENT }, 'a_b.pdf'],
  [{ id: 1, mimeType: 'text/plain', fileName: 'notes' }, 'notes'],
  [{ id: 1, mimeType: 'application/gzip', fileName: 'archive.tar.gz' }, 'archive.tar.gz'],
  [{ id: 1, mimeType: 'application/pdf', fileName: 'scan.1234567' }, 'scan.1234567.pdf'],
  [{ id: 1, mimeType: 'application/pdf', fileName: '../..\\.x\u0000.pdf' }, '_.._.x.pdf'],
  // Phones would show this name as "photokpa.jpg".
  [{ id: 1, mimeType: '', fileName: 'photo\u202Egpj.apk' }, 'photogpj.apk'],
])('saves %j as %s', (attachment, name) => {
  expect(safeName(attachment)).toBe(name);
});

test('saves a photo in the gallery, and keeps the copy for the chat', async () => {
  await saveAttachment(PHOTO);
  expect(addToGallery).toHaveBeenCalledWith('file:///copy', 'brivano-42.png');
  expect(alerted.mock.calls).toEqual([['Saved', 'Saved to your gallery.']]);
  expect(dropAttachmentCopy).not.toHaveBeenCalled();
});

test('asks for a folder once, and again if that folder is gone', async () => {
  await saveAttachment(DOCUMENT);
  await saveAttachment(DOCUMENT);
  expect(pickFolder).toHaveBeenCalledTimes(1);
  expect(alerted).toHaveBeenLastCalledWith('Saved', 'a_b.pdf saved to your chosen folder.');
  // The chat doesn't display a PDF from its copy, so each save drops the copy afterwards.
  expect(dropAttachmentCopy).toHaveBeenCalledTimes(2);
  // The failed write makes the code forget the stored folder, ask for another and write once more.
  jest.mocked(writeIntoFolder).mockRejectedValueOnce(new Error('gone'));
  jest.mocked(pickFolder).mockResolvedValue('content://other');
  await saveAttachment(DOCUMENT);
  expect(writeIntoFolder).toHaveBeenLastCalledWith(
    'content://other',
    'file:///copy',
    'a_b.pdf',
    'application/pdf',
  );
});

test('saves a file in a folder if the gallery refuses it, and says nothing if the member cancels', async () => {
  // A refusal by the gallery isn't reported. The save goes on to the folder, where `undefined`
  // from the picker means that the member cancelled.
  jest.mocked(addToGallery).mockRejectedValue(new Error('unknown kind'));
  jest.mocked(pickFolder).mockResolvedValue(undefined);
  await saveAttachment(PHOTO);
  expect(pickFolder).toHaveBeenCalled();
  expect(alerted).not.toHaveBeenCalled();
});

test('saves once after two taps, and tells the member if it fails', async () => {
  jest.mocked(loadAttachment).mockRejectedValue(new Error('No line'));
  // The first call sets the saving flag before it waits for anything, so the second returns at
  // once and only one alert appears.
  await Promise.all([saveAttachment(PHOTO), saveAttachment(PHOTO)]);
  expect(alerted.mock.calls).toEqual([['Could not download', 'No line']]);
});
