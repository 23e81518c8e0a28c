/*
 * Presses a place chip and then Continue, and checks which city reaches the mocked
 * api.saveOnboarding, including the choice that is saved without one.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import OnboardingLocationScreen from './LocationStep';

const save = jest.spyOn(api, 'saveOnboarding').mockResolvedValue({ success: true });

it.each([
  ['Remote / Anywhere', ''],
  ['Kisumu', 'Kisumu'],
])('saves "%s" as the city "%s"', async (choice, city) => {
  const onNext = jest.fn();
  render(<OnboardingLocationScreen onNext={onNext} />);
  fireEvent.press(screen.getByRole('button', { name: choice }));
  fireEvent.press(screen.getByRole('button', { name: 'Continue' }));
  expect(save).toHaveBeenLastCalledWith({ city });
  // Gives the mocked save's promise time to settle before the case ends.
  await screen.findByText('Continue');
});
