import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '../../../api/backend';
import type { Reply } from '../../../utils/reply';
import { DeletePanel } from './DeletePanel';

it('leaves a password that is being typed where it is when the offer of a code comes late', async () => {
  let answer = (_: Reply) => {};
  jest.spyOn(api, 'canDeleteAccount').mockReturnValue(
    new Promise((done) => {
      answer = done;
    }),
  );
  const remove = jest.spyOn(api, 'deleteAccount').mockResolvedValue({ success: false });
  render(<DeletePanel isOpen onClose={jest.fn()} onGrown={jest.fn()} />);
  fireEvent.changeText(screen.getByLabelText('Password'), 'karibu2026');
  await act(async () => answer({ success: true, otp: true, phone_hint: '07** *** 678' }));
  screen.getByText('Send a code to my phone instead');
  screen.getByDisplayValue('karibu2026');
  fireEvent.press(screen.getByText('Delete Forever'));
  await act(async () => {});
  expect(remove).toHaveBeenCalledWith({ password: 'karibu2026' });
});
