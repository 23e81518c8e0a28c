import { act, renderHook } from '@testing-library/react-native';
import { account } from '../../../api/account';
import { api } from '../../../api/backend';
import { dropFile } from '../../../platform/keptFiles';
import { auth } from '../../../services/auth';
import { dropVideo } from '../../../services/keptVideos';
import { unfinishedWork } from '../../../services/unfinishedWork';
import { unsentForms } from '../../../services/unsentForms';
import { useDeletion } from './useDeletion';

const VIDEO = { id: 1, owner: 11, file: 'clip.mp4', from: '', seconds: 9 };

jest.mock('../../../services/keptVideos', () => ({
  keptVideos: () => [VIDEO],
  dropVideo: jest.fn(),
}));
jest.mock('../../../platform/keptFiles', () => ({ dropFile: jest.fn(async () => undefined) }));

test.each([
  [false, 0],
  [true, 1],
])(
  'removes recordings, unsent messages and forms from the phone if the account was deleted: %s',
  async (success, dropped) => {
    account.hold(11);
    await unfinishedWork.keep('11 unsent 4001 -5', { id: -5, attachment: {} });
    await unfinishedWork.keep('112 unsent 4001 -6', { id: -6, attachment: {} });
    await unsentForms.keep('11 discussion', { now: { title: 'Boda boda' } });
    jest.spyOn(api, 'deleteAccount').mockResolvedValue({ success });
    const leave = jest.spyOn(auth, 'logout').mockReset().mockResolvedValue();
    const { result } = renderHook(() => useDeletion('No'));
    await act(() => result.current.run({ password: 'karibu2026' }));
    expect(leave).toHaveBeenCalledTimes(dropped);
    expect(dropVideo).toHaveBeenCalledTimes(dropped);
    expect(dropFile).toHaveBeenCalledTimes(dropped);
    const kept = Object.values(unfinishedWork.store.get()).filter(Boolean);
    expect(kept).toHaveLength(2 - dropped);
    expect(Boolean(unsentForms.store.get()['11 discussion'])).toBe(!success);
  },
);
