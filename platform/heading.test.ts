import { AccessibilityInfo, TextInput } from 'react-native';
import { coverPage, leadToHeading, titleRef } from './heading';

const heard: unknown[] = [];
const send = jest.spyOn(AccessibilityInfo, 'sendAccessibilityEvent');
send.mockImplementation((heading) => void heard.push((heading as Title).textContent));

interface Title {
  textContent: string;
  isConnected: boolean;
}

/** Another page, with its title. */
function open(textContent: string): Title {
  const title = { textContent, isConnected: true };
  const leave = titleRef(title as never);
  leaving = () => {
    title.isConnected = false;
    leave?.();
  };
  leadToHeading();
  return title;
}

let leaving: (() => void) | undefined;

/** What a screen reader was led to since the last time, each twice. */
function since(): unknown[] {
  jest.runAllTimers();
  return heard.splice(0);
}

beforeEach(() => {
  jest.useFakeTimers();
  leaving?.();
  open('Home');
  since();
  leaving?.();
});

test('nobody is led out of a menu, also over a page whose title has come since', () => {
  const title = open('Chat');
  expect(since()).toEqual(['Chat', 'Chat']);
  title.textContent = 'Brian Otieno';
  const close = coverPage();
  expect(since()).toEqual([]);
  close();
  expect(since()).toEqual([]);
});

test('a page that comes under an alert is told once that has closed', () => {
  const close = coverPage();
  open('My orders');
  expect(since()).toEqual([]);
  close();
  expect(since()).toEqual(['My orders', 'My orders']);
});

test('the next step of a form is told though its title is the same, another tab of a page is not', () => {
  open('Post a task');
  since();
  leaving?.();
  open('Post a task');
  expect(since()).toEqual(['Post a task', 'Post a task']);
  leadToHeading();
  expect(since()).toEqual([]);
});

test('a heading that goes at once is left alone', () => {
  open('Loading');
  jest.advanceTimersByTime(0);
  leaving?.();
  expect(since()).toEqual(['Loading']);
});

test.each([
  ['has gone with its page', false, ['Your code', 'Your code']],
  ['is still there', true, []],
])('after typing, a page is told when the field %s', (_, isConnected, told) => {
  const field = jest.spyOn(TextInput.State, 'currentlyFocusedInput');
  field.mockReturnValue({ isConnected } as never);
  open('Your code');
  expect(since()).toEqual(told);
  field.mockRestore();
});
