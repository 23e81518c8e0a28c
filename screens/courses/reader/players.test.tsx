/*
 * Tests the video, audio and PDF lessons through their rendered pages, with the platform modules
 * replaced by mocks. The mocked views keep the props they were rendered with, so a test can play
 * the part of the native player or the inner page by calling `onStatus` or `onMessage`. What the
 * lessons send back ends up in `mockPlayer`, `mockPosted` and `stored`. These are shared by the
 * tests, so `beforeEach` empties them.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { toCourse, toLesson } from '@/member-frame/data/courses';
import * as files from '@/platform/lessonFiles';
import { openTrack } from '@/platform/sound';
import { storage } from '@/platform/storage';
import type { InnerPageProps, PlayerStatus, VideoViewProps } from '@/platform/types';
import { chunkBase64 } from './pdf/PdfCanvas';
import PdfLesson from './pdf/PdfLesson';
import { fileNameOf } from './pdf/saveCopy';
import AudioLesson, { extensionOf } from './play/AudioLesson';
import { getLessonFile } from './play/lessonFile';
import { clock } from './play/usePlayer';
import VideoLesson from './play/VideoLesson';

// `dropLessonFile` has to return a promise, because the download code calls `.catch` on its
// result.
jest.mock('@/platform/lessonFiles', () => ({
  findLessonFile: jest.fn(),
  dropLessonFile: jest.fn(async () => undefined),
  saveLessonFile: jest.fn(),
}));
jest.mock('@/platform/sound', () => ({ openTrack: jest.fn() }));
jest.mock('@/platform/shareFile', () => ({ shareFile: jest.fn() }));

/**
 * Jest moves `jest.mock` above the imports and lets a factory use outer variables only if their
 * names start with `mock`. The prefix is needed here and below.
 */
let mockPageProps: InnerPageProps;
const mockPosted: { type: string; page?: number }[] = [];
jest.mock('@/platform/InnerPage', () => ({
  InnerPage: (props: InnerPageProps) => {
    mockPageProps = props;
    // Loaded inside the factory, since it may not refer to the imports of the test.
    const { useImperativeHandle } = jest.requireActual('react');
    useImperativeHandle(props.ref, () => ({
      // Messages cross to the page as JSON text. They are parsed here, so that tests can compare
      // fields.
      post: (text: string) => mockPosted.push(JSON.parse(text)),
    }));
    return null;
  },
}));

let mockVideoProps: VideoViewProps;
/**
 * These functions only record calls. A seek therefore brings no status back, and a test has to
 * send one itself if the player should report something.
 */
const mockPlayer = { play: jest.fn(), pause: jest.fn(), seekTo: jest.fn(), setRate: jest.fn() };
jest.mock('@/platform/VideoView', () => ({
  VideoView: (props: VideoViewProps) => {
    mockVideoProps = props;
    const { useImperativeHandle } = jest.requireActual('react');
    useImperativeHandle(props.ref, () => mockPlayer);
    return null;
  },
}));

const stored = new Map<string, string>();
jest.mock('@/platform/storage', () => ({ storage: { get: jest.fn(), set: jest.fn() } }));

const { findLessonFile, saveLessonFile, dropLessonFile } = jest.mocked(files);

beforeEach(() => {
  // Forgets the recorded calls but keeps the implementations, such as the promise that
  // `dropLessonFile` returns.
  jest.clearAllMocks();
  mockPosted.length = 0;
  stored.clear();
  // An unknown key gives null, as if nothing had been stored yet.
  jest.mocked(storage.get).mockImplementation(async (key) => stored.get(key) ?? null);
  jest.mocked(storage.set).mockImplementation(async (key, value) => void stored.set(key, value));
});

/**
 * The size of 500 is what the files below are measured against: a file of 500 bytes is complete,
 * one of 499 is not.
 */
const LESSON = toLesson({ id: 42, name: 'Talk', media_url: '/file', file_size: 500 });
const savedFile = { uri: 'file:///new', status: 200, mimetype: 'video/mp4', size: 500 };
/**
 * Lets waiting promises finish, along with the state updates they cause, before the test goes on.
 */
const settle = () => act(async () => {});
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const expectText = (text: string | RegExp) => expect(screen.getByText(text)).toBeOnTheScreen();

