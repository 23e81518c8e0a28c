/*
 * Renders the edit page with fake storage, files, player and video editor, and checks what a save
 * sends to the server, what stays on the phone and what the member is told. The saving hook,
 * `processVideo` and the list of kept videos run for real, while `api.call`, `bvAlert` and
 * `uploadManager.enqueue` are spied on and do no real work. A test opens the page, presses buttons
 * by name, lets the promises run with `settle`, and then reads the spies. Kept videos outlive a
 * test, so `beforeEach` has to drop them.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AccountChanged, account } from '@/api/account';
import { api } from '@/api/backend';
import type { VideoViewProps } from '@/platform/types';
import ClipPlayerScreen from '@/screens/studio/clips/ClipPlayerScreen';
import * as alerts from '@/services/alert';
import { dropVideo, keepVideo, keptVideos, linkVideo } from '@/services/videos/keptVideos';
import { uploadManager } from '@/services/videos/uploads';
import { pause } from '@/utils/pause';
import EditClipScreen from './EditClipScreen';

/**
 * Jest moves the `jest.mock` calls above the imports, and their factories may refer to outer
 * variables only if the names begin with `mock`. The factories below read these variables inside
 * functions, because the variables have no value yet when the imports run.
 */
let mockStored: string | null = null;
/**
 * Names of the files that exist on the fake phone. A test counts them to see whether a save left a
 * file behind or deleted one too many.
 */
const mockFiles = new Set<string>();
const mockCut = jest.fn();
const mockCover = jest.fn();
const mockPlayed = jest.fn();
const mockGallery = jest.fn();

jest.mock('@/platform/storage', () => ({
  storage: {
    get: async () => mockStored,
    set: async (_: string, text: string) => {
      mockStored = text;
    },
  },
}));
jest.mock('@/platform/VideoView', () => ({
  VideoView: (props: VideoViewProps) => {
    mockPlayed(props);
    return null;
  },
}));
jest.mock('@/platform/exportedFiles', () => ({
  hasGallery: true,
  askToAddToGallery: async () => ({ granted: true }),
  addToGallery: (...args: unknown[]) => mockGallery(...args),
}));
// The file exists and is small, so the check before a save passes.
jest.mock('@/platform/callBody', () => ({
  readFileState: async () => ({ exists: true, size: 9 }),
}));
jest.mock('@/platform/keptFiles', () => ({
  newFileUri: async (name: string) => `file:///${name}`,
  // Keeping a file moves it: the old address goes and the new name comes. A recording that was
  // kept too early would therefore disappear from `mockFiles` under its first address.
  keepFile: async (uri: string, name: string) => {
    mockFiles.delete(uri);
    mockFiles.add(name);
  },
  findFile: async (name: string) => `file:///${name}`,
  dropFile: async (name: string) => void mockFiles.delete(name),
  readBase64: async () => 'cover',
}));
jest.mock('@/modules/video-editor', () => ({
  videoEditor: {
    trimVideo: (...args: unknown[]) => mockCut(...args),
    // Burning a text or code succeeds and names a new output file, so a test with a referral code
    // gets a processed video even if nothing is cut.
    burnCode: async (_: string, outputUri: string) => ({ success: true, outputUri }),
    extractCover: async (_: string, coverUri: string, ms: number) => {
      // Records just the time, in milliseconds, as this shows whether the cut was taken into
      // account.
      mockCover(ms);
      return { success: true, coverUri };
    },
  },
}));

const call = jest.spyOn(api, 'call');
/**
 * No alert appears on the screen. A test that needs an answer calls `onPress` of a button from the
 * recorded arguments.
 */
const alert = jest.spyOn(alerts, 'bvAlert').mockReturnValue();
const upload = jest.spyOn(uploadManager, 'enqueue').mockReturnValue();
const onSaved = jest.fn();
/**
 * Gives chains of promises 20 ms to finish inside `act`, so that their state changes are rendered
 * before the next check.
 */
const settle = () => act(() => pause(20));
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
/**
 * Returns the body of the first request to this path, or undefined if there was none. Later
 * requests to the same path are not seen.
 */
const sentTo = (path: string) => call.mock.calls.find(([called]) => called === path)?.[1];

async function open(params: object) {
  render(<EditClipScreen params={params as never} onBack={jest.fn()} onSaved={onSaved} />);
  await settle();
}

/**
 * Leaves the page with a range of 5 to 30 seconds and frame 3 as the cover. That frame is at 3 / 7
 * × 30 = 12.857 seconds, and its button says 00:13. The recording is stored first, because the
 * page needs its id to find it again.
 */
async function openRecording() {
  const { id } = await keepVideo('file:///tmp/recording', { seconds: 30 });
  await open({ clip: { duration: 30 }, videoUri: 'file:///recording', recording: id });
  press('Trim');
  for (const _ of Array(5)) press('Start +1s');
  press('Cover');
  press('00:13');
}

