/*
 * Shows one item's detail page, then the page of another item whose request fails, and checks that
 * the first item's name is gone.
 */
import { act, render, screen } from '@testing-library/react-native';
import { api } from '../api/backend';
import type { RouteKey, RouteParams } from '../utils/routes';
import type { Frame } from './routes/row';
import { ScreenHost } from './ScreenHost';

jest.mock('../platform/secureStorage', () => ({ secureStorage: {} }));
jest.mock('../platform/storage', () => ({ storage: {} }));
jest.mock('../platform/settings', () => ({ BACKEND_ORIGIN: 'https://brivano.test' }));

const frame = { go: jest.fn(), back: jest.fn(), params: {} } as unknown as Frame;
const at = (key: RouteKey, params: RouteParams) => (
  <ScreenHost place={{ key, params } as never} isStaff={false} frame={frame} />
);

test.each([
  [
    'transaction-detail',
    'getTransactionDetail',
    { txId: 7 },
    { txId: 8 },
    { id: 7, name: 'First' },
  ],
  [
    'team-detail',
    'getTeamDetail',
    { teamId: 7 },
    { teamId: 8 },
    { team: { id: 7, name: 'First' } },
  ],
] as const)(
  'a %s that can’t be read doesn’t show the one before it',
  async (key, method, one, next, reply) => {
    const read = jest.spyOn(api, method).mockResolvedValue(reply as never);
    render(at(key, one));
    // Proves that the name was on the screen. Otherwise, the last check would pass even if nothing
    // had been rendered.
    await screen.findByText('First');
    read.mockRejectedValue(new Error('Connection lost.'));
    screen.rerender(at(key, next));
    // Lets the failed request reach the page, so that the check sees what is left after the error.
    await act(async () => undefined);
    expect(screen.queryByText('First')).toBeNull();
  },
);
