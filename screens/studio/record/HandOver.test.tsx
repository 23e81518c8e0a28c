/*
 * Checks that a recording which can't be prepared for editing leads to an alert and a page with a
 * way back, not to endless loading.
 */
import { act, render, screen } from '@testing-library/react-native';
import { bvAlert } from '@/services/alert';
import { HandOver } from './HandOver';

jest.mock('@/services/alert', () => ({ bvAlert: jest.fn() }));
// Only storeForEditing is replaced, because HandOver also needs savingName and topicNameOf from
// this module.
jest.mock('@/screens/studio/editClip', () => ({
  ...jest.requireActual('@/screens/studio/editClip'),
  storeForEditing: () => Promise.reject(new Error('This recording is no longer on this phone.')),
}));

test('offers a way back if a recording can’t be edited', async () => {
  const frame = {
    onRecReady: jest.fn(),
    onNavigate: jest.fn(),
    onForward: jest.fn(),
    onBack: jest.fn(),
  };
  render(<HandOver params={{ videoUri: 'file:///a.mp4' }} isRestored={false} {...frame} />);
  // Lets the rejected promise settle and the page render again.
  await act(async () => undefined);
  expect(bvAlert).toHaveBeenCalledWith('Error', 'This recording is no longer on this phone.');
  screen.getByRole('button', { name: 'Go back' });
});