beforeEach(async () => {
  // Forgets the recorded calls but not the implementations. Those that tests replace are set again
  // below.
  jest.clearAllMocks();
  jest.spyOn(console, 'log').mockReturnValue(undefined);
  // The member is set before the kept videos are read and dropped.
  account.setMember(11);
  await Promise.all(keptVideos().map(dropVideo));
  mockFiles.clear();
  mockCut.mockImplementation(async (_, outputUri) => ({ success: true, outputUri }));
  call.mockImplementation(async (path) =>
    path === '/api/studio/save-clip'
      ? { success: true, clip_id: 7, clip_name: 'Free Record' }
      : { success: true, clips: [], referral_code: 'ZURI42' },
  );
});

// Two songs are pressed in turn, and the last one counts. The effect was not touched, so
// "Original" is sent as an empty string.
test('saves a cut recording as a draft, with the chosen music, and the chosen frame as its cover', async () => {
  await openRecording();
  press('Music');
  press(/^Afro Vibes/);
  press(/^Chill Lo-fi/);
  press('Save');
  await settle();
  expect(mockCut.mock.calls[0]?.slice(2)).toEqual([5_000, 30_000]);
  // In 30 seconds, frame 3 is at 12.857 seconds. The first 5 seconds are cut.
  expect(mockCover).toHaveBeenCalledWith(expect.closeTo(7_857, 0));
  expect(sentTo('/api/studio/save-clip')).toMatchObject({
    duration: 25,
    cover_frame: 3,
    cover_b64: 'cover',
    selected_effect: '',
    selected_music: 'Chill Lo-fi',
  });
  // One file is left: the cut video. The recording it was made from is deleted once the clip
  // exists, and the upload uses the remaining file.
  const [file] = mockFiles;
  expect(mockFiles.size).toBe(1);
  expect(upload).toHaveBeenCalledWith(7, `file:///${file}`, 'Free Record.mp4');
  expect(keptVideos()).toMatchObject([{ clipId: 7, file }]);
  expect(alert).toHaveBeenCalledWith('Saved!', 'Clip "Free Record" saved to your drafts.');
  expect(onSaved).toHaveBeenCalled();
});

test('if the cut fails, saves the whole recording only after the member agrees', async () => {
  mockCut.mockResolvedValue({ success: false });
  await openRecording();
  // Saves, then presses the button with this index in the question: 0 cancels, 1 saves the whole
  // recording.
  const answer = async (choice: number) => {
    press('Save');
    await settle();
    const [, words, buttons = []] = alert.mock.lastCall ?? [];
    expect(words).toBe('The cut could not be made. Save the whole recording?');
    buttons[choice]?.onPress?.();
    await settle();
  };
  await answer(0);
  // After Cancel nothing is sent, and the page can still save, as the second answer shows.
  expect(sentTo('/api/studio/save-clip')).toBeUndefined();
  await answer(1);
  expect(sentTo('/api/studio/save-clip')).toMatchObject({ duration: 30 });
});

test('keeps the text that was typed before the app closed', async () => {
  const { id } = await keepVideo('file:///tmp/recording', { seconds: 30 });
  await open({ clip: { duration: 30 }, videoUri: 'file:///recording', recording: id });
  press('Text');
  fireEvent.changeText(screen.getByPlaceholderText('Type your text...'), 'Karibu');
  // By 600 ms after typing, the text must be in storage and not just on the screen. The key holds
  // the member's number, 11, and the id of the recording.
  await act(() => pause(600));
  expect(JSON.parse(mockStored ?? '')).toMatchObject({
    [`11 video ${id}`]: { edit: { text: 'Karibu' } },
  });
});

// The first save stores its request with the recording before it is sent. After the restart, the
// page finds clip 7, which is newer than clip 6, and updates it with the text typed since.
test('makes no second clip after a save without a reply, even if the app was closed', async () => {
  const clips: object[] = [{ id: 6, caption: '', topic_name: 'Untitled' }];
  call.mockImplementation(async (path, clip) => {
    if (path === '/api/studio/save-clip') {
      // The server has made the clip, although the page never hears of it.
      clips.unshift({ ...clip, id: 7 });
      // The app is closed before the reply comes.
      return new Promise(() => {});
    }
    return { success: true, clips };
  });
  const { id } = await keepVideo('file:///tmp/recording', { seconds: 30 });
  const params = { clip: { duration: 30 }, videoUri: 'file:///recording', recording: id };
  await open(params);
  press('Save');
  await settle();
  screen.unmount();

  await open(params);
  press('Text');
  fireEvent.changeText(screen.getByPlaceholderText('Type your text...'), 'Karibu');
  press('Save');
  await settle();
  expect(clips).toHaveLength(2);
  expect(sentTo('/api/studio/update-clip')).toMatchObject({ clip_id: 7, caption: 'Karibu' });
  expect(keptVideos()).toMatchObject([{ clipId: 7 }]);
  expect(upload).toHaveBeenCalledWith(7, expect.any(String), 'clip.mp4');
});

