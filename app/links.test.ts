import { api } from '../api/backend';
import { followLinks, watchLinks } from './links';

let mockOpen = (_url: string) => {};
jest.mock('../platform/links', () => ({
  startLink: async () => 'https://www.test/spill/abc?refid=FRIEND7',
  onLink: (listener: typeof mockOpen) => {
    mockOpen = listener;
  },
}));

test('codes are kept at once, screens wait for the frame, and the start link counts once', async () => {
  const remember = jest.spyOn(api, 'rememberReferralCode').mockResolvedValue();
  const codes = () => remember.mock.calls.flat().filter(Boolean);
  watchLinks();
  await Promise.resolve();
  mockOpen('brivano://gifts?ref=FRIEND8&refid=OTHER');
  expect(codes()).toEqual(['FRIEND7', 'FRIEND8']);

  const follow = jest.fn();
  const signOut = followLinks(follow);
  expect(follow.mock.calls).toEqual([['https://www.test/spill/abc?refid=FRIEND7']]);
  mockOpen('brivano://play');
  expect(follow).toHaveBeenLastCalledWith('brivano://play');
  signOut();
  mockOpen('brivano://gifts');
  followLinks(follow);
  expect(follow).toHaveBeenCalledTimes(2);
});
