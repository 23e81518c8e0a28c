/*
 * Tests the phone's pickers against a fake camera, photo library, storage and file system.
 * `mockStored` and `mockFiles` outlive each load of the module, as a phone's storage and cache
 * outlive the app. `shoot` loads the module afresh to play a new start of the app, and
 * `endBehindCamera` leaves one such start hanging. The fake clock orders the opening, the photo
 * and the next start.
 */
import { pickPhoto } from './pickers';

/**
 * Jest lets a mock factory use an outer variable only if its name begins with `mock`.
 */
const mockStored = new Map<string, string>();
jest.mock('./storage', () => ({
  storage: {
    get: async (key: string) => mockStored.get(key) ?? null,
    set: async (key: string, value: string) => mockStored.set(key, value),
    remove: async (key: string) => mockStored.delete(key),
  },
}));
jest.mock('./smallerPhoto', () => ({ smallerPhoto: async (photo: object) => photo }));

const mockCamera = jest.fn();
const mockLibrary = async () => ({
  assets: [{ uri: 'file:home.png', fileName: 'home.png', base64: 'with the place' }],
});
jest.mock('expo-image-picker', () => ({
  launchCameraAsync: () => mockCamera(),
  launchImageLibraryAsync: () => mockLibrary(),
}));

/** The files in the package's folder, by address: their size, and when they were written. */
const mockFiles = new Map<string, { size: number; lastModified: number }>();
jest.mock('expo-file-system', () => {
  class File {
    uri: string;
    constructor(uri: string) {
      this.uri = uri;
      Object.assign(this, mockFiles.get(uri));
    }
    exists = true;
    base64 = async () => `drawn ${this.uri}`;
    delete = () => mockFiles.delete(this.uri);
  }
  class Directory {
    exists = true;
    /**
     * The inner folder has to be skipped, as it is no `File`.
     */
    list = () => [new Directory(), ...[...mockFiles.keys()].map((uri) => new File(uri))];
  }
  return { Directory, File, Paths: { cache: { uri: 'file:' } } };
});

const MINUTE = 60_000;
/** Starts the app, and opens the camera in it. */
async function shoot(owner: string): Promise<string | undefined> {
  let pickers: typeof import('./pickers') | undefined;
  // A fresh copy reads the clock again, so `APP_STARTED_AT` is the time of this start.
  jest.isolateModules(() => {
    pickers = require('./pickers');
  });
  jest.advanceTimersByTime(MINUTE);
  return (await pickers?.takeSmallPhoto({ maxSide: 1600, quality: 0.8 }, owner))?.uri;
}

/** Android ends the app while the camera is open. */
async function endBehindCamera(size: number): Promise<void> {
  // Never settles, so the `finally` in `takeSmallPhoto` doesn't run and the stored opening
  // remains.
  mockCamera.mockReturnValueOnce(new Promise(() => {}));
  void shoot('11');
  // Also lets pending promises run, so that the opening is stored before the photo is written.
  await jest.advanceTimersByTimeAsync(MINUTE);
  mockFiles.set('file:left', { size, lastModified: Date.now() });
  // A photo has to be older than the next start: with equal times, `isTaken` would refuse it.
  jest.advanceTimersByTime(1);
}

beforeEach(() => {
  jest.useFakeTimers();
  mockFiles.clear();
  mockFiles.set('file:chosen earlier', { size: 9, lastModified: Date.now() });
  jest.advanceTimersByTime(1);
  mockCamera.mockResolvedValue({ assets: [{ uri: 'file:now' }] });
});
afterEach(() => jest.useRealTimers());

test('a member gets the photo that they took while Android ended the app, and nobody else does', async () => {
  await endBehindCamera(9);
  expect(await shoot('12')).toBe('file:now');
  await endBehindCamera(9);
  expect(await shoot('11')).toBe('file:left');
  expect(await shoot('11')).toBe('file:now');
});

test('the camera opens again if no photo was taken, or too long ago', async () => {
  await endBehindCamera(0);
  expect(await shoot('11')).toBe('file:now');
  await endBehindCamera(9);
  jest.advanceTimersByTime(60 * MINUTE);
  expect(await shoot('11')).toBe('file:now');
});

test('members can take a photo on a full phone', async () => {
  const full = () => {
    throw new Error('database or disk is full');
  };
  // Storing and removing both fail once. If either error got through, the member would lose the
  // photo.
  jest.spyOn(mockStored, 'set').mockImplementationOnce(full);
  jest.spyOn(mockStored, 'delete').mockImplementationOnce(full);
  expect(await shoot('11')).toBe('file:now');
});

test('a photo from the library comes without the place where it was taken', async () => {
  // The text shows that the redrawn file was read, and not the library's own base64.
  expect(await pickPhoto()).toMatchObject({ fileName: 'home.jpg', base64: 'drawn file:home.png' });
});