describe('the file of a lesson', () => {
  test('is not downloaded again if it is complete on the phone', async () => {
    findLessonFile.mockResolvedValue({ uri: 'file:///old', size: 500 });
    expect(await getLessonFile(LESSON, 'mp4', 'video')).toBe('file:///old');
    expect(findLessonFile).toHaveBeenCalledWith('lesson-42.mp4');
    expect(saveLessonFile).not.toHaveBeenCalled();
  });

  test('is downloaded once if it is opened twice, and replaces a file of another size', async () => {
    findLessonFile.mockResolvedValue({ uri: 'file:///old', size: 499 });
    saveLessonFile.mockResolvedValue(savedFile);
    // Both calls are made before either is awaited, so the second one finds the running download
    // of the first.
    const uris = [getLessonFile(LESSON, 'mp4', 'video'), getLessonFile(LESSON, 'mp4', 'video')];
    expect(await Promise.all(uris)).toEqual(['file:///new', 'file:///new']);
    // The one call removes the old file of 499 bytes. A failed download would have added another.
    expect(dropLessonFile).toHaveBeenCalledTimes(1);
    expect(saveLessonFile).toHaveBeenCalledTimes(1);
  });

  test.each([
    [{ mimetype: 'text/html' }, 'The file the server sent is not the lesson.'],
    [{ size: 499 }, 'The lesson did not arrive intact (expected 500 bytes, got 499).'],
    [{ status: 404 }, 'Could not load the file (HTTP 404).'],
  ])('is deleted if the download returned %j', async (file, message) => {
    // No file is on the phone, so the only possible reason to delete one is the failed download.
    findLessonFile.mockResolvedValue(undefined);
    saveLessonFile.mockResolvedValue({ ...savedFile, ...file });
    await expect(getLessonFile(LESSON, 'mp4', 'video')).rejects.toThrow(message);
    expect(dropLessonFile).toHaveBeenCalledWith('lesson-42.mp4');
  });

  // The extension is put in lower case. A path, an ending that is too long or empty, and a missing
  // name all give `mp3`.
  test.each([
    ['talk.M4A', 'm4a'],
    ['a.b/../c', 'mp3'],
    ['talk.toolong', 'mp3'],
    ['talk.', 'mp3'],
    [undefined, 'mp3'],
  ])('with the name %s gets the extension %s', (name, extension) =>
    expect(extensionOf(name)).toBe(extension),
  );
});

// Parts of a second are cut off, not rounded, so 59.9 doesn't become 1:00. Minutes go on past 60
// instead of turning into hours.
test.each([
  [59.9, '0:59'],
  [4500, '75:00'],
  [-1, '0:00'],
  [Number.NaN, '0:00'],
])('shows %d seconds as %s', (seconds, words) => expect(clock(seconds)).toBe(words));

describe('a video', () => {
  // Reports a ready, paused video of 600 seconds, except for what the test overrides.
  const sendStatus = (status: Partial<PlayerStatus>) =>
    act(async () =>
      mockVideoProps.onStatus({
        seconds: 0,
        duration: 600,
        playing: false,
        ready: true,
        failed: false,
        ...status,
      }),
    );

  test('continues where the member stopped, and stores the position', async () => {
    findLessonFile.mockResolvedValue({ uri: 'file:///old', size: 500 });
    // The key ends with the lesson's id, 42.
    stored.set('v1.videoPos.42', '{"seconds":120,"ofDuration":600}');
    render(<VideoLesson lesson={LESSON} />);
    await settle();
    // The first status with a duration makes the player load the stored position; before that, it
    // can't seek.
    await sendStatus({});
    expect(mockPlayer.seekTo).toHaveBeenCalledWith(120);
    expectText('2:00 / 10:00');
    press('Forward 15 seconds');
    await settle();
    // 120 + 15 = 135. It is stored because it differs from the last stored position by at least
    // one second.
    expect(stored.get('v1.videoPos.42')).toBe('{"seconds":135,"ofDuration":600}');
    await sendStatus({ seconds: 595 });
    press('Forward 15 seconds');
    // 595 + 15 would be 610, which is limited to the duration.
    expect(mockPlayer.seekTo).toHaveBeenLastCalledWith(600);
    press('Playback speed 1 times');
    // The speed after 1 in the list is 1.25.
    expect(mockPlayer.setRate).toHaveBeenCalledWith(1.25);
  });

  test('is not downloaded if another site hosts it', async () => {
    render(<VideoLesson lesson={{ ...LESSON, videoSource: 'Elsewhere' }} />);
    await settle();
    expectText('This lesson is hosted elsewhere');
    // The hook that looks for the file sits in a component that isn't rendered for such a lesson.
    expect(findLessonFile).not.toHaveBeenCalled();
  });
});

describe('an audio lesson', () => {
  const timer = { minutes: 5, setMinutes: jest.fn(), endIfOver: jest.fn(() => false) };
  const audio = <AudioLesson course={toCourse({ name: 'Work' })} lesson={LESSON} timer={timer} />;

  test('stops when the sleep timer ends, and is released with the page', async () => {
    findLessonFile.mockResolvedValue({ uri: 'file:///old', size: 500 });
    const track = { ...mockPlayer, release: jest.fn() };
    let sendStatus = (_status: PlayerStatus) => {};
    // The second argument is the listener for the track's status. It is kept, so that the test can
    // report progress.
    jest.mocked(openTrack).mockImplementation(async (_, follow) => {
      sendStatus = follow;
      return track;
    });
    const { unmount } = render(audio);
    // There is no track to play until `openTrack` has resolved.
    expect(screen.getByRole('button', { name: 'Play' })).toBeDisabled();
    await settle();
    press('Play');
    expect(track.play).toHaveBeenCalled();
    // From now on the time is up, so the next status that arrives has to pause the track.
    timer.endIfOver.mockReturnValue(true);
    await act(async () => sendStatus({ seconds: 3, duration: 60, playing: true }));
    expect(track.pause).toHaveBeenCalled();
    unmount();
    expect(track.release).toHaveBeenCalledTimes(1);
  });

  test('says if the phone can’t play it, and can be tried again', async () => {
    findLessonFile.mockResolvedValue({ uri: 'file:///old', size: 500 });
    const track = { ...mockPlayer, release: jest.fn() };
    jest.mocked(openTrack).mockResolvedValue(track);
    render(audio);
    await settle();
    // The phone only notices after it has opened the file.
    act(() => jest.mocked(openTrack).mock.lastCall?.[2]());
    expectText('This lesson could not be loaded');
    press('Try again');
    await settle();
    expect(screen.getByRole('button', { name: 'Play' })).toBeEnabled();
  });
});

