/*
 * Tests the screens and tabs for quizzes, dares, polls and spills from the outside, by pressing
 * buttons and reading texts. The API is replaced call by call, and time is simulated, so slow or
 * lost replies can be played through without waiting. Alerts aren't drawn: the last one is kept in
 * a shared variable, and tests press its buttons through it. Many cases deal with a lost reply,
 * after which the app must not simply send again. The setup before each test resets the clock, the
 * alert, the navigation mock and the signed-in member.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { openShareSheet } from '@/platform/share';
import { onAlert } from '@/services/alert';
import { authStore } from '@/services/auth';
import { ReadFailed, Unconfirmed } from '@/utils/failure';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { pause } from '@/utils/pause';
import DareRespondScreen from './DareRespond';
import DaresScreen from './Dares';
import FriendQuizCreateScreen from './FriendQuizCreate';
import FriendQuizMineScreen from './FriendQuizMine';
import FriendQuizPlayScreen from './FriendQuizPlay';
import PollsScreen from './Polls';
import SpillsHomeScreen from './SpillsHome';
import SpillsSendScreen from './SpillsSend';
import { DaresTab } from './social/DaresTab';
import type { Friend } from './social/hub';
import { PollsTab } from './social/PollsTab';
import { QuizzesTab } from './social/QuizzesTab';
import { SpillTab } from './social/SpillTab';

// Reports a successful share without opening anything, so tests can look at what would have been
// shared.
jest.mock('@/platform/share', () => ({ openShareSheet: jest.fn(async () => 'shared') }));

const onNavigate = jest.fn();
const onBack = jest.fn();
/**
 * The props that the full screens have in common. Tests add a token or an id where a screen needs
 * one.
 */
const frame = { onNavigate, onBack };

/**
 * The latest alert, with a type taken from the listener's own parameter so that it follows changes
 * there.
 */
let alert: Parameters<Parameters<typeof onAlert>[0]>[0] | undefined;
// Registered once for all tests. The setup below therefore clears the variable and not the
// listener.
onAlert((request) => {
  alert = request;
});

// Fake timers have to be in place before a test renders, or the timers of the screen would run in
// real time. The navigation mock is shared by the tests, so earlier calls must be cleared.
beforeEach(() => {
  jest.useFakeTimers();
  alert = undefined;
  onNavigate.mockClear();
  authStore.set({ user: { uid: 11, name: 'Anne' } as never, loading: false });
});
// Puts the real API functions back, so that a reply set up in one test can't leak into the next.
afterEach(() => {
  jest.restoreAllMocks();
  jest.useRealTimers();
});

/**
 * Moves the simulated clock inside `act`, so that React has processed the resulting updates before
 * the next check. Without an argument no time goes by, but promises that are already settled get
 * their turn.
 */
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
/**
 * Finds the control as a screen reader would, by role and name, and fails if there is no match or
 * more than one. The half second afterwards gives the work started by the press time to run.
 */
const press = async (name: string | RegExp, role: 'button' | 'radio' = 'button') => {
  fireEvent.press(screen.getByRole(role, { name }));
  await pass(500);
};
/**
 * An answer that says no. Unlike a lost reply, it leaves no doubt about what happened on the
 * server.
 */
const REFUSED = { success: false, error: 'Not now.' };

