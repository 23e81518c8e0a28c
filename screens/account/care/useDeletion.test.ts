import { act, renderHook } from '@testing-library/react-native';
import { api } from '../../../api/backend';
import { auth } from '../../../services/auth';
import { dropVideo } from '../../../services/keptVideos';
import { useDeletion } from './useDeletion';

const VIDEO = { id: 1, owner: 11, file: 'clip.mp4', from: '', seconds: 9 };

jest.mock('../../../platform/secureStorage');
jest.mock('../../../services/keptVideos', () => ({
  keptVideos: () => [VIDEO],
  dropVideo: jest.fn(),
}));

test.each([
  [false, 0],
  [true, 1],
])('the recordings of an account leave the phone with it: %s', async (success, dropped) => {
  jest.spyOn(api, 'deleteAccount').mockResolvedValue({ success });
  const leave = jest.spyOn(auth, 'logout').mockReset().mockResolvedValue();
  const { result } = renderHook(() => useDeletion('No'));
  await act(() => result.current.run({ password: 'karibu2026' }));
  expect(leave).toHaveBeenCalledTimes(dropped);
  expect(dropVideo).toHaveBeenCalledTimes(dropped);
});
