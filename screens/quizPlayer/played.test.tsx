/*
 * Tests the screens for quizzes that were already played: the list, the replay and the rating. API
 * replies are mocked, and most cases concern values that are easily confused, such as a fee of 0
 * and no fee, or a skipped and a wrong answer. The rating tests also control the order in which
 * loading, choosing and sending finish, because the earlier rating may arrive after the member has
 * started.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { pendingReply } from '@/api/fakeFetch';
import { onAlert } from '@/services/alert';
import MyQuizzesScreen, { formatDay } from './MyQuizzes';
import QuizRatingScreen from './QuizRating';
import QuizReplayScreen from './QuizReplay';

const go = jest.fn();
const frame = { onNavigate: go, onBack: jest.fn() };
/**
 * An empty async `act` gives mocked replies time to resolve and render. These tests use no fake
 * clock.
 */
const settle = () => act(async () => undefined);

beforeEach(() => jest.restoreAllMocks());

test('opens a played quiz with the fee that was paid for it, even if that was 0', async () => {
  // The first row has a fee of 0 and the second has none. The 0 must survive, and the missing fee
  // must stay undefined rather than turn into 0.
  const rows = [
    { id: 1, config_id: 7, name: 'Rivers', category: 'Kenya', entry_fee: 0, payout: 1.5 },
    { id: 2, config_id: 8, name: 'Lakes', category: 'Kenya' },
  ];
  jest.spyOn(api, 'getMyQuizzes').mockResolvedValue({ quizzes: rows, total: 2 });
  render(<MyQuizzesScreen {...frame} />);
  await settle();
  screen.getByText('+$ 1.5');
  fireEvent.press(screen.getByRole('button', { name: /Rivers/ }));
  expect(go).toHaveBeenLastCalledWith('quiz-detail', {
    config: expect.objectContaining({ id: 7, entry_fee: 0 }),
  });
  fireEvent.press(screen.getByRole('button', { name: /Lakes/ }));
  expect(go.mock.lastCall[1].config.entry_fee).toBeUndefined();
});

test('counts whole days, and says “Today” on a phone whose clock is behind', () => {
  // Months count from 0 in `Date.UTC`, so 2 is March. The labels below depend on this moment, not
  // on the real clock.
  const now = Date.UTC(2026, 2, 20, 12);
  const labelOf = (date: string) => formatDay(date, now);
  // One hour in the future, as seen by a phone that is behind.
  expect(labelOf('2026-03-20 13:00:00')).toBe('Today');
  // One second short of 24 hours still counts as today, and exactly 24 hours is yesterday,
  // although both times fall on the same calendar day.
  expect(labelOf('2026-03-19 12:00:01')).toBe('Today');
  expect(labelOf('2026-03-19 12:00:00')).toBe('Yesterday');
  // 6 days and 1 hour is cut to 6 whole days. One day more switches to the date itself.
  expect(labelOf('2026-03-14 11:00:00')).toBe('6d ago');
  expect(labelOf('2026-03-13 11:00:00')).toBe('13 Mar');
  // A date that can't be parsed gives an empty label instead of an error.
  expect(labelOf('soon')).toBe('');
});

test('counts the answers of a replay without a summary, and shows which were skipped', async () => {
  const item = { question_text: 'Capital?', options: [{ text: 'Nairobi', is_correct: true }] };
  // The summary has a right count but no total, so the 2 must come from the rows, and 1 of 2 makes
  // 50%. Neither row has a chosen answer, so the `skipped` flag alone separates "Skipped" from
  // "Wrong".
  jest.spyOn(api, 'getReplayData').mockResolvedValue({
    success: true,
    replay_data: [{ ...item, skipped: true }, item],
    summary: { correct_count: 1 },
  });
  render(<QuizReplayScreen attemptId="5" onBack={frame.onBack} />);
  await settle();
  screen.getByLabelText('1 of 2 right, 50%');
  screen.getByText('⏭ Skipped');
  fireEvent.press(screen.getByRole('button', { name: 'Next →' }));
  screen.getByText('✗ Wrong');
});

test('requires a star, shows the rating that is replaced, and keeps a refused one', async () => {
  const alerts = jest.fn();
  // Returns the function that removes the listener, which is called at the end of the test.
  const stopListening = onAlert(alerts);
  // Zero stars stands for no earlier rating, so sending right away must be refused before the API
  // is called.
  jest.spyOn(api, 'getQuizRating').mockResolvedValue({ stars: 0 });
  const rate = jest.spyOn(api, 'rateQuiz').mockResolvedValue({ success: false });
  const page = render(<QuizRatingScreen configId={3} {...frame} />);
  await settle();
  const send = async () => {
    // Matches by the last word, so the helper works whatever precedes "Rating" on the button.
    fireEvent.press(screen.getByRole('button', { name: /Rating$/ }));
    await settle();
  };
  await send();
  expect(alerts.mock.lastCall[0]).toMatchObject({ message: 'Please select a star rating.' });
  expect(rate).not.toHaveBeenCalled();
  fireEvent.press(screen.getByRole('radio', { name: /4 stars/ }));
  await send();
  expect(alerts.mock.lastCall[0]).toMatchObject({ message: 'Failed to submit rating.' });
  // Removes the first screen, so that the second one starts afresh and is the sole match for the
  // queries.
  page.unmount();

  jest.spyOn(api, 'getQuizRating').mockResolvedValue({ stars: 4, comment: 'Good' });
  rate.mockResolvedValue({ success: true });
  render(<QuizRatingScreen configId={3} {...frame} />);
  await settle();
  await send();
  // Nothing was touched on this screen, so the loaded stars and comment are what is sent.
  expect(rate).toHaveBeenLastCalledWith(3, 4, 'Good');
  screen.getByText('Rating Updated!');
  stopListening();
});

test('says thanks, even if the earlier rating only loads while the new one is being sent', async () => {
  // `answer` resolves the promise by hand, which keeps the sending open while the earlier rating
  // loads.
  const { promise, answer } = pendingReply<object>();
  jest.spyOn(api, 'rateQuiz').mockReturnValue(promise as never);
  jest.spyOn(api, 'getQuizRating').mockResolvedValue({ stars: 4, comment: 'Good' });
  render(<QuizRatingScreen configId={3} {...frame} />);
  // Pressed before `settle`, so the earlier rating hasn't reached the screen yet.
  fireEvent.press(screen.getByRole('radio', { name: /2 stars/ }));
  fireEvent.press(screen.getByRole('button', { name: 'Submit Rating' }));
  await settle();
  // Proves that the earlier rating did arrive during the sending. Its arrival must not stop the
  // thanks that follow.
  screen.getByDisplayValue('Good');
  await act(async () => answer({ success: true }));
  screen.getByText('Rating Updated!');
});

test('an earlier rating that loads late doesn’t replace the stars that were just chosen', async () => {
  jest.spyOn(api, 'getQuizRating').mockResolvedValue({ stars: 4, comment: 'Good' });
  render(<QuizRatingScreen configId={3} {...frame} />);
  fireEvent.press(screen.getByRole('radio', { name: /2 stars/ }));
  await settle();
  // Stars and comment are filled in separately: the chosen 2 stays, while the untouched comment
  // still takes the earlier text.
  screen.getByRole('radio', { name: /2 stars/, checked: true });
  screen.getByDisplayValue('Good');
});