describe('a document', () => {
  // The checksum is in capitals, while the viewer reports `ab12` below. No warning may come from
  // that difference.
  const PDF = { ...LESSON, fileChecksum: 'AB12', downloadable: true };
  const sendMessage = (message: object) =>
    act(async () => mockPageProps.onMessage(JSON.stringify(message)));
  const lastPosted = (type: string) => mockPosted.findLast((message) => message.type === type);

  // By default, the download has the 500 bytes that the lesson expects and no type, which is
  // accepted. A test overrides the fields it wants to be wrong.
  async function open(file: object = {}, lesson = PDF) {
    jest
      .spyOn(api, 'fetchFileBase64')
      .mockResolvedValue({ base64: 'JVBERi0x', byteLength: 500, mimetype: '', ...file });
    render(<PdfLesson lesson={lesson} isTextMode={false} onTextMode={() => undefined} />);
    await settle();
  }

  test('opens at the last page read, or at its end if it is shorter now', async () => {
    stored.set('v1.pdfPos.42', '{"page":9,"zoom":3.9}');
    await open();
    await sendMessage({ type: 'ready' });
    expect(mockPosted.map(({ type }) => type)).toEqual([
      'begin',
      'chunk',
      'render',
      'textMode',
      'dark',
    ]);
    // The stored page 9 is requested as it is, because the number of pages isn't known before
    // `loaded`.
    expect(lastPosted('render')).toMatchObject({ page: 9, zoom: 3.9 });
    // With only 6 pages, page 9 becomes page 6. The gesture then leads to page 5.
    await sendMessage({ type: 'loaded', pageCount: 6, sha1: 'ab12' });
    expectText('6 / 6');
    await sendMessage({ type: 'pageGesture', direction: 'prev' });
    press('Zoom in');
    await settle();
    // One step from 3.9 ends at 4, the largest zoom, which is why the button is disabled
    // afterwards.
    expect(stored.get('v1.pdfPos.42')).toBe('{"page":5,"zoom":4}');
    expect(screen.getByRole('button', { name: 'Zoom in' })).toBeDisabled();
    expect(screen.queryByText(/does not match/)).toBeNull();
  });

  test('shows a warning if the file was replaced, and stays open', async () => {
    await open();
    await sendMessage({ type: 'ready' });
    // The checksum differs from `AB12`, but the page is still shown below the warning.
    await sendMessage({ type: 'loaded', pageCount: 1, sha1: 'ffff' });
    expectText(/does not match the one the server recorded/);
    expectText('1 / 1');
  });

  test.each([
    [{ mimetype: 'text/html' }, 'This lesson is not a PDF', 'text/html'],
    [{ byteLength: 499 }, 'This document could not be read', 'expected 500 bytes, received 499'],
  ])('is not shown if the download returned %j', async (file, title, detail) => {
    await open(file);
    expectText(title);
    expectText(detail);
    // A file that isn't the lesson's document can't be saved either.
    expect(screen.queryByRole('button', { name: 'Save a copy' })).toBeNull();
  });

  // Trying again would fetch the same locked file, whereas a saved copy can be opened elsewhere.
  test('can be saved but not tried again if it needs a password', async () => {
    await open();
    await sendMessage({ type: 'failed', kind: 'password', detail: 'PasswordException' });
    expectText('This document is password-protected');
    expect(screen.getByRole('button', { name: 'Save a copy' })).toBeOnTheScreen();
    expect(screen.queryByRole('button', { name: 'Try again' })).toBeNull();
  });

  test('is sent to the viewer in chunks', () => {
    // One character more than a full chunk of 65,536 gives a second chunk of length 1.
    expect(chunkBase64('x'.repeat(65_537)).map(({ length }) => length)).toEqual([65_536, 1]);
  });

  // `fileName` is preferred to `name`. Colons, question marks and slashes become hyphens, and two
  // spaces become one. `.pdf` is only added if the name doesn't end with it, in capitals or not.
  test.each([
    [{ name: 'Fees: what? ' }, 'Fees- what- .pdf'],
    [{ name: 'x', fileName: '../a/b  c.PDF' }, '..-a-b c.PDF'],
  ])('with %j is saved as %s', (lesson, name) => expect(fileNameOf(lesson)).toBe(name));
});
