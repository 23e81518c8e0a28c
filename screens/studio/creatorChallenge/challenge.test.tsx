/*
 * Tests the choice of icons and the proof form, with the upload and the image picker replaced by
 * mocks. `fill` goes through the page as a member would: it picks an image, types the link and
 * presses the button. The tests then look at the words on the page and at what the upload was
 * given.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { callWithFiles } from '@/api/files';
import { pickImage } from '@/member-frame/kit/media';
import { FileContent } from '@/utils/callBody';
import { pause } from '@/utils/pause';
import { categoryIcon } from './categoryIcon';
import SubmitProofScreen from './SubmitProofScreen';

jest.mock('@/api/files', () => ({ callWithFiles: jest.fn() }));
jest.mock('@/member-frame/kit/media', () => ({ pickImage: jest.fn() }));

const LINK = 'https://www.tiktok.com/@me/video/1';
const call = jest.mocked(callWithFiles);
/**
 * Gives the promises behind a press time to finish inside `act`, so that their state changes are
 * drawn before the next step.
 */
const settle = () => act(() => pause(20));
const press = async (name: string) => {
  fireEvent.press(screen.getByRole('button', { name }));
  await settle();
};

/**
 * The screenshot is always picked, which leaves the link, the activity and the reply as what can
 * differ between tests. The default activity comes under the second of its two names.
 */
async function fill(link: string, params: object = { activity_id: 7 }) {
  const data = new FileContent('file:///a.jpg');
  jest.mocked(pickImage).mockResolvedValue({ name: 'a.jpg', mimetype: 'image/jpeg', data });
  render(<SubmitProofScreen params={params} onNavigate={jest.fn()} onBack={jest.fn()} />);
  await press('Select screenshot');
  fireEvent.changeText(screen.getByLabelText('TikTok Video URL'), link);
  await press('Submit Proof');
}

// Clears the calls and the reply of the test before, which `not.toHaveBeenCalled` relies on.
// `pickImage` needs no reset, as `fill` sets its result anew.
beforeEach(() => call.mockReset());

test.each([
  ['Email Marketing', '✉️'],
  ['Social Media Marketing', '📈'],
  ['Career Coaching', '⚕️'],
  ['AI Tools', '🤖'],
  ['Maintenance', '🎯'],
])('%s has the icon %s', (name, icon) => expect(categoryIcon(name)).toBe(icon));

// Spaces alone count as no link. The next three have `tiktok.com` in the path, at the start of
// another host, and before an `@`, where it is a user name and not the host.
test.each([
  ['   ', 'TikTok URL is required'],
  ['https://example.com/tiktok.com/1', 'Please enter a valid TikTok URL'],
  ['https://tiktok.com.example.com/1', 'Please enter a valid TikTok URL'],
  ['https://tiktok.com@example.com/1', 'Please enter a valid TikTok URL'],
  ['https://WWW.TIKTOK.COM/1', 'Please enter a valid TikTok URL'],
])('doesn’t send the link "%s"', async (link, problem) => {
  await fill(link);
  expect(screen.getByText(`⚠ ${problem}`)).toBeOnTheScreen();
  expect(call).not.toHaveBeenCalled();
});

test('doesn’t send a proof without an activity', async () => {
  // The link and the screenshot are good here, because the missing activity is reported only when
  // nothing else is wrong.
  await fill(LINK, {});
  expect(screen.getByText(/No activity ID/)).toBeOnTheScreen();
  expect(call).not.toHaveBeenCalled();
});

test.each([
  [{ error: 'Too late' }, '⚠ Too late'],
  [{ success: false }, '⚠ Submission failed'],
  [{}, 'Proof Submitted!'],
])('after the reply %j, the page says "%s"', async (reply, words) => {
  // Must come before `fill`, which already presses the button.
  call.mockResolvedValue(reply);
  await fill(` ${LINK} `);
  expect(screen.getByText(words)).toBeOnTheScreen();
  // The link was typed with a space on either side and has to arrive without them.
  expect(call.mock.lastCall?.[2]).toMatchObject({ activity_id: 7, tiktok_url: LINK });
});
