import * as library from 'expo-image-picker';
import { shootPhoto } from './pickers';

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
}));
const { getPendingResultAsync, launchCameraAsync } = jest.mocked(library);

const photo = (uri: string) => ({
  canceled: false as const,
  assets: [{ uri, width: 1, height: 1 }],
});
const SMALL = { longest: 1600, quality: 0.8 };

test('a photo taken while Android ended the app goes to the member who took it', async () => {
  getPendingResultAsync.mockResolvedValue(photo('file:before'));
  launchCameraAsync.mockResolvedValue(photo('file:now'));
  expect(await shootPhoto(SMALL, '11')).toMatchObject({ uri: 'file:now' });

  // The app ends, so the camera never returns a photo to it.
  launchCameraAsync.mockReturnValueOnce(new Promise(() => {}));
  void shootPhoto(SMALL, '11');
  await new Promise(setImmediate);
  expect(await shootPhoto(SMALL, '12')).toMatchObject({ uri: 'file:now' });

  launchCameraAsync.mockReturnValueOnce(new Promise(() => {}));
  void shootPhoto(SMALL, '11');
  await new Promise(setImmediate);
  expect(await shootPhoto(SMALL, '11')).toMatchObject({ uri: 'file:before' });
  expect(await shootPhoto(SMALL, '11')).toMatchObject({ uri: 'file:now' });
});