describe('playing a friend quiz', () => {
  // The blank options are there on purpose. "Uji" is the second option that players see but has
  // index 2, so sending the visible position would be noticed.
  const QUIZ = {
    title: 'Me',
    questions: [
      { question: 'Drink?', options: ['Tea', '', 'Uji', ''] },
      { question: 'Food?', options: ['Pilau', 'Fish', '', ''] },
    ],
  };
  let submit: jest.SpyInstance;
  let results: jest.SpyInstance;
  let ownQuizzes: jest.SpyInstance;
  // By default the leaderboard is empty and the member has no quizzes. Tests that need something
  // else override this.
  beforeEach(() => {
    submit = jest.spyOn(api, 'submitFriendQuiz');
    results = jest.spyOn(api, 'getFriendQuizResults').mockResolvedValue({ leaderboard: [] });
    ownQuizzes = jest.spyOn(api, 'getFriendQuizzes').mockResolvedValue([] as never);
  });

  // Plays the quiz up to the point where the answers are sent. Each test sets the reply to that
  // beforehand.
  async function answerAll() {
    jest.spyOn(api, 'getFriendQuiz').mockResolvedValue(QUIZ);
    render(<FriendQuizPlayScreen {...frame} token="t" />);
    await pass();
    await press('Start Quiz');
    // Only "Tea" and "Uji" count here, since blank options aren't offered.
    expect(screen.getAllByRole('radio')).toHaveLength(2);
    await press(/Uji/, 'radio');
    // The next question doesn't appear at once, so the test has to let some time pass before it
    // answers again.
    await pass(800);
    await press(/Pilau/, 'radio');
    await pass(800);
  }

  // The three replies are used up in order: lost, refused and accepted. All three calls must carry
  // the same answers, [2, 0], for "Uji" and "Pilau".
  test('sends the indexes of the answers, and asks the player before a retry after a lost reply', async () => {
    submit.mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
    submit.mockResolvedValueOnce(REFUSED);
    submit.mockResolvedValueOnce({ score: 1, total: 2 });
    await answerAll();
    await pass(3_000);
    // The first press brings up a question, and the last button of the alert confirms it.
    const pressTwice = async () => {
      await press('Try again');
      await act(async () => void alert?.buttons?.at(-1)?.onPress?.());
      await pass(3_000);
    };
    await press('Try again');
    // Pressing without confirming must not send anything, so the count is still 1.
    expect(submit).toHaveBeenCalledTimes(1);
    await pressTwice();
    screen.getByText('Not now.');
    // A refused attempt has no score, so no percentage may appear.
    expect(screen.queryByText(/%/)).toBeNull();
    await pressTwice();
    screen.getByText('1 / 2 (50%)');
    screen.getByText('Not bad at all!');
    expect(submit.mock.calls).toEqual(Array(3).fill(['t', 'Anne', [2, 0]]));
  });

  // The first read of the leaderboard shows just the older entry, and later reads show both. The
  // entry that was added has 1 of 2 points, so 50% proves that it was picked and not the older
  // 100%.
  test('finds a lost score on the leaderboard, next to an older one with the same name', async () => {
    const older = { name: 'Anne', score: 2, total: 2 };
    results.mockResolvedValueOnce({ leaderboard: [older] });
    results.mockResolvedValue({ leaderboard: [older, { ...older, score: 1 }] });
    submit.mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
    await answerAll();
    await pass(3_000);
    screen.getByText('1 / 2 (50%)');
    expect(submit).toHaveBeenCalledTimes(1);
  });

  test('offers the results to players who left before the reply', async () => {
    // Replies after five seconds, which leaves time to close the screen first.
    const score = async () => {
      await pause(5_000);
      return { score: 1, total: 2 };
    };
    jest.spyOn(api, 'submitFriendQuiz').mockImplementation(score);
    await answerAll();
    screen.unmount();
    await pass(5_000);
    // The screen is gone by now, so the result can reach the player only through an alert. Its
    // last button opens the results.
    act(() => alert?.buttons?.at(-1)?.onPress?.());
    expect(onNavigate).toHaveBeenLastCalledWith('friend-quiz-results', { token: 't' });
  });

  test('shortens a name that the server would refuse', async () => {
    // "Nyambura " has 9 characters, so eight of them make a name of 72.
    authStore.set({ user: { uid: 11, name: 'Nyambura '.repeat(8) } as never, loading: false });
    const send = jest.spyOn(api, 'submitFriendQuiz').mockResolvedValue({ score: 1, total: 2 });
    await answerAll();
    expect(send.mock.lastCall?.[1].length).toBeLessThanOrEqual(MAX_LENGTHS.nickname);
  });

  // The first name keeps the player on the start page with a hint. The second one is accepted, and
  // the questions appear.
  test('refuses a name before the first question, not after the last', async () => {
    jest.spyOn(api, 'getFriendQuiz').mockResolvedValue(QUIZ);
    render(<FriendQuizPlayScreen {...frame} token="t" />);
    await pass();
    const enter = (name: string) =>
      fireEvent.changeText(screen.getByLabelText("What's your name?"), name);
    enter('the one who sits next to you at work');
    await press('Start Quiz');
    screen.getByText(/^Write only your name/);
    enter('Otieno from work');
    await press('Start Quiz');
    expect(screen.getAllByRole('radio')).toHaveLength(2);
  });

  // A closed quiz and a refusal get the same words. A quiz without questions and an empty reply
  // count as failures to load. In none of these cases may the quiz be started.
  test.each([
    [{ ...QUIZ, state: 'closed' }, 'Quiz Closed'],
    [REFUSED, 'Quiz Closed'],
    [{ title: 'Me', questions: [] }, 'Could not load this quiz'],
    [null, 'Could not load this quiz'],
  ])('says why the quiz can’t be played if the reply is %j', async (reply, words) => {
    jest.spyOn(api, 'getFriendQuiz').mockResolvedValue(reply);
    render(<FriendQuizPlayScreen {...frame} token="t" />);
    await pass();
    screen.getByText(words);
    expect(screen.queryByRole('button', { name: 'Start Quiz' })).toBeNull();
  });

  // The stake can come from the quiz itself or from the text of the matching row in the member's
  // list. The row with $2.00 belongs to another quiz, so finding that amount would mean that the
  // token was ignored. If there is a prize but no stake, the question names no amount.
  test.each([
    [{ stake: 1 }, {}, 'Play for $1.00?'],
    [{}, { token: 't', line: 'Science · $1.00 each · she scored 8 of 10' }, 'Play for $1.00?'],
    [{}, { share_token: 't', prize: '$1.85' }, 'Play for money?'],
  ])('asks the member before they pay the stake: %j, %j', async (extras, row, title) => {
    jest.spyOn(api, 'getFriendQuiz').mockResolvedValue({ ...QUIZ, ...extras });
    ownQuizzes.mockResolvedValue({ quizzes: [{ token: 'other', line: '$2.00 each' }, row] });
    render(<FriendQuizPlayScreen {...frame} token="t" />);
    await pass();
    await press('Start Quiz');
    expect(alert).toMatchObject({ title });
    // No question may be visible until the member has agreed to pay.
    expect(screen.queryByRole('radio')).toBeNull();
    act(() => alert?.buttons?.at(-1)?.onPress?.());
    expect(screen.getAllByRole('radio')).toHaveLength(2);
  });

  // The balance is one cent below the stake of $1.00, which is enough to bring up the warning
  // before the quiz starts.
  test('says before the first question if My Deposits can’t cover the stake', async () => {
    jest.spyOn(api, 'getFriendQuiz').mockResolvedValue({ ...QUIZ, stake: 1 });
    jest.spyOn(api, 'getWalletBalance').mockResolvedValue({ wallets: { deposit_wallet: 0.99 } });
    render(<FriendQuizPlayScreen {...frame} token="t" />);
    await pass();
    await press('Start Quiz');
    expect(alert).toMatchObject({ title: 'Not enough money' });
    act(() => alert?.buttons?.at(-1)?.onPress?.());
    expect(onNavigate.mock.calls).toEqual([['wallet']]);
    // Members who have already paid can play anyway.
    act(() => alert?.buttons?.[0]?.onPress?.());
    expect(screen.getAllByRole('radio')).toHaveLength(2);
  });
});

