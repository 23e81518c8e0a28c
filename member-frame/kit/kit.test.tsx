/*
 * Renders the kit's components and checks what a member can read, hear from a screen reader or
 * press. The `Async` tests share one idle state, and `draw` lays the fields of a case over it. The
 * queries by role and label are checks themselves, since they fail if a control doesn't announce
 * its name or state. The exchange rate outlives a single test, so the test that changes it also
 * puts it back.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { initCurrency } from '@/utils/currency';
import { Async, Button, Diamonds, Overlay, Screen } from '.';
import { Gate } from './Gate';
import { Input } from './Input';
import { ListRow } from './ListRow';
import type { AsyncState } from './useAsync';

/**
 * Nothing loads, yet there is neither data nor an error. `Async` treats this as a failure, which
 * the case with `{}` checks. The mocks are shared by the tests, so their calls add up.
 */
const IDLE: AsyncState<string[]> = {
  data: undefined,
  loading: false,
  error: undefined,
  refreshing: false,
  reload: jest.fn(),
  refresh: jest.fn(),
};

describe('Async', () => {
  const draw = (state: Partial<AsyncState<string[]>>, empty?: { title: string }) =>
    render(
      <Async load={{ ...IDLE, ...state }} empty={empty}>
        {(list) => <Text>{`${list.length} orders`}</Text>}
      </Async>,
    );

  // The first two cases set fields that compete, to fix their order: loading wins over an error,
  // and an error wins over data. Data that is being refreshed stays visible.
  it.each([
    [
      'the spinner while it loads, whatever else there is',
      { loading: true, error: 'x', data: ['a'] },
      'Loading',
    ],
    [
      'a failure instead of older data',
      { error: 'offer_not_live', data: ['a'] },
      'no longer available',
    ],
    ['missing data as a failure', {}, 'Please try again.'],
    ['the empty panel', { data: [] }, 'No orders yet'],
    ['the content, also during pull-to-refresh', { data: ['a'], refreshing: true }, '1 orders'],
  ])('shows %s', (_, state, words) => {
    // Each case gets the empty panel's title, so the last one also shows that a list with one item
    // doesn't lead to the panel.
    draw(state, { title: 'No orders yet' });
    // The spinner has a label but no text, so the label is the second try. `getByLabelText` throws
    // if that fails too.
    const element = screen.queryByText(words, { exact: false }) ?? screen.getByLabelText(words);
    expect(element).toBeOnTheScreen();
  });

  it('passes an empty list to a screen without an empty state', () => {
    draw({ data: [] });
    expect(screen.getByText('0 orders')).toBeOnTheScreen();
  });

  it('shows a text for a code, even if the page passes the code as its own text', () => {
    // The page hands over the code twice, as the error and as its own text. A code must not reach
    // the member, so the general text has to win.
    const state = { ...IDLE, error: 'request_failed' };
    render(
      <Async load={state} failure={{ text: state.error }}>
        {() => null}
      </Async>,
    );
    expect(screen.queryByText('request_failed')).toBeNull();
    expect(screen.getByText('Please try again.')).toBeOnTheScreen();
  });

  it('reloads when the member presses "Try again"', () => {
    draw({ error: 'request_failed' });
    fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
    expect(IDLE.reload).toHaveBeenCalledTimes(1);
  });
});

test('a member can leave a page that is still loading', () => {
  const onBack = jest.fn();
  // Without an error, `Gate` stands for a page that is still loading.
  render(<Gate error={undefined} onBack={onBack} />);
  fireEvent.press(screen.getByRole('button', { name: 'Go back' }));
  expect(onBack).toHaveBeenCalled();
});

describe('Button', () => {
  // The last column is the state that a screen reader gets. A busy button must also count as
  // disabled.
  it.each([
    ['disabled', { disabled: true }, { disabled: true }],
    ['busy', { busy: true }, { disabled: true, busy: true }],
  ])('ignores presses while it is %s', (_, props, state) => {
    const onPress = jest.fn();
    render(<Button title="Pay" onPress={onPress} {...props} />);
    fireEvent.press(screen.getByRole('button', { name: 'Pay', ...state }));
    expect(onPress).not.toHaveBeenCalled();
  });
});

// Phone, email and numeric fields turn Arabic digits into Latin ones, so "٠٧" arrives as "07".
// Other fields keep what the member typed.
test.each([
  [{ keyboardType: 'phone-pad' }, '07'],
  [{ keyboardType: 'email-address' }, '07'],
  [{ inputMode: 'numeric' }, '07'],
  [{ keyboardType: 'url' }, '٠٧'],
  [{}, '٠٧'],
] as const)('Arabic digits in a field with %j are "%s"', (keyboard, value) => {
  const onChangeText = jest.fn();
  render(<Input testID="field" {...keyboard} onChangeText={onChangeText} />);
  fireEvent.changeText(screen.getByTestId('field'), '٠٧');
  expect(onChangeText).toHaveBeenCalledWith(value);
});

describe('Screen', () => {
  // The `right` element needs a header, and either a title or a way back is enough for one. The
  // back button depends on `onBack` alone.
  it.each([
    ['a way back and no title', { onBack: () => {} }, true],
    ['a title', { title: 'Orders' }, true],
    ['neither', {}, false],
  ])('with %s', (_, props, hasTitle) => {
    render(<Screen {...props} right={<Text>Filter</Text>} />);
    expect(screen.queryByText('Filter') !== null).toBe(hasTitle);
    expect(screen.queryByLabelText('Go back') !== null).toBe('onBack' in props);
  });
});

it('reads an amount of diamonds as one phrase', () => {
  // At a rate of 130, 100 diamonds are worth KSh 130: 1,234,567 × 1.3 = 1,604,937.1, shown without
  // the fraction.
  render(<Diamonds amount={1_234_567} showWorth />);
  expect(screen.getByLabelText('1,234,567 diamonds ≈ KSh 1,604,937')).toBeOnTheScreen();
});

// The diamonds are on the screen before the rate arrives, so they have to render again by
// themselves. At 140, 1,000 diamonds are worth 1,000 × 1.4 = 1,400.
it('updates the worth of diamonds when the exchange rate arrives', async () => {
  render(<Diamonds amount={1_000} showWorth />);
  const load = (rate: number) => initCurrency(async () => ({ success: true, exchange_rate: rate }));
  await act(() => load(140));
  expect(screen.getByText('≈ KSh 1,400')).toBeOnTheScreen();
  // Restores the rate that the amount in the test above rests on. Otherwise, the result of that
  // test would depend on the order.
  await act(() => load(130));
});

it('reads out the figure of a row that can’t be pressed', () => {
  render(<ListRow title="Friends" right={<Text>12</Text>} />);
  // The name is read from the outermost element, so the figure on the right must be part of what
  // the whole row says.
  expect(screen.root).toHaveAccessibleName(/12/);
});

it('closes a layer when the backdrop is pressed, but not its content', () => {
  const onClose = jest.fn();
  render(
    <Overlay open onClose={onClose} accessibilityLabel="Places">
      <Text>Your location</Text>
    </Overlay>,
  );
  // `fireEvent` looks for a press handler upwards through the parents. If the content stood inside
  // the backdrop's button, this press would call `onClose`.
  fireEvent.press(screen.getByText('Your location'));
  expect(onClose).not.toHaveBeenCalled();
  fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  expect(onClose).toHaveBeenCalledTimes(1);
});
