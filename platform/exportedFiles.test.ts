/*
 * Checks that files are complete when they reach another app or a folder. An in-memory file system
 * stands in for the phone's: files are entries of `mockFiles`, and their writes finish late, so
 * code that doesn't wait for a write is caught with missing content. `mockShared` holds what a
 * file contained when it was shared.
 */
import { setTimeout as mockPause } from 'node:timers/promises';
import { writeIntoFolder } from './exportedFiles';
import { shareFile } from './shareFile';

const mockFiles = new Map<string, string>();
const mockShared: (string | undefined)[] = [];

/** Its files write later, as those of newer versions do. */
jest.mock('expo-file-system', () => {
  class File {
    uri: string;
    offset = 0;
    constructor(uri: string) {
      this.uri = uri;
    }
    create = () => mockFiles.set(this.uri, '');
    open = () => this;
    close() {}
    async write(piece: string | Uint8Array) {
      // Reads the old content before the pause, so two overlapping writes would start from the
      // same text, and the later one would drop the other's piece.
      const oldContent = mockFiles.get(this.uri);
      await mockPause();
      mockFiles.set(this.uri, oldContent + piece.toString());
    }
    async readBytes(length: number) {
      const bytes = Buffer.from(mockFiles.get(this.uri) ?? '').subarray(this.offset);
      this.offset += length;
      return bytes.subarray(0, length);
    }
  }
  class Directory {
    uri: string;
    constructor(uri: string) {
      this.uri = uri;
    }
    createFile(name: string) {
      const file = new File(`${this.uri}/${name}`);
      file.create();
      return file;
    }
  }
  return { Directory, File, FileMode: {}, Paths: { cache: { uri: 'file:///cache/' } } };
});
jest.mock('expo-sharing', () => ({
  isAvailableAsync: async () => true,
  shareAsync: async (uri: string) => void mockShared.push(mockFiles.get(uri)),
}));

test('a file is complete when another app gets it', async () => {
  await shareFile('badge.png', 'iVBORw0KGgo=', 'image/png', 'My badge');
  expect(mockShared).toEqual(['iVBORw0KGgo=']);
});

test('a large file is complete when it has been saved into a folder', async () => {
  // These 3,000,000 bytes take two reads of 1,048,576 and one of 902,848, then an empty one that
  // ends the loop.
  const song = 'la'.repeat(1_500_000);
  mockFiles.set('file:///cache/song', song);
  await writeIntoFolder('content://music', 'file:///cache/song', 'song.mp3', 'audio/mpeg');
  expect(mockFiles.get('content://music/song.mp3') === song).toBe(true);
});
