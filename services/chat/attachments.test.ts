/*
 * Runs attachment loading against a mocked file system and chat API, so that each test decides
 * what a download returns and counts how many were made. Most tests call the loading functions
 * directly, and the later ones mount the hook that a bubble would use. The module's maps of copies
 * and failures outlive a single test, so the tests use different file ids to stay independent.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { account } from '@/api/account';
import { getChatIdentity } from '@/api/chat';
import { dropFile } from '@/platform/keptFiles';
import {
  downloadMemberFile,
  dropMemberFile,
  findMemberFile,
  keepMemberFile,
} from '@/platform/memberFiles';
import {
  dropUnsentFile,
  FileRefused,
  keepSentFile,
  loadAttachment,
  rememberSentFile,
  useAttachmentCopy,
} from './attachments';

jest.mock('@/platform/keptFiles', () => ({ dropFile: jest.fn(async () => undefined) }));
jest.mock('@/platform/memberFiles', () => ({
  downloadMemberFile: jest.fn(),
  dropMemberFile: jest.fn(async () => undefined),
  findMemberFile: jest.fn(async () => undefined),
  keepMemberFile: jest.fn(),
  keepMemberFilesOf: jest.fn(async () => undefined),
}));
jest.mock('@/api/chat', () => ({
  attachmentUrl: (id: number) => `/attachments/${id}`,
  attachmentHeaders: async () => ({ Authorization: 'Bearer one' }),
  fileOwner: () => '11',
  getChatIdentity: jest.fn(async () => ({ token: 'two' })),
}));

const download = jest.mocked(downloadMemberFile);
beforeEach(() => {
  // A reset also discards implementations and unused one-time results, and sets the call count
  // back to zero for the assertions on the number of downloads.
  download.mockReset();
  jest.mocked(findMemberFile).mockResolvedValue(undefined);
});

it('downloads a file once, with the token, if several components need it', async () => {
  download.mockResolvedValue({ uri: 'file:///5' });
  // The number 5 and the string '5' give the same file name, so the second call receives the
  // promise that is already pending.
  const copies = await Promise.all([loadAttachment(5), loadAttachment('5')]);
  expect(copies).toEqual(['file:///5', 'file:///5']);
  expect(download.mock.calls).toEqual([
    ['11', '5', { uri: '/attachments/5', headers: { Authorization: 'Bearer one' } }],
  ]);
});

it('stores a file whose id is not a valid file name', async () => {
  download.mockResolvedValue({ uri: 'file:///8' });
  await loadAttachment('a/../8');
  // The two slashes and two dots each become an underscore, which leaves no path in the name.
  expect(download).toHaveBeenCalledWith('11', 'a____8', expect.anything());
});

it('uses the copy that is on the phone', async () => {
  jest.mocked(findMemberFile).mockResolvedValue('file:///6');
  await expect(loadAttachment(6)).resolves.toBe('file:///6');
  expect(download).not.toHaveBeenCalled();
});

it('does not download files that were sent from this phone', async () => {
  let finishCopy = (_uri: string) => {};
  // The copy stays pending until `finishCopy` is called, so `loadAttachment` has to join it while
  // it is running.
  jest.mocked(keepMemberFile).mockReturnValue(new Promise((done) => (finishCopy = done)));
  rememberSentFile('m_1', 'blob:1');
  // The event can arrive before the reply.
  const message = { id: 1, clientMessageId: 'm_1', attachment: { id: 51 } };
  keepSentFile(message);
  const copy = loadAttachment(51);
  // The first call already took the URI out of the map, so this one returns early and starts no
  // second copy.
  keepSentFile(message);
  finishCopy('file:///51');
  await expect(copy).resolves.toBe('file:///51');
  expect(keepMemberFile).toHaveBeenCalledTimes(1);
  expect(download).not.toHaveBeenCalled();
});

it('deletes the unsent copy of a file while other downloads are still running', async () => {
  // This download never settles. `dropUnsentFile` waits only for the last copy of a sent file; if
  // it waited for every pending copy, the test would time out.
  download.mockReturnValue(new Promise(() => undefined));
  void loadAttachment(52);
  await dropUnsentFile(-1);
  expect(dropFile).toHaveBeenCalled();
});

it('retries once with a new token, and never stores a refusal as the file', async () => {
  download.mockResolvedValueOnce({ status: 401 }).mockResolvedValueOnce({ uri: 'file:///7' });
  await expect(loadAttachment(7)).resolves.toBe('file:///7');
  expect(getChatIdentity).toHaveBeenCalledWith(true);
  // Only a 401 leads to a new token. A 404 is final, while a status of 500 or more would count as
  // a lost connection.
  download.mockResolvedValue({ status: 404 });
  await expect(loadAttachment(8)).rejects.toBeInstanceOf(FileRefused);
});

it('says that the connection is lost, instead of showing the error message of the phone', async () => {
  download.mockRejectedValue(new Error('Unable to resolve host "brivano.test"'));
  await expect(loadAttachment(10)).rejects.toThrow('Connection lost. Check your internet');
});

it('gives no file to a member who has signed in meanwhile', async () => {
  account.setMember(11);
  download.mockImplementation(async () => {
    // The session changes while the download is running, so the result is rejected although the
    // download itself succeeded.
    account.noteSessionChange();
    return { uri: 'file:///9' };
  });
  await expect(loadAttachment(9)).rejects.toThrow('Session expired');
});

it('deletes the last member’s copies, and downloads one for the next member', async () => {
  account.setMember(11);
  download.mockResolvedValue({ uri: 'file:///11/53' });
  await loadAttachment(53);
  // The change of member clears the remembered copies, so the hook starts without a URI and has to
  // load. `fileOwner` still returns '11' here, so only the mocked result tells the two copies
  // apart.
  account.setMember(12);
  download.mockResolvedValue({ uri: 'file:///12/53' });
  const { result } = renderHook(() => useAttachmentCopy(53));
  await waitFor(() => expect(result.current.uri).toBe('file:///12/53'));
});

it('downloads a copy again whenever the phone has cleared the cache', async () => {
  download.mockResolvedValue({ uri: 'file:///54' });
  await loadAttachment(54);
  const { result } = renderHook(() => useAttachmentCopy(54));
  // The load above was download 1, and each round adds one.
  for (const downloads of [2, 3, 4]) {
    await act(async () => result.current.onShowFailed());
    await waitFor(() => expect(result.current.uri).toBe('file:///54'));
    expect(download).toHaveBeenCalledTimes(downloads);
    // Showing the copy resets its failure count. Without this, the second round would reach the
    // limit of 2 and the file would be refused.
    act(() => void result.current.onShown());
  }
  expect(dropMemberFile).toHaveBeenCalledWith('11', '54');
});

it('downloads a file that can’t be shown twice at most, however often the chat is opened', async () => {
  download.mockResolvedValue({ uri: 'file:///56' });
  const visit = () => renderHook(() => useAttachmentCopy(56));
  const first = visit();
  await waitFor(() => expect(first.result.current.uri).toBe('file:///56'));
  // The first failure sets the count to 1, drops the copy and starts download 2.
  await act(async () => first.result.current.onShowFailed());
  // The member leaves before the second copy is on the screen.
  first.unmount();
  const second = visit();
  await waitFor(() => expect(second.result.current.uri).toBe('file:///56'));
  // The count belongs to the file, not to the component, so this failure makes it 2 and the file
  // is refused. The next visit is refused from its first render, without a download.
  await act(async () => second.result.current.onShowFailed());
  expect(second.result.current.isRefused).toBe(true);
  expect(visit().result.current).toMatchObject({ isRefused: true });
  expect(download).toHaveBeenCalledTimes(2);
});

it('does not keep downloading a photo if the phone is full', async () => {
  const full = 'Unable to download a file: write failed: ENOSPC (No space left on device)';
  download.mockRejectedValue(new Error(full));
  const { result } = renderHook(() => useAttachmentCopy(55));
  await waitFor(() => expect(result.current.isRefused).toBe(true));
  // A failed copy isn't remembered, so this call tries again and fails with the message meant for
  // members.
  await expect(loadAttachment(55)).rejects.toThrow('There is no room for this file on your phone.');
});
