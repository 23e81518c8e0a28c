/*
 * Checks that a crashed screen gives way to a message, and that the message stays until another
 * screen is opened. Visits are imitated by rendering the same boundary again with another route
 * key.
 */
import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import type { RouteKey } from '@/utils/routes';
import { ScreenErrorBoundary } from './ScreenErrorBoundary';

let isBroken = true;

function Member(): React.ReactNode {
  if (isBroken) throw new Error('No such member');
  return <Text>Amina</Text>;
}

const frame = (routeKey: RouteKey) => (
  <ScreenErrorBoundary routeKey={routeKey} onGoHome={() => {}}>
    {routeKey === 'community-member' ? <Member /> : <Text>Another screen</Text>}
  </ScreenErrorBoundary>
);

it('shows other screens again after one has crashed', () => {
  const log = jest.spyOn(console, 'error').mockImplementation(() => {});
  const { rerender } = render(frame('community-home'));

  rerender(frame('community-member'));
  expect(screen.getByText('No such member')).toBeTruthy();
  expect(screen.getByText('Screen: community-member')).toBeTruthy();
  // React reports caught errors with console.error too, so only the boundary's own line is
  // counted.
  expect(log.mock.calls.filter(([line]) => String(line).startsWith('[screen-crash]'))).toHaveLength(
    1,
  );

  // The cause is gone but the key is the same, so the message must stay. The visit to the inbox is
  // what clears it.
  isBroken = false;
  rerender(frame('community-member'));
  expect(screen.getByText('No such member')).toBeTruthy();

  rerender(frame('community-inbox'));
  expect(screen.getByText('Another screen')).toBeTruthy();
  rerender(frame('community-member'));
  expect(screen.getByText('Amina')).toBeTruthy();
});
