/*
 * Tests how a message shows its attachment, mostly through the rendered bubble, along with the
 * helpers that write sizes and times. Downloads, saving and the sound player are mocked, so no
 * test touches a real file or device. The voice note test plays the part of the sound player
 * itself, by calling the status callback that the code under test passed to `openSound`.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { openSound, type SoundStatus } from '@/platform/sound';
import { photosAt } from '@/screens/chat/thread/Photos';
import { loadAttachment, useAttachmentCopy } from '@/services/chat/attachments';
import type { ThreadMessage } from '@/services/chat/threadMessage';
import { clockText, humanSize } from './figures';
import { MediaBubble } from './MediaBubble';
import { saveAttachment } from './saveAttachment';

jest.mock('@/platform/sound', () => ({ openSound: jest.fn() }));
jest.mock('@/services/chat/attachments', () => ({
  loadAttachment: jest.fn(async () => 'file:///note'),
  useAttachmentCopy: jest.fn(() => ({ uri: 'file:///photo' })),
}));
jest.mock('./saveAttachment', () => ({ saveAttachment: jest.fn() }));

// Sizes below 1024 stay in bytes, kilobytes are rounded to whole numbers (1536 / 1024 = 1.5, shown
// as 2), and megabytes keep one decimal.
test.each([
  [0, '0 B'],
  [1023, '1023 B'],
  [1536, '2 KB'],
  [1_572_864, '1.5 MB'],
])('shows %d bytes as %s', (bytes, text) => expect(humanSize(bytes)).toBe(text));

test.each([
  [0, '0:00'],
  [7_000, '0:07'],
  [83_000, '1:23'],
])('shows %d ms as %s', (ms, text) => expect(clockText(ms)).toBe(text));

// At a width of 232, the heights before limiting are 58, 696, 232 and, with the ratio used for an
// unknown size, about 309. The limits of 120 and 300 change all but the third.
test.each([
  [4000, 1000, 120],
  [1000, 3000, 300],
  [1000, 1000, 232],
  [undefined, undefined, 300],
])('shows a photo of %s x %s with a height of %d', (width, height, shownHeight) => {
  const attachment = { id: 1, mimeType: 'image/jpeg', width, height };
  const { root } = render(<MediaBubble attachment={attachment} isMine />);
  expect(StyleSheet.flatten(root.props.style).height).toBe(shownHeight);
});

test('says that a photo is unavailable if the server refuses it, and has no buttons', () => {
  const copy = { isRefused: true, onShown: jest.fn(), onShowFailed: jest.fn() };
  // The value serves one call of the hook only. A second render would get the default copy with a
  // `uri` again.
  jest.mocked(useAttachmentCopy).mockReturnValueOnce(copy);
  render(<MediaBubble attachment={{ id: 1, mimeType: 'image/jpeg' }} isMine />);
  expect(screen.getByText('Image unavailable')).toBeTruthy();
  expect(screen.queryByRole('button')).toBeNull();
});

// Each case breaks a different condition for photos: the type, the limit of 5 242 880 bytes, the
// limit of 25 million pixels (16 000 x 16 000 is 256 million), and the exclusion of SVG.
test.each([
  ['a video', { mimeType: 'video/mp4', sizeBytes: 2048 }, '2 KB'],
  ['a picture over 5 MB', { mimeType: 'image/png', sizeBytes: 5_300_000 }, '5.1 MB'],
  // Browsers need gigabytes to draw the first, and may never finish the second.
  [
    'a small file with very many pixels',
    { mimeType: 'image/png', sizeBytes: 750_000, width: 16_000, height: 16_000 },
    '732 KB',
  ],
  ['an SVG', { mimeType: 'image/svg+xml', sizeBytes: 2048 }, '2 KB'],
])('shows %s as a file that can be saved', (_, file, size) => {
  const attachment = { id: 1, ...file };
  render(<MediaBubble attachment={attachment} isMine={false} />);
  fireEvent.press(screen.getByRole('button', { name: `File, ${size}. Tap to save.` }));
  expect(saveAttachment).toHaveBeenCalledWith(attachment);
  // What the bubble shows as a file must also be absent from the photos that `photosAt` collects.
  expect(photosAt([{ attachment } as ThreadMessage], attachment).items).toEqual([]);
});

test('counts down during a voice note, can play it again, and stops when it is removed', async () => {
  let onStatus: (status: SoundStatus) => void = () => undefined;
  const sound = {
    play: jest.fn(),
    pause: jest.fn(),
    rewind: jest.fn(async () => undefined),
    release: jest.fn(),
  };
  // Keeps the status callback, so that the test can report positions and the end of the sound
  // later.
  jest.mocked(openSound).mockImplementation(async (_, follow) => {
    onStatus = follow;
    return sound;
  });
  const attachment = { id: 1, mimeType: 'audio/mp4', durationMs: 61_400 };
  const { unmount } = render(<MediaBubble attachment={attachment} isMine />);
  // The length of 61 400 ms rounds to 61 seconds. At position 2000, 59 400 ms remain, which gives
  // the 0:59 below.
  expect(screen.getByText('1:01')).toBeTruthy();
  fireEvent.press(screen.getByRole('button', { name: 'Play voice note' }));
  await waitFor(() => expect(sound.play).toHaveBeenCalled());
  act(() => onStatus({ positionMs: 2_000, playing: true, finished: false }));
  expect(screen.getByText('0:59')).toBeTruthy();
  // The end sets the position back to 0, so the full length shows again.
  act(() => onStatus({ positionMs: 61_400, playing: false, finished: true }));
  expect(screen.getByText('1:01')).toBeTruthy();
  expect(sound.rewind).toHaveBeenCalled();
  fireEvent.press(screen.getByRole('button', { name: 'Play voice note' }));
  expect(sound.play).toHaveBeenCalledTimes(2);
  // The second play uses the sound that is already open, so nothing is downloaded again.
  expect(loadAttachment).toHaveBeenCalledTimes(1);
  unmount();
  expect(sound.release).toHaveBeenCalledTimes(1);
});