// The dare's text is shown in both cases, so a missing button isn't just a page that failed to
// load.
test.each([
  [true, 0],
  [false, 1],
])('doesn’t let members respond to their own dare (own: %s)', async (is_mine, buttonCount) => {
  const dare = { token: 't', dare_text: 'Sing', status: 'pending', is_mine };
  jest.spyOn(api, 'getDareDetail').mockResolvedValue(dare);
  render(<DareRespondScreen {...frame} token="t" />);
  await pass();
  screen.getByText('Sing');
  expect(screen.queryAllByRole('button', { name: 'Accept Dare' })).toHaveLength(buttonCount);
});

// "Half" has no options, so it is left out and isn't an obstacle. "Whole" has two, but its right
// answer still points at the blank first option, which has to be corrected before publishing.
test('only publishes complete questions that have a right answer', async () => {
  jest.spyOn(api, 'getFriendQuizzes').mockResolvedValue([] as never);
  const create = jest.spyOn(api, 'createFriendQuiz').mockResolvedValue({ share_token: 't' });
  render(<FriendQuizCreateScreen {...frame} />);
  const write = (label: string, text: string) =>
    fireEvent.changeText(screen.getByLabelText(label), text);
  await press('Publish & Get Share Link');
  expect(alert).toMatchObject({ message: 'Add at least one question with 2+ options.' });
  await press('+ Add Another Question');
  write('Question 1', 'Half');
  write('Question 2', 'Whole');
  write('Option 2 of question 2', 'Tea');
  write('Option 3 of question 2', 'Uji');
  await press('Publish & Get Share Link');
  // The number in the message is the position in the form, although question 1 won't be published.
  expect(alert).toMatchObject({
    message: 'Question 2: choose the right answer from the options you filled in.',
  });
  await press('Option 3 of question 2 is right', 'radio');
  await press('Publish & Get Share Link');
  // The blank options are sent along. Dropping them would shift "Uji" from index 2 to 1 and make
  // `correct_index` wrong.
  expect(create.mock.calls).toEqual([
    [
      'How well do you know me?',
      [{ question: 'Whole', options: ['', 'Tea', 'Uji', ''], correct_index: 2 }],
    ],
  ]);
  expect(onNavigate).toHaveBeenCalledWith('friend-quiz-results', { token: 't', justCreated: true });
});

