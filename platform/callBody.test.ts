/*
 * Runs the phone's `createCallBody` on real files in a temporary folder, with the file packages
 * replaced by small versions built on Node, and the sending by a mock. The test writes two source
 * files, posts a body made from them, reads the temporary file back as JSON, and then checks that
 * discarding it leaves only the sources.
 */
import { randomBytes } from 'node:crypto';
import * as mockFs from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { FileContent } from '@/utils/callBody';
import { createCallBody } from './callBody';

const mockFolder = mockFs.mkdtempSync(join(tmpdir(), 'call-body-'));
const mockPost = jest.fn();
// Jest moves this above the constants, so `mockPost` is only looked up when a call is posted, not
// when the module is replaced.
jest.mock('./post', () => ({ postFile: (...args: unknown[]) => mockPost(...args) }));

/** Stores the phone's files on this computer. */
jest.mock('expo-file-system', () => {
  class File {
    uri: string;
    constructor(...parts: string[]) {
      this.uri = parts.join('/');
    }
    get exists() {
      return mockFs.existsSync(this.uri);
    }
    get size() {
      return this.exists ? mockFs.statSync(this.uri).size : 0;
    }
    create = () => mockFs.writeFileSync(this.uri, '');
    /**
     * Appends whatever the options are, so the pieces add up to one body after `create` has
     * emptied the file.
     */
    write = (text: string) => mockFs.appendFileSync(this.uri, text);
    delete = () => mockFs.rmSync(this.uri);
  }
  return { File, Paths: { cache: mockFolder } };
});
jest.mock('expo-file-system/legacy', () => ({
  readAsStringAsync: async (uri: string, part: { position: number; length: number }) => {
    const { position, length } = part;
    return mockFs
      .readFileSync(uri)
      .subarray(position, position + length)
      .toString('base64');
  },
}));

afterAll(() => mockFs.rmSync(mockFolder, { recursive: true }));

test('the phone sends a call with whole files from a temporary file, which is then deleted', async () => {
  // Not a multiple of three: 2 bytes are left over, so the clip's base64 must end with padding,
  // and padding anywhere earlier would spoil the comparison below.
  const clip = randomBytes(2_000_003);
  const uri = join(mockFolder, 'clip.mp4');
  mockFs.writeFileSync(uri, clip);
  const cover = join(mockFolder, 'cover.jpg');
  mockFs.writeFileSync(cover, 'cover');
  const body = await createCallBody('clip', {
    filename: 'Wanjikũ "1".mp4',
    video_b64: new FileContent(uri),
    covers: [{ data: new FileContent(cover) }, { data: '\0' }],
    note: '"\0"\\u0000',
  });
  // Counts the files' own bytes, 2,000,003 and the 5 of "cover", not their longer base64 text.
  expect(body.fileSize).toBe(clip.length + 5);
  await body.post('https://backend.test/upload', { Authorization: 'Bearer a' });
  const [[url, headers, { uri: written }]] = mockPost.mock.calls;
  expect([url, headers]).toEqual(['https://backend.test/upload', { Authorization: 'Bearer a' }]);
  const { params } = JSON.parse(mockFs.readFileSync(written, 'utf8'));
  expect(params).toMatchObject({
    filename: 'Wanjikũ "1".mp4',
    covers: [{ data: btoa('cover') }, { data: '' }],
    note: '"\0"\\u0000',
  });
  expect(Buffer.from(params.video_b64, 'base64').equals(clip)).toBe(true);
  body.discard();
  expect(mockFs.readdirSync(mockFolder)).toEqual(['clip.mp4', 'cover.jpg']);
});
