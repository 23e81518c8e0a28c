/*
 * Enters a pair of names that must be refused, then corrects them and checks that the second
 * attempt is saved. Each case therefore covers the message, its removal on typing and the way back
 * to a valid save.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import OnboardingNameScreen from './NameStep';

const save = jest.spyOn(api, 'saveOnboarding').mockResolvedValue({ success: true });

it.each([
  ['', 'Otieno', 'Please enter both names'],
  ['Brivano', 'Kenya', /belongs to Brivano/],
])('doesn’t save the names "%s" and "%s"', async (first, last, problem) => {
  render(<OnboardingNameScreen onNext={jest.fn()} />);
  const type = (label: string, typed: string) =>
    fireEvent.changeText(screen.getByLabelText(label), typed);
  type('First name', first);
  type('Last name', last);
  fireEvent.press(screen.getByRole('button', { name: 'Continue' }));
  screen.getByText(problem);
  expect(save).not.toHaveBeenCalled();

  type('First name', 'Amina');
  type('Last name', 'Otieno');
  expect(screen.queryByText(problem)).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: 'Continue' }));
  await screen.findByText('Continue');
  expect(save).toHaveBeenCalledWith({ first_name: 'Amina', last_name: 'Otieno' });
  // The spy is shared by both cases, so this call would otherwise break the next case's check that
  // nothing was saved.
  save.mockClear();
});
