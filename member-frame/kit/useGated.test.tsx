/*
 * Checks which of content and error `useGated` shows after a failed read. The first test opens the
 * same page twice and then pulls it down; the second retries after a first failure. The empty
 * async `act` calls let the pending read finish before the result is looked at.
 */
import { act, renderHook } from '@testing-library/react-native';
import { Unconfirmed } from '@/utils/failure';
import { HistoryStep } from './historyStep';
import { useGated } from './useGated';

test('a lost connection keeps the content of an earlier visit, unless the member pulls the page down', async () => {
  // Both visits get this one object as their history step, which makes the second a return to the
  // same page.
  const step = {};
  const read = jest.fn(async (id: number) => `event ${id}`);
  const visit = async () => {
    const { result, unmount } = renderHook(() => useGated('event', 4, read), {
      wrapper: ({ children }) => <HistoryStep value={step}>{children}</HistoryStep>,
    });
    await act(async () => undefined);
    return { page: () => result.current, unmount };
  };
  (await visit()).unmount();
  read.mockRejectedValue(new Unconfirmed('Connection lost.'));
  const { page } = await visit();
  expect(page()).toMatchObject({ content: 'event 4', error: undefined });
  // `refresh` notes the pull, so the same error now comes back as a refusal and takes the
  // content's place.
  await act(async () => page().load.refresh());
  expect(page()).toMatchObject({ content: undefined, error: 'Connection lost.' });
  read.mockResolvedValue('event 4 again');
  await act(async () => page().load.refresh());
  expect(page()).toMatchObject({ content: 'event 4 again', error: undefined });
});

test('a page that failed to load can be retried, and hides the error meanwhile', async () => {
  const read = jest.fn(async (id: number) => `member ${id}`);
  read.mockRejectedValueOnce(new Error('Could not load that member.'));
  const { result } = renderHook(() => useGated('member', 7, read));
  await act(async () => undefined);
  expect(result.current).toMatchObject({ error: 'Could not load that member.' });
  // This `act` isn't awaited, so the page is still loading at the next check, where neither
  // content nor error shows.
  act(() => result.current.retry?.());
  expect(result.current).toMatchObject({ content: undefined, error: undefined });
  await act(async () => undefined);
  expect(result.current).toMatchObject({ content: 'member 7', error: undefined });
});
