import { render, screen } from '@testing-library/react-native';
import KitGallery from './KitGallery';

it('renders all components', async () => {
  render(<KitGallery />);
  expect(await screen.findByText('Form')).toBeOnTheScreen();
});
