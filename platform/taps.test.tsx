/*
 * Checks which taps are ignored and which are blind by sending made-up touches through `tapWatch`
 * and asking `tapRule` afterwards. `tap` moves a fake clock, starts and ends a touch, and returns
 * whether it counted, while small components run the hooks that note steps, layers and moves. The
 * last tap and the times of layers and moves outlast a test, so `beforeEach` starts each test a
 * minute later and clears the last tap.
 */
import { render } from '@testing-library/react-native';
import type { GestureResponderEvent } from 'react-native';
import { endTap, isBlindTap, tapSeries, useLayer, useMove, useStepChange } from './tapRule';
import { isTapIgnored, tapWatch } from './taps';

/** Has the members of a React Native element that the tap rule uses. */
class FakeElement {
  isConnected = true;
  parentElement: FakeElement | null = null;
  /**
   * Taps land at x 50 and y 20 unless a test says otherwise, which is inside this box.
   */
  box = { left: 0, top: 0, right: 100, bottom: 44 };
  constructor(
    public textContent: string,
    private readonly children: FakeElement[] = [],
  ) {
    for (const child of children) child.parentElement = this;
  }
  get childElementCount() {
    return this.children.length;
  }
  /**
   * An element contains itself, as in the DOM. Otherwise, a second tap on the same button would
   * look as if something covered it.
   */
  contains = (other: unknown): boolean =>
    other === this || this.children.some((child) => child.contains(other));
  getBoundingClientRect = () => this.box;
}

/** A button with its text. A finger can touch either. */
const button = (text: string) => new FakeElement(text, [new FakeElement(text)]);

const eventOf = (target: FakeElement, pageX: number): GestureResponderEvent =>
  ({
    target,
    nativeEvent: { pageX, pageY: 20, timestamp: performance.now() },
    stopPropagation: jest.fn(),
  }) as never;

const TAP_X = 50;

/** Taps after a delay, and returns whether the tap counts. */
function tap(target: FakeElement, after = 0, x = TAP_X): boolean {
  jest.advanceTimersByTime(after);
  const event = eventOf(target, x);
  // Taking the touch would end a drag of the page.
  expect(tapWatch.onStartShouldSetResponderCapture?.(event)).toBe(false);
  // An ignored touch is stopped on its way to the button, and the mock records that.
  const isStopped = jest.mocked(event.stopPropagation).mock.calls.length > 0;
  expect(isTapIgnored()).toBe(isStopped);
  // The touch ends at the same fake time as it starts, so `after` is the whole gap between two
  // taps.
  tapWatch.onTouchEndCapture?.(eventOf(target, x));
  return !isStopped;
}

/**
 * The effect also runs on mount, so tests render the page before the first tap.
 */
const Page = ({ step }: { step: string }) => {
  useStepChange(step);
  return null;
};

let startAt = Date.now();

beforeEach(() => {
  // By then, the layers of the last test have closed long ago.
  startAt += 60_000;
  jest.useFakeTimers({ now: startAt });
  // Events and `tapRule` must read the same clock, the one that begins at `startAt`.
  jest.spyOn(performance, 'now').mockImplementation(() => Date.now());
  // Forgets the taps of the last test.
  endTap();
});
afterEach(() => jest.useRealTimers());

const nextButton = button('Another');

it.each<[string, boolean, number, (element: FakeElement) => FakeElement]>([
  ['stays as it was', true, TAP_X, (element) => element],
  ['counts up', true, TAP_X, (element) => Object.assign(element, { textContent: 'Add 1,000' })],
  [
    'has another text',
    false,
    TAP_X,
    (element) => Object.assign(element, { textContent: 'Remove' }),
  ],
  [
    'is gone',
    false,
    TAP_X,
    (element) => Object.assign(element, { isConnected: false }) && nextButton,
  ],
  ['is covered or has moved', false, TAP_X, () => nextButton],
  ['is beside the next tap', true, TAP_X + 25, () => nextButton],
  [
    'is gone, but the next tap is elsewhere',
    true,
    TAP_X + 31,
    (element) => Object.assign(element, { isConnected: false }),
  ],
])('when the element of the last tap %s, the next tap counts: %s', (_, isCounted, x, change) => {
  const element = button('Add 999');
  // The box ends at 70. A tap at 75 is within 30 points of the one at 50, but beside the button,
  // so nothing has taken the button's place there.
  element.box = { left: 0, top: 0, right: 70, bottom: 44 };
  expect(tap(element)).toBe(true);
  // `change` runs before the 150 ms pass, so the check every 50 ms can notice it.
  expect(tap(change(element), 150, x)).toBe(isCounted);
});

