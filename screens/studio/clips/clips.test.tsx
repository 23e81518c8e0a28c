/*
 * Tests the clip screens by rendering them against a fake backend and pressing their buttons as a
 * member would. api.call is replaced by a function that answers from the replies table, so a test
 * sets a path's reply before the action that needs it. Alerts are spied on, which lets a test read
 * their words and run their buttons. Timers are fake, so time moves only when a test advances it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { account } from '@/api/account';
import { api } from '@/api/backend';
import { shortCount } from '@/member-frame/data/clips';
import * as alerts from '@/services/alert';
import { authStore } from '@/services/auth';
import { dropVideo, newVideo, storeVideo } from '@/services/videos/keptVideos';
import { Unconfirmed } from '@/utils/failure';
import ClipPlayerScreen from './ClipPlayerScreen';
import { ClipUpload } from './ClipUpload';
import MyClipsScreen from './MyClipsScreen';

// Reads find nothing and writes go nowhere, so no stored data passes from one test to another.
jest.mock('@/platform/storage', () => ({
  storage: { get: async () => null, set: async () => undefined },
}));
// Renders nothing and reports no status, so no test here sees a video start playing.
jest.mock('@/platform/VideoView', () => ({ VideoView: () => null }));

const CLIP = { id: 3, topic_name: 'My shop', state: 'draft', video_url: '/video', likes: 4 };
const alert = jest.spyOn(alerts, 'bvAlert').mockReturnValue();
const replies: Record<string, object> = {};
/**
 * A path without an entry in replies succeeds with no data, so a test need only name the replies
 * it cares about.
 */
const call = jest
  .spyOn(api, 'call')
  .mockImplementation(async (path) => replies[path] ?? { success: true });
const go = jest.fn();
/**
 * Advances the fake clock a little inside act, so that pending promises and the renders they cause
 * are done before the test goes on.
 */
const settle = () => act(() => jest.advanceTimersByTimeAsync(20));
const press = async (name: string) => {
  fireEvent.press(screen.getByRole('button', { name }));
  await settle();
};
const countCalls = (path: string) => call.mock.calls.filter(([called]) => called === path).length;

beforeEach(() => {
  jest.useFakeTimers();
  // Clears the recorded calls but keeps the mock implementations, so the fake backend goes on
  // answering.
  jest.clearAllMocks();
  // The table is shared, so a refusal set by one test would otherwise reach the next.
  for (const path of Object.keys(replies)) delete replies[path];
  // The account and the auth store must name the same member. Clips with user_id 11 count as this
  // member's own.
  account.setMember(11);
  const user = { uid: 11, name: 'Wanjiku', email: '', mustResetPassword: false };
  authStore.set({ user, loading: false });
});

test('a clip without its video says why the server refused it, even after a restart', async () => {
  const video = newVideo({ from: 'file:///9', seconds: 9 }, 11);
  await storeVideo({ ...video, clipId: 4, refused: 'This file is too large to send.' });
  render(<ClipUpload clipId={4} />);
  expect(screen.getByText('This file is too large to send.')).toBeOnTheScreen();
  // Kept videos live in a shared store, so this one is removed before the list of clips is tested.
  await act(() => dropVideo(video));
});