test('asks before a template or the ✕ deletes questions that the member has written', async () => {
  render(<FriendQuizCreateScreen {...frame} />);
  // Checks which question was asked, presses one of its buttons and clears it, so that the next
  // check can't pass on an old alert. Button 0 keeps the questions, and button 1 goes ahead.
  const answer = async (title: string, button: number) => {
    expect(alert?.title).toBe(title);
    act(() => alert?.buttons[button]?.onPress?.());
    await pass(500);
    alert = undefined;
  };
  await press('+ Add Another Question');
  await press('Remove question 2');
  await press(/EPL Football Quiz/);
  await press(/Kenyan History Quiz/);
  // Neither a blank question nor an unchanged template is the member's own work, so nothing has
  // been asked so far.
  expect(alert).toBeUndefined();

  // One changed option is enough to make the questions worth protecting.
  fireEvent.changeText(screen.getByLabelText('Option 1 of question 2'), 'My uncle');
  await press(/EPL Football Quiz/);
  await answer('Replace your questions?', 0);
  await press('Remove question 2');
  await answer('Remove question 2?', 0);
  screen.getByDisplayValue('My uncle');
  await press('Remove question 1');
  await answer('Remove question 1?', 1);
  // With the first question gone, the second one moves up and keeps its text.
  expect(screen.getByLabelText('Option 1 of question 1')).toHaveDisplayValue('My uncle');
  await press(/EPL Football Quiz/);
  await answer('Replace your questions?', 1);
  expect(screen.queryByDisplayValue('My uncle')).toBeNull();
  screen.getByLabelText('Question 3');
});

// The first attempt is refused and the quiz stays live, the second one closes it. The average of
// 2.25 is shown as 2.3, out of 3 questions.
test('keeps a quiz open if the server refuses to close it', async () => {
  const quiz = { id: 1, share_token: 't', title: 'Me', state: 'published', avg_score: 2.25 };
  // Belongs to somebody else. If it were listed with its own buttons, the search for a single
  // "Close" button would fail.
  const othersQuiz = { ...quiz, id: 2, is_mine: false };
  const list = [{ ...quiz, play_count: 2, question_count: 3 }, othersQuiz];
  jest.spyOn(api, 'getFriendQuizzes').mockResolvedValue(list as never);
  const close = jest.spyOn(api, 'closeFriendQuiz').mockResolvedValueOnce(REFUSED);
  render(<FriendQuizMineScreen {...frame} />);
  await pass();
  screen.getByText('2 plays · avg 2.3/3');
  const confirm = async () => {
    await press('Close');
    act(() => alert?.buttons?.at(-1)?.onPress?.());
    await pass(500);
  };
  await confirm();
  expect(alert).toMatchObject({ title: 'Error', message: 'Not now.' });
  screen.getByText('Live');
  close.mockResolvedValueOnce({ success: true });
  await confirm();
  screen.getByText('Closed');
  expect(screen.queryByRole('button', { name: 'Share' })).toBeNull();
});

test('closes a second quiz while the first one is still being closed', async () => {
  const tokens = ['a', 'b'];
  const quizzes = tokens.map((share_token, id) => ({ id, share_token, state: 'published' }));
  jest.spyOn(api, 'getFriendQuizzes').mockResolvedValue(quizzes as never);
  // This promise never settles, so the first request is still open when the second quiz is closed.
  // Both tokens must be sent all the same.
  const close = jest.spyOn(api, 'closeFriendQuiz').mockReturnValue(new Promise(() => undefined));
  render(<FriendQuizMineScreen {...frame} />);
  await pass();
  for (const button of screen.getAllByRole('button', { name: 'Close' })) {
    fireEvent.press(button);
    act(() => alert?.buttons?.at(-1)?.onPress?.());
    await pass(500);
  }
  expect(close.mock.calls).toEqual([['a'], ['b']]);
});

