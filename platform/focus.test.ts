/*
 * Checks which headings get the screen reader's focus, and how often. A spy collects the text of
 * each focused heading, `open` acts as a page that mounts with its title, and `takeFocusedTitles`
 * runs the fake timers and empties the list. The module under test keeps its state between tests,
 * so a layer that a test opens must be closed again.
 */
import { AccessibilityInfo, TextInput } from 'react-native';
import { focusHeading, titleRef, trapFocus } from './focus';

const focusedTitles: unknown[] = [];
const send = jest.spyOn(AccessibilityInfo, 'sendAccessibilityEvent');
send.mockImplementation((heading) => void focusedTitles.push((heading as Title).textContent));

interface Title {
  textContent: string;
  isConnected: boolean;
}

/** Opens another page with this title. */
function open(textContent: string): Title {
  const title = { textContent, isConnected: true };
  const leave = titleRef(title as never);
  leavePage = () => {
    title.isConnected = false;
    leave?.();
  };
  focusHeading();
  return title;
}

let leavePage: (() => void) | undefined;

/** Returns the headings that got the focus since the last call. Each gets it twice. */
function takeFocusedTitles(): unknown[] {
  jest.runAllTimers();
  return focusedTitles.splice(0);
}

beforeEach(() => {
  jest.useFakeTimers();
  leavePage?.();
  // The very first page isn't read out. Opening one here uses that up, so that the pages of the
  // tests count as later ones.
  open('Home');
  takeFocusedTitles();
  leavePage?.();
});

test('the focus stays in an open menu, even if the page below gets another title', () => {
  const title = open('Chat');
  expect(takeFocusedTitles()).toEqual(['Chat', 'Chat']);
  title.textContent = 'Brian Otieno';
  const close = trapFocus();
  expect(takeFocusedTitles()).toEqual([]);
  close();
  expect(takeFocusedTitles()).toEqual([]);
});

test('a page that opens under an alert is read out once the alert has closed', () => {
  const close = trapFocus();
  open('My orders');
  expect(takeFocusedTitles()).toEqual([]);
  close();
  expect(takeFocusedTitles()).toEqual(['My orders', 'My orders']);
});

test('the next step of a form is read out even if its title is the same, but another tab of a page is not', () => {
  open('Post a task');
  takeFocusedTitles();
  leavePage?.();
  // A new object with the same text counts as another heading. The call of `focusHeading` below
  // meets the same object and stays silent.
  open('Post a task');
  expect(takeFocusedTitles()).toEqual(['Post a task', 'Post a task']);
  focusHeading();
  expect(takeFocusedTitles()).toEqual([]);
});

test('a heading that disappears at once does not get the focus again', () => {
  open('Loading');
  // Runs the first focus, but not the repeat 350 ms later, which then finds the heading
  // disconnected.
  jest.advanceTimersByTime(0);
  leavePage?.();
  expect(takeFocusedTitles()).toEqual(['Loading']);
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
    expect(takeFocusedTitles()).toEqual(announcements);
    field.mockRestore();
  },
);
