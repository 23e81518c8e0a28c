/*
 * Checks the chain cut, burn, effect and cover with a fake native editor whose steps succeed
 * unless a test says otherwise. What matters is which file a step reads, which files are deleted,
 * and what the result says after a failure. File names contain the current time, so the tests
 * match them by pattern.
 */
import type { VideoEditor } from '@/modules/video-editor/types';
import { dropFile } from '@/platform/keptFiles';
import { extractCover, getVideoInfo, processVideo } from './processVideo';

const mockEditor = {
  trimVideo: jest.fn(),
  burnCode: jest.fn(),
  applyEffect: jest.fn(),
  extractCover: jest.fn(),
  getVideoInfo: jest.fn(),
} satisfies VideoEditor;
/**
 * Set to false to act as an app without the native module.
 */
let mockHasEditor = true;

jest.mock('@/modules/video-editor', () => ({
  ...jest.requireActual('@/modules/video-editor'),
  // A getter, so that the value is read at each use. A plain property would keep the editor that
  // was there at import, and a test could not take it away.
  get videoEditor() {
    return mockHasEditor ? mockEditor : null;
  },
}));
jest.mock('@/platform/keptFiles', () => ({
  newFileUri: async (name: string) => `file:///documents/${name}`,
  dropFile: jest.fn(async () => undefined),
}));

const INPUT = 'file:///clip.mp4';
/**
 * Asks for every step. The text has spaces around it to show that they are trimmed.
 */
const FULL = {
  inputUri: INPUT,
  trimStart: 2,
  trimEnd: 12,
  overlayText: ' Karibu ',
  effect: 'Warm',
  coverFrameTime: 0,
  referralCode: 'ZURI42',
};

/** Succeeds, and writes to the given file. */
const succeed = async (_: string, outputUri: string) => ({ success: true, outputUri });
/**
 * Leaves out the input and output files, the first two arguments, and keeps the settings of the
 * step.
 */
const argsOf = (step: jest.Mock) => step.mock.calls.map((call) => call.slice(2));

beforeEach(() => {
  jest.clearAllMocks();
  mockHasEditor = true;
  jest.spyOn(console, 'log').mockReturnValue(undefined);
  // `clearAllMocks` keeps implementations, so a failure set by one test would otherwise last into
  // the next.
  for (const step of ['trimVideo', 'burnCode', 'applyEffect'] as const) {
    mockEditor[step].mockImplementation(succeed);
  }
  mockEditor.extractCover.mockImplementation(async (_, coverUri) => ({ success: true, coverUri }));
});

test('each step uses the file of the one before, and then deletes it', async () => {
  const result = await processVideo(FULL);
  expect(result).toEqual({
    success: true,
    cutFailed: false,
    outputUri: expect.stringMatching(/brivano_effect_\d+\.mp4$/),
    coverUri: expect.stringMatching(/brivano_cover_\d+\.jpg$/),
  });
  // Seconds become milliseconds: 2 to 12 is passed as 2,000 to 12,000.
  expect(argsOf(mockEditor.trimVideo)).toEqual([[2_000, 12_000]]);
  expect(argsOf(mockEditor.burnCode)).toEqual([['ZURI42', 'Karibu']]);
  expect(argsOf(mockEditor.applyEffect)).toEqual([['Warm']]);
  expect(mockEditor.extractCover.mock.calls).toEqual([[result.outputUri, result.coverUri, 0]]);
  // Files are deleted by name, without the folder. The input is not among them, nor is the effect
  // file, which is the result.
  expect(jest.mocked(dropFile).mock.calls).toEqual([
    [expect.stringMatching(/^brivano_trimmed/)],
    [expect.stringMatching(/^brivano_coded/)],
  ]);
});

// A cut needs both times, and one of them above 0. The first case has two zeros, the second has no
// start.
test.each([
  ['nothing asked for', { trimStart: 0, trimEnd: 0, overlayText: ' ', effect: 'Original' }],
  ['half a range', { trimEnd: 9 }],
])('with %s, leaves the video as it is', async (_, options) => {
  const result = await processVideo({ inputUri: INPUT, ...options });
  expect(result).toMatchObject({ success: true, outputUri: INPUT, cutFailed: false });
  expect(mockEditor.trimVideo).not.toHaveBeenCalled();
});

// Covers both ways to fail: a rejected promise and a reply without success. The burn step then
// reads the input, and its file stays the result when the effect fails.
test('skips a step that fails, but reports a failed cut', async () => {
  mockEditor.trimVideo.mockRejectedValue(new Error('busy'));
  mockEditor.applyEffect.mockResolvedValue({ success: false, error: 'unknown' });
  expect(await processVideo(FULL)).toMatchObject({
    success: true,
    cutFailed: true,
    outputUri: expect.stringContaining('coded'),
  });
  // The member's own recording is never deleted.
  expect(dropFile).not.toHaveBeenCalled();
});

test('does nothing without the native module or a video', async () => {
  expect(await processVideo({ inputUri: '' })).toMatchObject({ error: 'No input video' });
  mockEditor.getVideoInfo.mockResolvedValue({ duration: 2_500, width: 720 });
  // 2,500 ms is 2.5 seconds, and the height that is not given becomes 0.
  expect(await getVideoInfo(INPUT)).toEqual({ duration: 2.5, width: 720, height: 0 });
  mockHasEditor = false;
  // `cutFailed` is true because a cut was asked for, which lets the caller ask before it keeps the
  // whole video.
  expect(await processVideo(FULL)).toEqual({
    success: false,
    error: "This version of Brivano can't edit videos.",
    cutFailed: true,
  });
  expect(await extractCover(INPUT)).toBeUndefined();
  expect(await getVideoInfo(INPUT)).toEqual({ duration: 0, width: 0, height: 0 });
});