// After the refusal, the page is back at 2 votes with no percentages. After the accepted vote, 1
// of 3 is 33% and 2 of 3 is 67%. Had the first vote stayed, the total would be 4.
test('counts a vote once, and removes it if the server refuses', async () => {
  const poll = { id: 7, question: 'Tea?', option_a: 'Yes', option_b: 'No', votes_b: 2 };
  jest.spyOn(api, 'getPolls').mockResolvedValue({ polls: [poll] });
  const vote = jest.spyOn(api, 'votePoll').mockResolvedValueOnce(REFUSED);
  render(<PollsScreen {...frame} />);
  await pass();
  await press('Yes');
  screen.getByText('2 votes');
  screen.getByText('VS');
  vote.mockResolvedValueOnce({ success: true });
  await press('Yes');
  screen.getByText('3 votes');
  screen.getByText('Yes — 33%');
  screen.getByText('No — 67%');
});

// The server sends 9, 8, 7. The linked poll moves to the front, and the others keep their order.
test('shows the poll of a link first, even if others are newer', async () => {
  const polls = [9, 8, 7].map((id) => ({ id, question: `Poll ${id}` }));
  jest.spyOn(api, 'getPolls').mockResolvedValue(polls as never);
  render(<PollsScreen {...frame} pollId={7} />);
  await pass();
  const questions = screen.getAllByText(/^Poll/).map(({ props }) => props.children);
  expect(questions).toEqual(['Poll 7', 'Poll 9', 'Poll 8']);
});

// The second read never finishes, so the list from the server can't help. The tab itself has to
// remember that the dare was declined.
test('lets members decline a dare only once while the dares are loaded again', async () => {
  const dare = { token: 't', sender_name: 'Ben', dare_text: 'Sing', status: 'pending' };
  jest
    .spyOn(api, 'getMyDares')
    .mockResolvedValueOnce({ received: [dare] })
    .mockReturnValue(new Promise(() => undefined));
  jest.spyOn(api, 'respondToDare').mockResolvedValue({ success: true, status: 'passed' });
  render(<DaresTab />);
  await pass();
  await press('Decline');
  expect(screen.queryByRole('button', { name: 'Decline' })).toBeNull();
  screen.getByText(/^Declined\./);
});

// Both dares come from the same list, and the second one moves into the place of the first. A note
// about declining that was tied to the position, not the token, would end up on the wrong dare.
test('doesn’t call the next dare declined when the declined one is gone from the list', async () => {
  const [first, next] = ['t1', 't2'].map((token) => ({ token, status: 'pending', sender: token }));
  jest
    .spyOn(api, 'getMyDares')
    .mockResolvedValueOnce({ received: [first, next] })
    .mockResolvedValue({ received: [next] });
  jest.spyOn(api, 'respondToDare').mockResolvedValue({ success: true, status: 'passed' });
  render(<DaresTab />);
  await pass();
  fireEvent.press(screen.getAllByRole('button', { name: 'Decline' })[0]);
  await pass();
  expect(screen.queryByText('t1')).toBeNull();
  expect(screen.queryByText('DECLINED')).toBeNull();
  screen.getByRole('button', { name: 'Decline' });
});

// The repeated read stays open, so the vote on the screen comes from the tab's own memory.
// Pressing the chosen answer again must not send a second vote.
test('keeps a vote on the Social page while the polls are loaded again', async () => {
  const poll = { id: 7, question: 'Tea?', option_a: 'Yes', option_b: 'No', votes_b: 2 };
  jest
    .spyOn(api, 'getPolls')
    .mockResolvedValueOnce({ polls: [poll] })
    .mockReturnValue(new Promise(() => {}));
  const vote = jest.spyOn(api, 'votePoll').mockResolvedValue({ success: true });
  render(<PollsTab />);
  await pass();
  await press('Yes');
  await press('Yes: 33%, your vote');
  expect(vote).toHaveBeenCalledTimes(1);
});

