/*
 * Checks that `withoutVideoLocation` blanks the recorded place and keeps the rest, using a mock of
 * `expo-file-system`. `putFile` fills the shared `mockFile`, the mocked `File` reads and changes
 * its buffers in place, and the tests then compare them with the bytes they expect. `putFile` has
 * to come first in a test: it also resets the count of bytes read, but not `isOpen`.
 */
import { setTimeout as mockPause } from 'node:timers/promises';
import { withoutVideoLocation } from './videoPlace';

/** The file's start and end. What is between them can't be read. */
const mockFile = { start: Buffer.from(''), end: Buffer.from(''), size: 0, read: 0, isOpen: false };
jest.mock('expo-file-system', () => {
  class File {
    offset = 0;
    open() {
      mockFile.isOpen = true;
      return this;
    }
    close() {
      mockFile.isOpen = false;
    }
    rest() {
      // With a `size` of 110 and an `end` of 10 bytes, offset 103 is byte 3 of `end`. The results
      // share memory with the buffers, so `writeBytes` changes `mockFile` itself.
      const { start, end, size } = mockFile;
      if (this.offset < start.length) return start.subarray(this.offset);
      if (this.offset >= size - end.length) return end.subarray(this.offset - size + end.length);
      throw new Error('Could not be read');
    }
    // Newer versions of the package return a promise, and write later.
    async readBytes(length: number) {
      const bytes = Uint8Array.from(this.rest().subarray(0, length));
      mockFile.read += bytes.length;
      return bytes;
    }
    async writeBytes(bytes: Uint8Array) {
      // If the caller closes the file without waiting for this, the write is lost and the test
      // fails.
      await mockPause();
      if (mockFile.isOpen) this.rest().set(bytes);
    }
  }
  return { File, Paths: { cache: { uri: 'file:///cache/' } } };
});

const PICKED_VIDEO = 'file:///cache/ImagePicker/1.mp4';
const HOME = '-01.2921+036.8219/';
/**
 * Has the length of `HOME`, as the sizes of the boxes around it must stay right.
 */
const NOWHERE = '-00.0000+000.0000/';

function putFile(start: string, middle = 0, end = ''): void {
  const size = start.length + middle + end.length;
  // In `latin1`, each character is one byte, so the string lengths above are byte counts.
  const [first, last] = [start, end].map((text) => Buffer.from(text, 'latin1'));
  Object.assign(mockFile, { start: first, end: last, size, read: 0 });
}

/** Returns a number as this many bytes. */
const toBytes = (value: number, length: number) =>
  Buffer.from(value.toString(16).padStart(2 * length, '0'), 'hex').toString('latin1');
const box = (type: string, content = '') => toBytes(8 + content.length, 4) + type + content;

const START = box('ftyp', 'mp42');
const DATE = '2027-02-03T10:00:00+0300';
/**
 * The date has signed numbers too, but must stay.
 */
const moov = (notes: string) => box('moov', box('mvhd', '\x01'.repeat(5_000)) + notes + DATE);
const udta = (type: string, content: string) => box('udta', box(type, content));
const xyz = (place: string) => udta('\xa9xyz', `\0\x12\x15\xc7${place}`);
const apple = (place: string) => box('meta', box('keys', 'location.ISO6709') + box('ilst', place));

test.each([
  ['Android phones', xyz(HOME), xyz(NOWHERE)],
  ['iPhones', apple('-01.2921+036.8219+1795.123/'), apple('-00.0000+000.0000+0000.000/')],
  ['some cameras', xyz('-1.29+36.8219+1795/'), xyz('-0.00+00.0000+0000/')],
  [
    'older phones',
    udta('loci', '\0\0\0\0\x15\xc7Kilimani\0\0\0\x24\xd2\x68\xff\xfe\xb5\x39\x07\x03\0\0earth\0\0'),
    udta('loci', '\0'.repeat(35)),
  ],
])('the place becomes zeros, as %s write it', async (_, place, zeros) => {
  // The same text outside `moov` must stay.
  const rest = box('mdat', HOME);
  putFile(START + moov(place) + rest);
  expect(await withoutVideoLocation(PICKED_VIDEO)).toBe(PICKED_VIDEO);
  expect(mockFile.start.toString('latin1')).toBe(START + moov(zeros) + rest);
  expect(mockFile.isOpen).toBe(false);
});

test('only `moov` and the headers of a video of 5 GB are read', async () => {
  const middle = 5 * 2 ** 30;
  // A size of 1 means that the real one follows the type, in 8 bytes, as 5 GB don't fit into 4.
  // The middle only adds to `size`; reading it throws.
  putFile(`${START}${toBytes(1, 4)}mdat${toBytes(16 + middle, 8)}`, middle, moov(xyz(HOME)));
  await withoutVideoLocation(PICKED_VIDEO);
  expect(mockFile.end.toString('latin1')).toBe(moov(xyz(NOWHERE)));
  expect(mockFile.read).toBeLessThan(mockFile.end.length + 100);
});

test.each([
  ['the member’s own file', 'content://media/1.mp4', START + moov(xyz(HOME))],
  ['a file that isn’t a video', PICKED_VIDEO, box('text') + moov(xyz(HOME))],
  ['a video that can’t be read', PICKED_VIDEO, START + box('mdat', HOME)],
])('%s stays as it is', async (_, uri, content) => {
  // The 99 bytes after the content can't be read, so looking past `mdat` throws in the third case.
  putFile(content, 99);
  expect(await withoutVideoLocation(uri)).toBe(uri);
  expect(mockFile.start.toString('latin1')).toBe(content);
  expect(mockFile.isOpen).toBe(false);
});
