import * as library from 'expo-image-picker';
import { choosePhoto, pickPhoto, pickVideo, shootPhoto } from './pickers';
import { storage } from './storage';

const mockStored = new Map<string, string>();
jest.mock('./storage', () => ({
  storage: {
    get: async (key: string) => mockStored.get(key) ?? null,
    set: async (key: string, value: string) => mockStored.set(key, value),
    remove: async (key: string) => mockStored.delete(key),
  },
}));
jest.mock('./fileCopy', () => ({ dropCopy: async () => {} }));
jest.mock('./smallerPhoto', () => ({ smallerPhoto: async (photo: object) => photo }));
jest.mock('expo-image-picker', () => ({
  getPendingResultAsync: jest.fn(),
  launchCameraAsync: jest.fn(),
  launchImageLibraryAsync: jest.fn(),
}));
const { getPendingResultAsync, launchCameraAsync, launchImageLibraryAsync } = jest.mocked(library);

const photo = (uri: string) => ({
  canceled: false as const,
  assets: [{ uri, width: 1, height: 1 }],
});
const SMALL = { longest: 1600, quality: 0.8 };

test.each([
  ['a photo from the camera', launchCameraAsync, (owner: string) => shootPhoto(SMALL, owner)],
  ['a photo', launchImageLibraryAsync, (owner: string) => choosePhoto(SMALL, owner)],
  ['a large photo', launchImageLibraryAsync, pickPhoto],
  ['a video', launchImageLibraryAsync, pickVideo],
])(
  '%s chosen while Android ended the app goes to the member who chose it',
  async (_, open, pick) => {
    getPendingResultAsync.mockResolvedValue(photo('file:before'));
    open.mockResolvedValue(photo('file:now'));
    expect(await pick('11')).toMatchObject({ uri: 'file:now' });

    // The app ends, so it never gets what the member chooses.
    open.mockReturnValueOnce(new Promise(() => {}));
    void pick('11');
    await new Promise(setImmediate);
    expect(await pick('12')).toMatchObject({ uri: 'file:now' });

    open.mockReturnValueOnce(new Promise(() => {}));
    void pick('11');
    await new Promise(setImmediate);
    expect(await pick('11')).toMatchObject({ uri: 'file:before' });
    expect(await pick('11')).toMatchObject({ uri: 'file:now' });
  },
);

test('a photo isn’t taken for a video that was chosen while Android ended the app', async () => {
  getPendingResultAsync.mockResolvedValue(photo('file:before'));
  launchImageLibraryAsync.mockReturnValueOnce(new Promise(() => {}));
  launchImageLibraryAsync.mockResolvedValue(photo('file:now'));
  void choosePhoto(SMALL, '11');
  await new Promise(setImmediate);
  expect(await pickVideo('11')).toMatchObject({ uri: 'file:now' });
});

test('members can choose a photo on a full phone', async () => {
  const full = () => Promise.reject(new Error('database or disk is full'));
  jest.spyOn(storage, 'set').mockImplementationOnce(full);
  jest.spyOn(storage, 'remove').mockImplementationOnce(full);
  launchImageLibraryAsync.mockResolvedValue(photo('file:now'));
  expect(await choosePhoto(SMALL, '11')).toMatchObject({ uri: 'file:now' });
});
