/*
 * Describes by example when a heading is to be read out: after a page opens, after a layer closes,
 * and after typing. The screen reader call is replaced by a spy that notes the heading's text in
 * `heard`. A test opens pages with `open`, then compares what `since` returns with the titles it
 * expects.
 */
import { AccessibilityInfo, TextInput } from 'react-native';
import { focusHeading, titleRef, trapFocus } from './heading';

const heard: unknown[] = [];
const send = jest.spyOn(AccessibilityInfo, 'sendAccessibilityEvent');
// Stores the text as it is at this moment, because a test may change the title object afterwards.
send.mockImplementation((heading) => void heard.push((heading as Title).textContent));

interface Title {
  textContent: string;
  isConnected: boolean;
}

/** Opens another page with this title. */
function open(textContent: string): Title {
  const title = { textContent, isConnected: true };
  const leave = titleRef(title as never);
  leaving = () => {
    title.isConnected = false;
    leave?.();
  };
  focusHeading();
  return title;
}

let leaving: (() => void) | undefined;

/** Returns the headings that got the focus since the last call. Each gets it twice. */
function since(): unknown[] {
  jest.runAllTimers();
  // Empties the list as it returns it, so that the next call starts from nothing.
  return heard.splice(0);
}

beforeEach(() => {
  jest.useFakeTimers();
  // Takes away the page that the previous test left open. Before the first test there is none.
  leaving?.();
  open('Home');
  since();
  leaving?.();
});

test('the focus stays in an open menu, even if the page below gets another title', () => {
  const title = open('Chat');
  expect(since()).toEqual(['Chat', 'Chat']);
  title.textContent = 'Brian Otieno';
  const close = trapFocus();
  expect(since()).toEqual([]);
  close();
  expect(since()).toEqual([]);
});

test('a page that opens under an alert is read out once the alert has closed', () => {
  const close = trapFocus();
  open('My orders');
  expect(since()).toEqual([]);
  close();
  expect(since()).toEqual(['My orders', 'My orders']);
});

test('the next step of a form is read out even if its title is the same, but another tab of a page is not', () => {
  open('Post a task');
  since();
  leaving?.();
  open('Post a task');
  expect(since()).toEqual(['Post a task', 'Post a task']);
  focusHeading();
  expect(since()).toEqual([]);
});

test('a heading that disappears at once does not get the focus again', () => {
  open('Loading');
  // Runs the timers that are due now and leaves later ones waiting, so the page can go in between.
  jest.advanceTimersByTime(0);
  leaving?.();
  expect(since()).toEqual(['Loading']);
});

test.each([
  ['is gone with its page', false, ['Your code', 'Your code']],
  ['is still there', true, []],
])(
  'reads out a new page after typing only if the field is gone: the field %s',
  (_, isConnected, announcements) => {
    const field = jest.spyOn(TextInput.State, 'currentlyFocusedInput');
    field.mockReturnValue({ isConnected } as never);
    open('Your code');
    expect(since()).toEqual(announcements);
    // Brings back the real method, so that this field doesn't affect other tests.
    field.mockRestore();
  },
);