// In most of these cases the list is empty at first and contains the new item later. The app has
// to recognise it there as its own and report success after a single request to create it.
describe('if only the reply was lost, doesn’t send again', () => {
  // Fails in a way that leaves open whether the server did the work.
  const loseReply = () => Promise.reject(new Unconfirmed('Connection lost.'));

  // The member types a space at the end that the stored spill doesn't have, so an exact comparison
  // of the texts would miss it.
  test('a spill with a space at its end', async () => {
    const spill = { id: 5, prompt: 'So near the jackpot', share_token: 't' };
    const create = jest.spyOn(api, 'createSpill').mockImplementation(loseReply);
    jest
      .spyOn(api, 'getMySpills')
      .mockResolvedValueOnce([] as never)
      .mockResolvedValue([spill] as never);
    render(<SpillTab />);
    fireEvent.changeText(screen.getByLabelText('Your spill'), `${spill.prompt} `);
    await press('Post');
    await pass(4_000);
    screen.getByText('Posted');
    expect(create).toHaveBeenCalledTimes(1);
  });

  // Here the space is on the server's side. The template supplies three questions, which agrees
  // with the count in the list.
  test('a quiz whose title ends with a space on the server', async () => {
    const quiz = { id: 5, title: 'How well? ', question_count: 3, share_token: 't' };
    const create = jest.spyOn(api, 'createFriendQuiz').mockImplementation(loseReply);
    jest
      .spyOn(api, 'getFriendQuizzes')
      .mockResolvedValueOnce([] as never)
      .mockResolvedValue([quiz] as never);
    render(<FriendQuizCreateScreen {...frame} />);
    await press(/EPL Football Quiz/);
    fireEvent.changeText(screen.getByLabelText('QUIZ TITLE'), quiz.title);
    await press('Publish & Get Share Link');
    await pass(4_000);
    expect(onNavigate).toHaveBeenCalledWith('friend-quiz-results', {
      token: 't',
      justCreated: true,
    });
    expect(create.mock.calls).toEqual([[quiz.title, expect.anything()]]);
  });

  // The two dares have the same text and recipient, so only the token tells them apart. The link
  // that is shared must contain "newer", the one that wasn't there before.
  test('a dare that has only a token in the list', async () => {
    const dare = { token: 'older', dare_text: 'Sing', recipient_name: 'Ben' };
    jest
      .spyOn(api, 'getDareCards')
      .mockResolvedValue({ cards: [{ id: 1, category: 'Truth', text: 'Sing' }] });
    jest
      .spyOn(api, 'getMyDares')
      .mockResolvedValueOnce({ sent: [dare] })
      .mockResolvedValue({ sent: [{ ...dare, token: 'newer' }, dare] });
    const create = jest.spyOn(api, 'sendDare').mockImplementation(loseReply);
    render(<DaresScreen {...frame} />);
    await pass();
    await press('Send Dare: Sing');
    fireEvent.changeText(screen.getByPlaceholderText('Their name...'), 'Ben');
    await press('Send via WhatsApp');
    await pass(4_000);
    expect(openShareSheet).toHaveBeenLastCalledWith(
      expect.stringContaining('/dare/newer'),
      undefined,
    );
    expect(create).toHaveBeenCalledTimes(1);
  });

  test('a challenge', async () => {
    const challenge = { id: 5, title: 'General knowledge challenge for Otis', share_token: 't' };
    const create = jest.spyOn(api, 'createFriendQuiz').mockImplementation(loseReply);
    // The mock reads this variable anew on every call, so the test decides when the challenge
    // turns up in the list.
    let quizzes: object[] = [];
    jest.spyOn(api, 'getFriendQuizzes').mockImplementation(async () => quizzes as never);
    render(
      <QuizzesTab friends={[{ id: 1, name: 'Otis', isOnline: true }]} onNavigate={jest.fn()} />,
    );
    await pass();
    await press('Send challenge');
    quizzes = [challenge];
    await pass(4_000);
    screen.getByText('Challenge sent');
    expect(create).toHaveBeenCalledTimes(1);
  });
});

