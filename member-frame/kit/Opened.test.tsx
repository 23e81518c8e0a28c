/*
 * Checks that what a tap opens takes no press for 350 ms. Each test reports a tap through
 * `tapWatch`, renders or rerenders something, then fires a press or asks `isDeaf` whether new
 * touches are stopped. Time only moves through `pass`, on Jest's fake clock. The `onPress` mock
 * and the tap state behind `tapWatch` outlive a test, so `beforeEach` resets both.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Pressable, Text } from 'react-native';
import { Toggle } from '../../platform/Toggle';
import { ignoreTaps, tapWatch } from '../../platform/taps';
import { Button } from './Button';
import { Opened } from './Opened';
import { Page } from './older/Page';
import { Sheet } from './Sheet';

const onPress = jest.fn();
/**
 * Only reports that a finger was lifted. It presses nothing, so a test that needs the press as
 * well fires it separately.
 */
const tap = () => tapWatch.onTouchEndCapture?.({} as never);
/**
 * The async `act` lets React apply the state that a timer sets, so the next press meets the
 * updated view.
 */
const pass = (ms: number) => act(async () => jest.advanceTimersByTime(ms));
/** Whether a finger that goes down now reaches nothing but what scrolls. */
const isDeaf = () => {
  const stopPropagation = jest.fn();
  // The handler answers false even while deaf: it never claims the touch for itself, and holds it
  // back by stopping the event on its way down.
  expect(tapWatch.onStartShouldSetResponderCapture?.({ stopPropagation } as never)).toBe(false);
  return stopPropagation.mock.calls.length > 0;
};

/**
 * A rerender with another name keeps the same `Opened` mounted and changes only its `what`, as a
 * step inside a page does.
 */
const step = (name: string) => (
  <Opened what={name}>
    <Pressable onPress={onPress}>
      <Text>{name}</Text>
    </Pressable>
  </Opened>
);

/**
 * The button unmounts on its own press, and the row comes up where it stood.
 */
function Found() {
  const [all, setAll] = useState(false);
  return all ? (
    <Pressable onPress={onPress}>
      <Text>First row</Text>
    </Pressable>
  ) : (
    <Button title="Clear filters" onPress={() => setAll(true)} />
  );
}

/**
 * Here the button stays mounted and only its title changes, the other case that `usePress` cleans
 * up after.
 */
function Name() {
  const [open, setOpen] = useState(false);
  return <Button title={open ? 'Save' : 'Edit'} onPress={() => setOpen(true)} />;
}

beforeEach(() => {
  jest.useFakeTimers();
  // The test before may have ended in the middle of a tap.
  ignoreTaps(0);
  // Runs what is due at once, without moving the clock.
  jest.advanceTimersByTime(0);
  onPress.mockClear();
});
afterEach(() => jest.useRealTimers());

it('takes no press until 350 ms after the tap that opened it, nor does the next step', async () => {
  tap();
  const { rerender } = render(step('Name'));
  await pass(340);
  fireEvent.press(screen.getByText('Name'));
  expect(onPress).not.toHaveBeenCalled();
  // 340 + 10 = 350: the press at 340 ms was still refused, and this one counts.
  await pass(10);
  fireEvent.press(screen.getByText('Name'));
  expect(onPress).toHaveBeenCalledTimes(1);

  tap();
  rerender(step('City'));
  fireEvent.press(screen.getByText('City'));
  expect(onPress).toHaveBeenCalledTimes(1);
});

it('takes no press that was made before a slow phone had shown it', async () => {
  const { rerender } = render(step('Name'));
  await pass(5_000);
  tap();
  await pass(600);
  rerender(step('Pay'));
  // The tap is 600 ms old when "Pay" appears, more than 350, yet the step is still held 200 ms
  // later and free after 250. So a late step gets a hold that runs from when it is shown.
  await pass(200);
  fireEvent.press(screen.getByText('Pay'));
  expect(onPress).not.toHaveBeenCalled();
  await pass(50);
  fireEvent.press(screen.getByText('Pay'));
  expect(onPress).toHaveBeenCalledTimes(1);
});

it('takes a press at once when no tap has opened it', async () => {
  tap();
  await pass(5_000);
  render(step('Paid'));
  fireEvent.press(screen.getByText('Paid'));
  expect(onPress).toHaveBeenCalledTimes(1);
});

it('counts a page of another title as opened anew, also an older one', async () => {
  const page = (title: string) => (
    <Page title={title}>
      <Pressable onPress={onPress}>
        <Text>{title}</Text>
      </Pressable>
    </Page>
  );
  const { rerender } = render(page('Task'));
  await pass(5_000);
  tap();
  rerender(page('Quiz'));
  // The title may also stand in the page's heading. The last match is the text inside the
  // pressable.
  fireEvent.press(screen.getAllByText('Quiz').at(-1) as never);
  expect(onPress).not.toHaveBeenCalled();
});

it('keeps what comes up in place of a button from the second tap on that button', async () => {
  render(
    <Page title="Inbox">
      <Found />
    </Page>,
  );
  // The clock of the test before may have been ahead.
  await pass(60_000);
  tap();
  fireEvent.press(screen.getByText('Clear filters'));
  expect(screen.getByText('First row')).toBeTruthy();
  expect(isDeaf()).toBe(true);
  await pass(350);
  expect(isDeaf()).toBe(false);
});

it('keeps the second tap on a button from what the first one made of it', async () => {
  render(<Name />);
  await pass(60_000);
  tap();
  fireEvent.press(screen.getByText('Edit'));
  screen.getByText('Save');
  expect(isDeaf()).toBe(true);
  await pass(350);
  expect(isDeaf()).toBe(false);
});

it('lets a press reach nothing beneath a sheet that a tap has closed', async () => {
  const sheet = (open: boolean) => (
    <Sheet open={open} onClose={onPress} title="Area">
      <Text>Westlands</Text>
    </Sheet>
  );
  // Rendered on its own, so it stays mounted when the sheet is taken away. Sheet and switch share
  // one mock, which shows that neither was called.
  const beneath = render(<Toggle value={false} onChange={onPress} accessibilityLabel="Push" />);
  for (const way of ['closed', 'taken away']) {
    const { rerender, unmount } = render(sheet(true));
    await pass(5_000);
    expect(isDeaf()).toBe(false);
    tap();
    if (way === 'closed') rerender(sheet(false));
    else unmount();
    await pass(340);
    expect(isDeaf()).toBe(true);
    // This event goes straight to the switch, past `tapWatch`, so the toggle has to refuse it by
    // itself.
    fireEvent(beneath.getByRole('switch'), 'valueChange', true);
    expect(onPress).not.toHaveBeenCalled();
    await pass(10);
    expect(isDeaf()).toBe(false);
  }
});