it('accepts quick taps on one button, as one series', () => {
  const more = button('+');
  tap(more);
  const series = tapSeries();
  expect(tap(more, 150)).toBe(true);
  expect(tapSeries()).toBe(series);
  // From 50 to 5 is 45 points, too far for the same series.
  expect(tap(button('−'), 150, 5)).toBe(true);
  expect(tapSeries()).not.toBe(series);
  // The limit itself is outside: a series lasts for less than 350 ms.
  jest.advanceTimersByTime(350);
  expect(tapSeries()).toBeUndefined();
});

it('ignores the second tap if the button belongs to the next step by then', () => {
  const goOn = button('Continue');
  const { rerender } = render(<Page step="Name" />);
  tap(goOn);
  rerender(<Page step="City" />);
  expect(tap(goOn, 300)).toBe(false);
  // An ignored tap doesn't restart the count. This one comes 350 ms after the first, so it is no
  // double tap, and the step is older than 250 ms.
  expect(tap(goOn, 50)).toBe(true);
});

it('ignores taps on a slow phone until the member can have seen the change', () => {
  const first = button('✕');
  tap(first);
  jest.advanceTimersByTime(1_000);
  first.isConnected = false;
  // The check at 1,050 ms notes that the button has gone. The tap at 1,200 ms is 150 ms after
  // that, and the one at 1,350 ms is 300 ms after it.
  expect(tap(nextButton, 200)).toBe(false);
  expect(tap(nextButton, 150)).toBe(true);
});

it('ignores an impatient tap if a row has just made room for the next one', () => {
  const unblock = button('Unblock');
  tap(unblock);
  unblock.textContent = 'Unblocking…';
  jest.advanceTimersByTime(300);
  unblock.isConnected = false;
  // The latest change decides. The new text is noted at 50 ms and the missing row at 350 ms, so a
  // tap at 400 ms is too early and one at 650 ms counts.
  expect(tap(nextButton, 100)).toBe(false);
  expect(tap(nextButton, 250)).toBe(true);
});

it('ignores an impatient tap just after an alert has opened', () => {
  const send = button('Send');
  const { rerender } = render(<Page step="form" />);
  tap(send);
  send.textContent = 'Sending…';
  jest.advanceTimersByTime(600);
  rerender(<Page step="alert" />);
  // The step changes at 600 ms, so this tap follows it by 100 ms and the next one by 300 ms.
  expect(tap(nextButton, 100)).toBe(false);
  expect(tap(nextButton, 200)).toBe(true);
});

it('accepts a tap right after scrolling', () => {
  const row = button('Row');
  tapWatch.onStartShouldSetResponderCapture?.(eventOf(row, TAP_X));
  // If the cancelled touch stayed the last tap, another button in its place 100 ms later would be
  // ignored.
  tapWatch.onTouchCancel?.(eventOf(row, TAP_X));
  expect(tap(nextButton, 100)).toBe(true);
});

const Alert = ({ isQuestion }: { isQuestion: boolean }) => {
  useLayer('alert', isQuestion);
  return null;
};

// A question holds back taps in the same place for 650 ms. Farther away, or over a message, only
// the first 250 ms after the layer opens matter here.
it.each([
  ['question', 640, 0, false],
  ['question', 660, 0, true],
  ['question', 300, 31, true],
  ['message', 400, 0, true],
])('a %s has opened: a tap %d ms later and %d points away counts: %s', (...args) => {
  const [kind, after, distance, isCounted] = args;
  tap(button('Buy'));
  // The reply to the first tap may be slow.
  jest.advanceTimersByTime(5_000);
  render(<Alert isQuestion={kind === 'question'} />);
  expect(tap(nextButton, after, TAP_X + distance)).toBe(isCounted);
});