describe('My clips', () => {
  beforeEach(async () => {
    replies['/api/studio/my-clips'] = { clips: [CLIP] };
    render(<MyClipsScreen onNavigate={go} onBack={jest.fn()} />);
    await settle();
  });

  test('doesn’t change a clip that the server refuses to delete or publish', async () => {
    replies['/api/studio/delete-clip'] = { success: false, error: 'In a contest' };
    replies['/api/studio/publish'] = { success: false };
    await press('Delete');
    // The third argument of the alert is its buttons. The second button is the one that confirms
    // the deletion, and the test runs it by hand because the alert itself is mocked.
    const [, , buttons = []] = alert.mock.lastCall ?? [];
    await act(async () => void (await buttons[1]?.onPress?.()));
    expect(alert).toHaveBeenLastCalledWith('Error', 'In a contest');
    await press('Post');
    expect(alert).toHaveBeenLastCalledWith('Error', 'Could not publish');
    expect(screen.getByText('My shop')).toBeOnTheScreen();
    expect(screen.getByText('DRAFT')).toBeOnTheScreen();
  });

  test('shows the link that arrived without a reply, not the one that was typed later', async () => {
    const [firstLink, correctedLink] = ['https://tiktok.com/1', 'https://tiktok.com/2'];
    const type = (link: string) => fireEvent.changeText(screen.getByLabelText(/^Link/), link);
    type(firstLink);
    // Only the next call fails this way, and it leaves open whether the link arrived. Later calls
    // are answered from replies again.
    call.mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
    fireEvent.press(screen.getByRole('button', { name: 'Submit Proof Link' }));
    await act(() => jest.advanceTimersByTimeAsync(4_000));
    type(correctedLink);
    const updated = { ...CLIP, post_url: firstLink, verification_status: 'submitted' };
    // From here on the server's list has the first link, so the check that reads the clips again
    // finds the send confirmed, although the field already holds the second link.
    replies['/api/studio/my-clips'] = { clips: [updated] };
    await act(() => jest.advanceTimersByTimeAsync(11_000));
    const [title, , buttons = []] = alert.mock.lastCall ?? [];
    expect(title).toBe('Done');
    // The clip is updated only once the button of the "Done" alert has been run.
    await act(async () => void (await buttons[0]?.onPress?.()));
    expect(screen.getByText(firstLink)).toBeOnTheScreen();
  });

  // One case for each way to fail: empty after trimming, no "http" at the start, and an "http"
  // start without a usable origin.
  test.each([
    [' ', 'Please paste your TikTok/social media post link'],
    ['www.tiktok.com/1', 'Please enter a valid URL (starting with https://)'],
    ['http:tiktok', 'Please enter a valid URL (starting with https://)'],
  ])('doesn’t send the link "%s"', async (link, words) => {
    fireEvent.changeText(screen.getByLabelText('Link of your post'), link);
    await press('Submit Proof Link');
    expect(alert).toHaveBeenCalledWith('Error', words);
    expect(countCalls('/api/studio/submit-proof')).toBe(0);
  });
});

describe('the player', () => {
  const open = async (clip: object) => {
    render(<ClipPlayerScreen params={{ clip }} onNavigate={go} onBack={jest.fn()} />);
    await settle();
  };

  test('doesn’t take back an earlier like', async () => {
    await open({ ...CLIP, liked: true });
    await press('Liked');
    expect(countCalls('/api/studio/like')).toBe(0);
  });

  test('shows the number of likes from the server', async () => {
    // The clip starts with 4 likes, so 9 can only come from the reply, and neither 4 nor a local 5
    // would pass.
    replies['/api/studio/like'] = { success: true, liked: true, likes: 9 };
    await open(CLIP);
    await press('Like');
    expect(screen.getByLabelText('Likes: 9')).toBeOnTheScreen();
    replies['/api/studio/save-clip-bookmark'] = { success: false, error: 'Gone' };
    await press('Save');
    expect(screen.queryByRole('button', { name: 'Saved' })).toBeNull();
  });

  // The signed-in member is 11. The second case gives the owner as creator_id, which must count
  // like user_id, and the third shows that a clip without any owner is taken as the member's own.
  test.each([
    [{ user_id: 11 }, true],
    [{ creator_id: 12 }, false],
    [{}, true],
    [{ is_mine: false }, false],
  ])('a clip of %j can be edited: %s', async (owner, canEdit) => {
    await open({ ...CLIP, ...owner });
    expect(screen.queryAllByRole('button', { name: 'Edit' })).toHaveLength(canEdit ? 1 : 0);
  });

  test('offers to follow only a creator whose id is known', async () => {
    await open({ ...CLIP, is_mine: false });
    expect(screen.queryByRole('button', { name: 'Follow' })).toBeNull();
    // The first screen has to go before the second is rendered, or the queries could match both.
    screen.unmount();
    await open({ ...CLIP, is_mine: false, user_id: 12 });
    await press('Follow');
    expect(go).toHaveBeenLastCalledWith('studio-public-profile', { userId: 12 });
  });

  test('says so if there is no video to play', async () => {
    // An empty address gives the player no source, so the press itself brings up the message.
    await open({ ...CLIP, video_url: '' });
    await press('Play');
    expect(screen.getByText('This video could not be played.')).toBeOnTheScreen();
  });

  test('counts a view only for a clip with an id', async () => {
    await open({});
    expect(countCalls('/api/studio/view')).toBe(0);
  });
});

// The thousands are rounded to one decimal, 1.25 to 1.3, and a whole number has none. There is no
// step for millions, so 1,000,000 stays in K.
test.each([
  [999, '999'],
  [1_000, '1K'],
  [1_250, '1.3K'],
  [1_000_000, '1000K'],
])('%d is shown as %s', (count, text) => expect(shortCount(count)).toBe(text));