// The cut video must outlive the error, because a later save may find the clip that belongs to it.
test('keeps a cut video if the session ended before the reply, as its clip may exist', async () => {
  call.mockImplementation(async (path) => {
    if (path === '/api/studio/save-clip') throw new AccountChanged();
    return { clips: [] };
  });
  await openRecording();
  press('Save');
  await settle();
  const [cut, recording] = keptVideos();
  // The newest video comes first in the list. The recording's stored request points to the cut
  // video by id.
  expect(recording?.sent?.video).toBe(cut?.id);
});

// A refusal is a clear answer, unlike a lost reply. The cut video is dropped, and the 30-second
// recording stays without a clip, ready for another try.
test('keeps the recording and the choices if the server refuses to save the clip', async () => {
  call.mockImplementation(async (path) =>
    path === '/api/studio/save-clip' ? { success: false, error: 'Too many drafts' } : { clips: [] },
  );
  await openRecording();
  press('Save');
  await settle();
  expect(alert).toHaveBeenCalledWith('Error', 'Too many drafts');
  expect(onSaved).not.toHaveBeenCalled();
  expect(upload).not.toHaveBeenCalled();
  expect(keptVideos()).toMatchObject([{ seconds: 30 }]);
  expect(keptVideos()[0]?.clipId).toBeUndefined();
  expect(mockFiles.size).toBe(1);
  // The page is still open with the chosen cover frame.
  expect(screen.getByRole('button', { name: '00:13' })).toBeSelected();
});

test('doesn’t delete a recording that isn’t stored yet if the server refuses to save the clip', async () => {
  call.mockImplementation(async (path) =>
    path === '/api/studio/save-clip' ? { success: false, error: 'Too many drafts' } : { clips: [] },
  );
  // Without a `recording` id, the page knows this video just by its address. It may be moved into
  // the kept videos only after the server has made the clip, so here it must stay where it is.
  mockFiles.add('file:///recording');
  await open({ clip: { duration: 30 }, videoUri: 'file:///recording' });
  press('Save');
  await settle();
  expect(alert).toHaveBeenCalledWith('Error', 'Too many drafts');
  expect([...mockFiles]).toEqual(['file:///recording']);
});

// The clip has no `video_url` yet, so both pages must find the file through the kept video that is
// linked to clip 7.
test('plays and downloads a saved clip from this phone until its video is uploaded', async () => {
  const video = await keepVideo('file:///tmp/recording', { seconds: 30 });
  await linkVideo(video, { id: 7, name: 'My shop' });
  const clip = { id: 7, topic_name: 'My shop', video_url: '' };
  const source = expect.objectContaining({ uri: `file:///${video.file}` });
  const player = render(
    <ClipPlayerScreen params={{ clip } as never} onNavigate={jest.fn()} onBack={jest.fn()} />,
  );
  await settle();
  expect(mockPlayed).toHaveBeenLastCalledWith(source);
  // Closes the player, so that the edit page is the one on the screen.
  player.unmount();

  await open({ clip, videoUri: '' });
  press('Download');
  await settle();
  expect(mockGallery).toHaveBeenCalledWith(`file:///${video.file}`, expect.any(String));
  expect(alert).toHaveBeenCalledWith('Saved!', expect.stringContaining('still being uploaded'));
});

// `enqueue` returns before the video has been sent, so the alert may not speak of a finished
// upload.
test('doesn’t say that a downloaded recording is uploaded, because that only begins', async () => {
  await openRecording();
  press('Download');
  await settle();
  expect(upload).toHaveBeenCalledTimes(1);
  expect(alert).toHaveBeenLastCalledWith('Saved!', expect.stringContaining('still being uploaded'));
});

test('changes only the text of a saved clip, even if it comes from a list without the other details', async () => {
  const details = { selected_effect: 'Warm', selected_music: 'Afro Vibes', cover_frame: 3 };
  const savedClip = { id: 4, duration: 12, caption: 'Hello', caption_on: true, ...details };
  // The list that the server sends has the details that the given clip lacks. The page must take
  // them from there, or the update would overwrite the effect, music and cover frame with
  // defaults.
  call.mockImplementation(async () => ({ success: true, clips: [{ id: 5 }, savedClip] }));
  await open({ clip: { id: 4, caption: 'Hello' }, videoUri: '/studio/clips/4/video' });
  expect(screen.getByRole('button', { name: 'Trim' })).toBeDisabled();
  press('Text');
  // The spaces must arrive in the saved text. Text that is burned into a video is trimmed instead.
  fireEvent.changeText(screen.getByPlaceholderText('Type your text...'), ' Karibu ');
  press('Save');
  await settle();
  expect(sentTo('/api/studio/update-clip')).toMatchObject({
    clip_id: 4,
    caption: ' Karibu ',
    overlay_text: ' Karibu ',
    caption_on: true,
    ...details,
    cover_b64: '',
  });
  // The cover frame is unchanged, so no new picture is sent, and the video itself is neither cut
  // nor uploaded again.
  expect(mockCut).not.toHaveBeenCalled();
  expect(upload).not.toHaveBeenCalled();
  expect(alert).toHaveBeenCalledWith('Updated!', 'Your clip has been updated.');
});