const Sheet = ({ isOpen }: { isOpen: boolean }) => isOpen && <Alert isQuestion={false} />;

// A layer that changes 300 ms after a tap still belongs to that tap's series, so it holds back
// nothing. After 5,000 ms it came by itself, and taps anywhere are ignored for 250 ms.
it.each([
  ['opened', 5_000, 240, false],
  ['opened', 5_000, 260, true],
  ['opened', 300, 0, true],
  ['closed', 5_000, 240, false],
  ['closed', 5_000, 260, true],
  ['closed', 300, 0, true],
])('a sheet has %s %d ms after a tap: a tap elsewhere %d ms later counts: %s', (...args) => {
  const [change, changeAfter, after, isCounted] = args;
  const isOpen = change === 'opened';
  const { rerender } = render(<Sheet isOpen={!isOpen} />);
  // A sheet that starts open notes a layer on mount, which must be long past before "Join" is
  // tapped.
  jest.advanceTimersByTime(5_000);
  tap(button('Join'));
  jest.advanceTimersByTime(changeAfter);
  rerender(<Sheet isOpen={isOpen} />);
  expect(tap(nextButton, after, TAP_X + 31)).toBe(isCounted);
});

it.each<[string, number, number, boolean, Partial<FakeElement>]>([
  ['has another text', 640, 0, true, { textContent: 'Bought' }],
  ['has another text', 660, 0, false, { textContent: 'Bought' }],
  ['has another text', 400, 31, false, { textContent: 'Bought' }],
  ['is gone', 400, 0, true, { isConnected: false }],
  ['counts up', 400, 0, false, { textContent: 'Buy 2' }],
])('the pressed button %s: a tap %d ms later and %d points away is blind: %s', (...args) => {
  const [, after, distance, isBlind, change] = args;
  const buy = button('Buy 1');
  tap(buy);
  Object.assign(buy, change);
  // Each of these taps counts, even the blind ones: blindness is only a mark that actions can ask
  // for.
  expect(tap(nextButton, after, TAP_X + distance)).toBe(true);
  expect(isBlindTap()).toBe(isBlind);
  // What a timer or a late reply starts is never ignored.
  jest.advanceTimersByTime(1);
  expect(isBlindTap()).toBe(false);
  // The last tap was on `nextButton`, which hasn't changed, so this one isn't blind despite coming
  // within 650 ms.
  tap(nextButton, 400, TAP_X + distance);
  expect(isBlindTap()).toBe(false);
});

it('a touch ends when its button has gone, as React Native doesn’t report that', () => {
  const start = button('Start');
  tap(start);
  start.textContent = 'Starting…';
  jest.advanceTimersByTime(500);
  // Only the start is sent, so the finger stays down until the check finds the button gone and
  // ends the touch.
  tapWatch.onStartShouldSetResponderCapture?.(eventOf(start, TAP_X));
  expect(isBlindTap()).toBe(true);
  start.isConnected = false;
  jest.advanceTimersByTime(100);
  expect(isBlindTap()).toBe(false);
});

const Content = ({ text }: { text: string }) => {
  useMove(text);
  return null;
};

it('a tap on a button that has just moved is blind, but not one that began before', () => {
  const { rerender } = render(<Content text="Loading" />);
  jest.advanceTimersByTime(300);
  // The same text doesn't count as a move, so the last one is 300 ms old, just past the limit.
  rerender(<Content text="Loading" />);
  tap(nextButton);
  expect(isBlindTap()).toBe(false);
  rerender(<Content text="Members" />);
  expect(isBlindTap()).toBe(false);
  // At x 0, this is 50 points from the last tap, so only the move 290 ms ago can make it blind.
  tap(nextButton, 290, 0);
  expect(isBlindTap()).toBe(true);
});