// The member moves on to Eve while the request for Ben is still running. When the reply comes, the
// confirmation must not appear under Eve's name.
test('confirms a slow challenge only for the friend who got it', async () => {
  const friends = ['Ben', 'Eve'].map((name, id) => ({ id, name, isOnline: true }));
  jest.spyOn(api, 'getFriendQuizzes').mockResolvedValue([] as never);
  jest.spyOn(api, 'createFriendQuiz').mockImplementation(async () => {
    await pause(5_000);
    return { success: true };
  });
  render(<QuizzesTab friends={friends} onNavigate={onNavigate} />);
  await pass();
  await press('Send challenge');
  await press('friend: Ben. Next');
  await pass(5_000);
  expect(screen.queryByText(/^Eve has 48 hours/)).toBeNull();
  await press('friend: Eve. Next');
  // Having sent one challenge must not block the button for good.
  expect(screen.getByRole('button', { name: 'Send challenge' })).toBeEnabled();
});

// "Roast" fills in a suggestion, which the member then rewrites. "Bestie" must leave that text
// alone, since it is no longer a suggestion.
test('a category only replaces a suggested prompt', async () => {
  jest.spyOn(api, 'getMySpills').mockResolvedValue([] as never);
  render(<SpillsHomeScreen {...frame} />);
  await pass();
  const choose = (name: string) => fireEvent.press(screen.getByRole('tab', { name }));
  choose('Roast');
  fireEvent.changeText(screen.getByDisplayValue('Roast me, I can take it'), 'Rate my cooking');
  choose('Bestie');
  screen.getByDisplayValue('Rate my cooking');
});

// "Ben" and "Ben " differ only by a space and count as the same name. That leaves Eve as the only
// choice, so going to the next friend leads back to her.
test('doesn’t offer friends who have the same name', async () => {
  const friends = ['Ben', 'Eve', 'Ben '].map((name, id) => ({ id, name, isOnline: true }));
  jest.spyOn(api, 'getFriendQuizzes').mockResolvedValue([] as never);
  render(<QuizzesTab friends={friends} onNavigate={onNavigate} />);
  await pass();
  await press('friend: Eve. Next');
  screen.getByRole('button', { name: 'friend: Eve. Next' });
  screen.getByText(/have the same name/);
});

// With no friends, the label has an empty name, and pressing it must do no harm. Sending shows a
// hint and makes no request until a friend has arrived.
test('asks members who follow nobody to choose a friend before it sends a challenge', async () => {
  jest.spyOn(api, 'getFriendQuizzes').mockResolvedValue([] as never);
  const create = jest.spyOn(api, 'createFriendQuiz').mockResolvedValue({ success: true });
  const tabWith = (friends: Friend[]) => <QuizzesTab friends={friends} onNavigate={onNavigate} />;
  const { rerender } = render(tabWith([]));
  await pass();
  await press('friend: . Next');
  await press('Send challenge');
  expect(alert?.title).toBe('Choose a friend you follow.');
  expect(create).not.toHaveBeenCalled();
  // The list of friends may arrive later than the page.
  rerender(tabWith([{ id: 1, name: 'Ben', isOnline: true }]));
  await press('Send challenge');
  expect(create).toHaveBeenCalledTimes(1);
});

// The three attempts end with a reply without success, a lost connection and an accepted message.
// The reply has no creator, so the page says "Someone".
test('keeps an anonymous message in its field if it could not be sent', async () => {
  jest.spyOn(api, 'getSpill').mockResolvedValue({ prompt: 'Tell me' });
  const send = jest.spyOn(api, 'sendSpill').mockResolvedValueOnce({});
  send.mockRejectedValueOnce(new ReadFailed('Connection lost.'));
  send.mockResolvedValueOnce({ success: true });
  render(<SpillsSendScreen {...frame} token="t" />);
  await pass();
  screen.getByText('Someone asks:');
  fireEvent.changeText(screen.getByLabelText('Your message'), ' Hi ');
  await press('Send Anonymously');
  // The field keeps the spaces that were typed, although the requests at the end contain the
  // trimmed "Hi".
  expect(screen.getByLabelText('Your message').props.value).toBe(' Hi ');
  // Presses the button and then the last button of an alert, if there is one.
  const pressTwice = async () => {
    await press('Send Anonymously');
    await act(async () => void alert?.buttons?.at(-1)?.onPress?.());
    await pass();
  };
  await pressTwice();
  screen.getByText('Connection lost.');
  await pressTwice();
  screen.getByText('Message sent!');
  expect(send.mock.calls).toEqual(Array(3).fill(['t', 'Hi']));
});
