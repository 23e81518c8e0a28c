/*
 * Tests the alert provider on a faked clock: an alert is shown through `bvAlert`, a button is
 * pressed, and time is moved on by hand. The tests hinge on the delay between both: a press only
 * stores the answer, and the handler runs when the fade has ended or a new alert cuts it short.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { account } from '@/api/account';
import { type AlertButton, bvAlert, dismissQuestion } from '@/services/alert';
import { AlertLayer, BvAlertProvider } from './BvAlertProvider';

// The layer is fetched on demand, but the tests look for its buttons right after showing an alert,
// without waiting.
beforeAll(() => AlertLayer.load());
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const showAlert = (title: string, buttons?: AlertButton[]) =>
  act(() => bvAlert(title, '', buttons));
/**
 * One second is longer than the fade. `act` also applies the state changes that the handlers make.
 */
const waitForFade = () => act(() => jest.advanceTimersByTime(1_000));

it('runs the handler once, after the alert has faded out', () => {
  render(<BvAlertProvider />);
  const removed = jest.fn();
  showAlert('Remove the clip?', [
    { text: 'Cancel', style: 'cancel' },
    { text: '', onPress: removed },
  ]);
  fireEvent.press(screen.getByText('OK'));
  // The alert is still fading, so `close` finds it in `lastAnswered` and returns. The count below
  // stays at 1.
  fireEvent.press(screen.getByText('OK'));
  expect(removed).not.toHaveBeenCalled();
  waitForFade();
  expect(removed).toHaveBeenCalledTimes(1);
  expect(screen.queryByText('Remove the clip?')).toBeNull();
});

it('ignores a second press while a slow phone still shows the question', () => {
  render(<BvAlertProvider />);
  const paid = jest.fn();
  showAlert('Pay?', [{ text: 'Pay', onPress: paid }]);
  const button = screen.getByText('Pay');
  fireEvent.press(button);
  // Inside one `act` the fade ends and `paid` runs, but React hasn't removed the button yet.
  // Without the check in `close`, this press would store a second answer, and showing "Paid" would
  // run `paid` again.
  act(() => {
    jest.advanceTimersByTime(1_000);
    fireEvent.press(button);
  });
  showAlert('Paid');
  waitForFade();
  expect(paid).toHaveBeenCalledTimes(1);
  expect(screen.getByText('Paid')).toBeTruthy();
});

it('treats a tap outside the box as "Cancel"', () => {
  render(<BvAlertProvider />);
  const [cancelled, deleted] = [jest.fn(), jest.fn()];
  showAlert('Delete?', [
    { text: 'Delete', style: 'destructive', onPress: deleted },
    { text: 'Keep', style: 'cancel', onPress: cancelled },
  ]);
  // The backdrop is hidden from screen readers, so the query must include hidden elements. The
  // cancel button is second in the list, as it is found by its style and not its position.
  fireEvent.press(screen.getByTestId('alert-backdrop', { includeHiddenElements: true }));
  waitForFade();
  expect(cancelled).toHaveBeenCalledTimes(1);
  expect(deleted).not.toHaveBeenCalled();
  expect(screen.queryByText('Delete?')).toBeNull();
});

it('shows a new alert while the last one fades out, and still runs the handler of the last one', () => {
  render(<BvAlertProvider />);
  const onSend = jest.fn();
  showAlert('Send it?', [{ text: 'Send', onPress: onSend }]);
  fireEvent.press(screen.getByText('Send'));
  // After 50 ms the fade is still running, so the answer is pending when the next alert arrives.
  act(() => jest.advanceTimersByTime(50));
  showAlert('Connection lost');
  waitForFade();
  expect(onSend).toHaveBeenCalledTimes(1);
  expect(screen.getByText('Connection lost')).toBeTruthy();
});

it('lets a handler show the next alert', () => {
  render(<BvAlertProvider />);
  // `finish` removes the old alert before it calls the handler. In the opposite order it would
  // remove "Sent" too.
  showAlert('Send it?', [{ text: 'Send', onPress: () => bvAlert('Sent') }]);
  fireEvent.press(screen.getByText('Send'));
  waitForFade();
  expect(screen.getByText('Sent')).toBeTruthy();
});

it('uses the alerts of the phone while the provider is not mounted', () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  // Unmounting ends the subscription to alerts, which leaves `bvAlert` to the phone's own dialog.
  render(<BvAlertProvider />).unmount();
  bvAlert('Saved');
  expect(alert).toHaveBeenCalledWith('Saved', undefined, undefined);
});

it('closes a question when its member signs out', () => {
  account.setMember(3);
  render(<BvAlertProvider />);
  const paid = jest.fn();
  showAlert('Pay?', [{ text: 'Pay', onPress: paid }]);
  // The answer is already stored when the member signs out, and must be dropped with the alert.
  fireEvent.press(screen.getByText('Pay'));
  act(() => account.setMember(undefined));
  waitForFade();
  expect(screen.queryByText('Pay?')).toBeNull();
  expect(paid).not.toHaveBeenCalled();
});

it('closes a question when its page closes, but keeps alerts that are no questions', () => {
  render(<BvAlertProvider />);
  const paid = jest.fn();
  showAlert('Pay?', [
    { text: 'Cancel', style: 'cancel' },
    { text: 'Pay', onPress: paid },
  ]);
  act(dismissQuestion);
  waitForFade();
  expect(screen.queryByText('Pay?')).toBeNull();
  expect(paid).not.toHaveBeenCalled();
  showAlert('Paid');
  // "Paid" was shown without a choice of buttons, so leaving the page doesn't dismiss it.
  act(dismissQuestion);
  waitForFade();
  expect(screen.getByText('Paid')).toBeTruthy();
});
