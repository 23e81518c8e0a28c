/*
 * Checks that a turn of the phone ends the zoomed state, with the swipe hint as the visible sign
 * that the list can scroll again.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Dimensions } from 'react-native';
import { ImageViewer } from './ImageViewer';

jest.mock('@/services/chat/attachments', () => ({
  useAttachmentCopy: () => ({ uri: 'file:///photo' }),
}));

test('lets members swipe to the next photo after they have zoomed in and turned the phone', async () => {
  const items = [1, 2].map((id) => ({ id, mimeType: 'image/jpeg' }));
  render(<ImageViewer visible items={items} startIndex={0} onClose={jest.fn()} />);
  const photo = await screen.findByRole('img', { name: 'Photo' });
  fireEvent.press(photo);
  // The second press follows at once, so the two count as a double tap.
  fireEvent.press(photo);
  expect(screen.queryByText(/Swipe for more/)).toBeNull();
  const { width, height, ...display } = Dimensions.get('window');
  // Swapping the sides changes the size of the window, which is what clears the zoom.
  const window = { ...display, width: height, height: width };
  act(() => Dimensions.set({ window, screen: window }));
  screen.getByText(/Swipe for more/);
});
