/*
 * Renders the whole gallery and waits for a section title, which appears only once the simulated
 * load has ended.
 */
import { render, screen } from '@testing-library/react-native';
import KitGallery from './KitGallery';

it('renders all components', async () => {
  jest.useFakeTimers();
  render(<KitGallery />);
  expect(await screen.findByText('Form')).toBeOnTheScreen();
});
