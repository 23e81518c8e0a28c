/*
 * Renders the quiz catalogue with faked replies and checks the level badges, the message for an
 * empty result and the way the search is reset. The clock is fake, so each step that loads
 * something is followed by `settle`.
 */
import { act, fireEvent, render, screen, within } from '@testing-library/react-native';
import { api } from '@/api/backend';
import Explore from './Explore';

const read = jest.spyOn(api, 'getExploreQuizzes');
const settle = () => act(() => jest.advanceTimersByTimeAsync(1_000));

beforeEach(() => jest.useFakeTimers());

// The last row is a level the app doesn't know, which falls back to `Easy`.
test.each([
  ['very_hard', 'Very hard'],
  ['hard', 'Hard'],
  ['unheard_of', 'Easy'],
])('a quiz with the level "%s" has the badge "%s"', async (difficulty, badge) => {
  read.mockResolvedValue({ success: true, quizzes: [{ id: 1, name: 'Law', difficulty }] });
  render(<Explore onNavigate={jest.fn()} />);
  await settle();
  // `getByText` throws if it finds nothing, so a bare call like this one is an assertion.
  within(screen.getByRole('button', { name: /Law/ })).getByText(badge);
});

test('doesn’t say that no quiz matches the filters while there are more pages', async () => {
  // Forty quizzes with a fee fill the first of two pages. The price filter sees only loaded rows,
  // so it leaves none of them although quiz 41 is still to come.
  const quizzes = Array.from({ length: 40 }, (_, index) => ({ id: index + 1, entry_fee: 2 }));
  read.mockResolvedValueOnce({ success: true, quizzes, total: 41, total_pages: 2 });
  render(<Explore onNavigate={jest.fn()} />);
  await settle();
  fireEvent.press(screen.getByText('Filters'));
  fireEvent.press(screen.getByLabelText('Price: Free'));
  screen.getByText('None of the first 40 quizzes match those filters.');
  read.mockResolvedValueOnce({ success: true, quizzes: [{ id: 41, name: 'Music' }] });
  fireEvent.press(screen.getByRole('button', { name: /^Load more quizzes/ }));
  await settle();
  screen.getByText('Music');
});

test('“Reset filters” also clears the search if no other filter is set', async () => {
  // A search finds nothing and no search finds `Law`, so its return shows that the catalogue was
  // read again without the text.
  read.mockImplementation(async ({ search } = {}) => ({
    success: true,
    quizzes: search ? [] : [{ id: 1, name: 'Law' }],
  }));
  render(<Explore onNavigate={jest.fn()} />);
  await settle();
  const field = () => screen.getByPlaceholderText('Search quizzes, categories…');
  fireEvent.changeText(field(), 'zzz');
  fireEvent(field(), 'submitEditing');
  await settle();
  fireEvent.press(screen.getByRole('button', { name: 'Reset filters' }));
  await settle();
  screen.getByText('Law');
  expect(field()).toHaveDisplayValue('');
});
