import { act, renderHook } from '@testing-library/react-native';
import { Unanswered } from '../../utils/failure';
import { HistoryStep } from './historyStep';
import { useGated } from './useGated';

test('a lost connection leaves an earlier visit as it was, unless the member pulls the page', async () => {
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
  read.mockRejectedValue(new Unanswered('Connection lost.'));
  const { page } = await visit();
  expect(page()).toMatchObject({ found: 'event 4', error: undefined });
  await act(async () => page().load.refresh());
  expect(page()).toMatchObject({ found: undefined, error: 'Connection lost.' });
  read.mockResolvedValue('event 4 again');
  await act(async () => page().load.refresh());
  expect(page()).toMatchObject({ found: 'event 4 again', error: undefined });
});

test('a page that could not be read can be asked for again, and shows that it is', async () => {
  const read = jest.fn(async (id: number) => `member ${id}`);
  read.mockRejectedValueOnce(new Error('Could not load that member.'));
  const { result } = renderHook(() => useGated('member', 7, read));
  await act(async () => undefined);
  expect(result.current).toMatchObject({ error: 'Could not load that member.' });
  act(() => result.current.retry?.());
  expect(result.current).toMatchObject({ found: undefined, error: undefined });
  await act(async () => undefined);
  expect(result.current).toMatchObject({ found: 'member 7', error: undefined });
});
