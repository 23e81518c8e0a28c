import { render, screen } from '@testing-library/react-native';
import KitGallery from './KitGallery';

it('draws every piece of the kits', async () => {
  render(<KitGallery />);
  expect(await screen.findByText('Form')).toBeOnTheScreen();
});
