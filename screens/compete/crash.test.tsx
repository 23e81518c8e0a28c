/*
 * Plays the crash game through its lobby, play and result screens, with the api mocked and the
 * clock faked. Most tests script the replies one by one, press the buttons as a member would, and
 * check the text, the alerts and the navigation. The main subject is doubt: a reply that got lost,
 * came late or was refused must neither cost the member money nor promise too much. Games are kept
 * outside the screens, so tests can close a page, let time pass and open it again.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AccountChanged, SessionExpired } from '@/api/account';
import { api } from '@/api/backend';
import { SOMETHING_WRONG } from '@/api/request';
import { crashGames, keepGame, newGame } from '@/member-frame/data/crashGames';
import { toQuestions } from '@/member-frame/data/rounds';
import { type AlertButton, onAlert } from '@/services/alert';
import { unfinishedWork } from '@/services/unfinishedWork';
import { ReadFailed, Unconfirmed } from '@/utils/failure';
import type { Reply } from '@/utils/reply';
import { setServerTime } from '@/utils/time';
import CrashLobbyScreen from './CrashLobby';
import CrashPlayScreen from './CrashPlay';
import CrashResultScreen from './CrashResult';

const answer = jest.spyOn(api, 'crashAnswer');
const push = jest.spyOn(api, 'crashPush');
const cashOut = jest.spyOn(api, 'crashCashout');
const call = jest.spyOn(api, 'call');
const read = jest.spyOn(api, 'read');
const wallet = jest.spyOn(api, 'getWalletBalance');
jest.spyOn(api, 'getCoinWallet').mockResolvedValue({});
/**
 * The listener below and the tests share this array, so it is emptied in place and never replaced.
 */
const alerts: string[][] = [];
let agree: AlertButton['onPress'];
// Stands in for the alert dialog. It keeps the title and text, and the action of the last button,
// so that a test can agree by calling it.
onAlert(({ title, message, buttons }) => {
  alerts.push([title, message]);
  agree = buttons.at(-1)?.onPress;
});
const frame = {
  onNavigate: jest.fn(),
  onForward: jest.fn(),
  onBack: jest.fn(),
  onBalanceChange: jest.fn(),
};

// The clock is faked first, so the server time is then set from the fake clock and both start
// together.
beforeEach(async () => {
  jest.useFakeTimers();
  setServerTime(new Date().toUTCString(), 0);
  // This forgets the recorded calls, but not the prepared replies. A reply set with
  // mockResolvedValue stays for later tests, and so would a "Once" reply that a test doesn't use
  // up.
  jest.clearAllMocks();
  alerts.length = 0;
  // The tests share one game id, so a game kept by an earlier test must not be found by the next.
  await unfinishedWork.forgetMember();
});

/**
 * The request may have reached the server, but nobody knows. This differs from a refusal, which is
 * a definite reply.
 */
const lost = () => new Unconfirmed('Connection lost.');
const late = (reply: Reply, ms: number) =>
  new Promise<Reply>((done) => setTimeout(() => done(reply), ms));
/**
 * Advances the fake clock and runs promise callbacks on the way. With 0, it only lets replies
 * arrive, and no countdown moves.
 */
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
/**
 * Each press also takes one second. That is why a question with 12 seconds shows "11s" right after
 * the push that opened it.
 */
async function press(name: RegExp, role = 'button') {
  fireEvent.press(screen.getByRole(role as 'button', { name }));
  await pass(1000);
}
const choose = (name: RegExp) => press(name, 'radio');

const question = (questionNumber: number) => ({
  text: `Question ${questionNumber}`,
  answers: [
    { id: `yes-${questionNumber}`, text: 'Yes' },
    { id: `no-${questionNumber}`, text: 'No' },
  ],
});

const gameId = 'g-7';
/**
 * With this stake, the first question's 0.3x is worth $0.15, and the second one's 0.42x is worth
 * $0.21.
 */
const gameParams = { gameId, stake: 0.5, questions: [question(1)] };

async function play(params: object = gameParams, isRestored = false) {
  render(<CrashPlayScreen {...frame} params={{ ...params }} isRestored={isRestored} />);
  await pass();
}

/** Leaves the game, and opens it again from outside the app. */
async function leaveAndComeBack(awayMs = 0) {
  // The page opens again with the first parameters, which still contain question 1. Whatever was
  // kept about the game has to win over them.
  screen.unmount();
  await pass(awayMs);
  await play(gameParams, true);
}

// Refuses an answer, a push and a cash-out in turn, and checks that the member can go on after
// each. The countdown would have run out after 12 seconds, so the two waits of 60 prove that it
// stands still.
test('continues the game after each refusal', async () => {
  await play();
  for (const text of ['Q1 / 20', 'LOSS ZONE', '🟢 Easy', '0.3x', 'Cashout: $0.15', '12s']) {
    screen.getByText(text);
  }
  answer.mockResolvedValueOnce({ success: false, error: 'Not now.' });
  await choose(/Yes/);
  expect(alerts.at(-1)).toEqual(['Error', 'Not now.']);
  // After a refused answer, the countdown stays stopped, even if the member leaves and comes back.
  await pass(60_000);
  await leaveAndComeBack();
  await pass(60_000);
  expect(screen.queryByText('CRASHED!')).toBeNull();

  answer.mockResolvedValueOnce({ correct: true });
  await choose(/Yes/);
  for (const text of ['Q1 answered correctly', '$0.15', 'Next: LOSS ZONE']) screen.getByText(text);
  push.mockResolvedValueOnce({ error: 'Not now.' });
  await press(/Push for 0\.42x \(\$0\.21\)/);
  expect(alerts.at(-1)).toEqual(['Error', 'Not now.']);
  push.mockResolvedValueOnce({ question: question(2) });
  await press(/Push for/);
  screen.getByText('Question 2');

  // The server's amount replaces the calculated one: 0.42 times $0.50 would be $0.21, but the
  // button must offer $0.22.
  answer.mockResolvedValueOnce({ correct: true, cashout_amount: 0.22 });
  await choose(/No/);
  expect(answer).toHaveBeenLastCalledWith(gameId, 'no-2');
  // This refusal brings no text of its own, so the alert falls back to a general sentence.
  cashOut.mockResolvedValueOnce({ success: false });
  await press(/Bank \$0\.22/);
  expect(alerts.at(-1)).toEqual(['Not cashed out', 'That cash-out was refused.']);
  push.mockResolvedValueOnce({ error: 'Not now.' });
  await press(/Push for/);
  cashOut.mockResolvedValueOnce({ success: true, amount: 0.22 });
  await press(/Bank/);
  // The one forward call has the multiplier of question 2 and the amount that the server paid. The
  // refused cash-out before it led nowhere.
  expect(frame.onForward.mock.calls).toEqual([
    [
      'crash-result',
      { cashed: true, multiplier: 0.42, amount: 0.22, questionsAnswered: 2, stake: 0.5 },
    ],
  ]);
  expect(frame.onBalanceChange).toHaveBeenCalledTimes(1);
});

// One refusal only shows an alert and leaves the question open. A second one in a row is taken as
// proof that the game is over.
test('ends the game if the server refuses two answers in a row', async () => {
  await play();
  answer.mockResolvedValue({ success: false, error: 'This game is over.' });
  await choose(/Yes/);
  expect(alerts).toEqual([['Error', 'This game is over.']]);
  await choose(/Yes/);
  screen.getByText('CRASHED!');
});

// The answer may have been counted before the account changed. The page therefore treats it like a
// lost reply and doesn't open the question again.
test('doesn’t send an answer again if the session ended before the reply', async () => {
  await play();
  answer.mockRejectedValueOnce(new AccountChanged());
  await choose(/Yes/);
  await leaveAndComeBack();
  screen.getByText('Connection lost');
});

describe('after an answer without a reply, which isn’t sent again,', () => {
  const refusal = { success: false, error: 'Not possible.' };
  // Each test here starts in the same doubt: the answer to question 1 was sent once, and its reply
  // got lost. The page explains this itself, without an alert.
  beforeEach(async () => {
    await play();
    answer.mockRejectedValueOnce(lost());
    await choose(/Yes/);
    screen.getByText('Connection lost');
    expect(alerts).toEqual([]);
    expect(answer).toHaveBeenCalledTimes(1);
  });

  // Being given question 2 proves that the first answer was right, so the count moves on.
  test('shows the next question if the answer was right', async () => {
    push.mockResolvedValueOnce({ question: question(2) });
    await press(/Push/);
    for (const text of ['Question 2', 'Q2 / 20']) screen.getByText(text);
  });

  // The payment proves the answer right, so it counts as answered although its own reply never
  // came.
  test('pays the member if the answer was right', async () => {
    cashOut.mockResolvedValueOnce({ success: true, amount: 0.15 });
    await press(/Bank/);
    expect(frame.onForward).toHaveBeenCalledWith(
      'crash-result',
      expect.objectContaining({ amount: 0.15, questionsAnswered: 1 }),
    );
  });

  // The push worked, but its reply has no question. Showing question 1 again would invite an
  // answer to a question that is already settled, even though the reopened page still gets it as a
  // parameter.
  test('doesn’t show the old question again if the next one was lost too', async () => {
    screen.getByText('If you push, you can only bank after another right answer.');
    push.mockResolvedValueOnce({ success: true });
    await press(/Push/);
    screen.getByText('The next question didn’t arrive');
    await leaveAndComeBack(60_000);
    expect(screen.queryByText('Question 1')).toBeNull();
    expect(answer).toHaveBeenCalledTimes(1);
  });

  // Getting question 1 back shows that the server never saw the answer. The place stays at 1 and
  // the time starts afresh, less the second of the press.
  test('shows the same question again if the answer never arrived', async () => {
    push.mockResolvedValueOnce({ question: question(1) });
    await press(/Push/);
    for (const text of ['Question 1', 'Q1 / 20', '11s']) screen.getByText(text);
  });

  // Neither refusal alone settles what happened to the answer. After both, the question opens
  // again, and the reply to the second answer decides between the two explanations.
  test.each([
    ['never arrived', { correct: true }, 'Q1 answered correctly'],
    ['was wrong, and the game is over', refusal, 'CRASHED!'],
  ])('reopens the question if Bank and Push fail as the answer %s', async (_, verdict, text) => {
    cashOut.mockResolvedValueOnce(refusal);
    push.mockResolvedValueOnce(refusal);
    await press(/Bank/);
    await press(/Push/);
    screen.getByText(/may not have arrived/);
    answer.mockResolvedValueOnce(verdict);
    await choose(/Yes/);
    screen.getByText(text);
  });

  // A minute is far more than the question allowed, but the countdown must not end a game whose
  // answer has been sent.
  test('still offers Bank and Push when the member comes back', async () => {
    await leaveAndComeBack(60_000);
    screen.getByText('Connection lost');
  });
});

describe('after the last question,', () => {
  const refusal = { success: false, error: 'Not now.' };
  beforeEach(async () => {
    // Keeps a game at question 20 before the page opens. The page must take it instead of its
    // parameters, which say question 1 and a stake of $0.50; the $250.00 below shows that it uses
    // the stake of 5.
    keepGame({ ...newGame(gameId, 5, [question(20)]), place: 20 });
    await play();
  });

  // A clear refusal a minute ago doesn't rule out the money, so the second attempt must still be
  // possible and be paid.
  test('lets the member try again if the bank was refused', async () => {
    answer.mockResolvedValueOnce({ correct: true });
    await choose(/Yes/);
    cashOut.mockResolvedValueOnce(refusal);
    await press(/Bank \$250\.00/);
    await leaveAndComeBack(60_000);
    cashOut.mockResolvedValueOnce({ success: true, amount: 250 });
    await press(/Bank \$250\.00/);
    expect(frame.onForward).toHaveBeenCalledWith(
      'crash-result',
      expect.objectContaining({ amount: 250, questionsAnswered: 20 }),
    );
  });

  // A second refusal ends the game in two cases: the first cash-out may have been paid, or the
  // game has waited too long. The first replies are functions, so the rejected promise is only
  // made when the screen asks for it.
  test.each([
    ['an earlier one got no reply', () => Promise.reject(lost()), 0],
    ['ten minutes have passed', async () => refusal, 10 * 60_000],
  ])('ends the game if the bank was refused and %s', async (_, replyFirst, awayMs) => {
    answer.mockResolvedValueOnce({ correct: true });
    await choose(/Yes/);
    cashOut.mockImplementationOnce(replyFirst);
    await press(/Bank/);
    await leaveAndComeBack(awayMs);
    cashOut.mockResolvedValueOnce(refusal);
    await press(/Bank/);
    screen.getByText(/your money is in Pool Winnings/);
  });

  // No question follows the last one, so there is no push to try. Here the refused bank alone is
  // enough to open the question again.
  test('lets the member answer again if the answer got no reply and the bank was refused', async () => {
    answer.mockRejectedValueOnce(lost());
    await choose(/Yes/);
    cashOut.mockResolvedValueOnce(refusal);
    await press(/Bank/);
    screen.getByText(/may not have arrived/);
  });
});

// After a lost cash-out, a refusal can mean that the first one was paid. The page must not send it
// again by itself, and from then on its texts leave that possibility open. The refused push
// finally ends the game, without calling it crashed.
test('says that a cash-out without a reply may have been paid, even if the next one is refused', async () => {
  await play();
  answer.mockResolvedValueOnce({ correct: true });
  await choose(/Yes/);
  cashOut.mockRejectedValueOnce(lost());
  await press(/Bank/);
  expect(cashOut).toHaveBeenCalledTimes(1);
  expect(alerts.at(-1)).toEqual([
    'Not confirmed yet',
    expect.stringMatching(/may already be in Pool Winnings/),
  ]);
  cashOut.mockResolvedValueOnce({ success: false, error: 'This game is over.' });
  await press(/Bank/);
  expect(alerts.at(-1)).toEqual([
    'Not cashed out',
    'This game is over. Your money may already be in Pool Winnings.',
  ]);
  push.mockResolvedValueOnce({ success: false, error: 'This game is over.' });
  await press(/Push/);
  screen.getByText(/your money is in Pool Winnings/);
  await press(/Back to Lobby/);
  expect(frame.onBack).toHaveBeenCalledTimes(1);
});

// Question 2 came along with the verdict on the first answer. When the second push is refused, the
// first one must have arrived, so the page can open the question that it already has, with a fresh
// countdown.
test('shows the next question after a push without a reply, if the phone already has it', async () => {
  await play();
  answer.mockResolvedValueOnce({ correct: true, next_question: question(2) });
  await choose(/Yes/);
  push.mockRejectedValueOnce(lost());
  await press(/Push/);
  expect(alerts.at(-1)).toEqual(['Not confirmed yet', expect.stringMatching(/Push again/)]);
  push.mockResolvedValueOnce({ success: false, error: 'You have pushed.' });
  await press(/Push/);
  for (const text of ['Question 2', 'Q2 / 20', '11s']) screen.getByText(text);
});

// The lost cash-out leaves open whether the game was paid. The refused push then opens question 2,
// since an earlier push may have arrived too. When its 12 seconds run out, the page points to Pool
// Winnings instead of saying that the stake is gone.
test('never says that a stake is lost if the game may have been banked', async () => {
  await play();
  answer.mockResolvedValueOnce({ correct: true, next_question: question(2) });
  await choose(/Yes/);
  push.mockRejectedValueOnce(lost());
  await press(/Push/);
  // Neither tells whether the first push arrived.
  for (const error of [new Error(SOMETHING_WRONG), new SessionExpired()]) {
    push.mockRejectedValueOnce(error);
    await press(/Push/);
    screen.getByText('Q1 answered correctly');
  }
  cashOut.mockRejectedValueOnce(lost());
  await press(/Bank/);
  push.mockResolvedValueOnce({ success: false, error: 'Not possible.' });
  await press(/Push/);
  screen.getByText('Question 2');
  await pass(12_000);
  screen.getByText(/your money is in Pool Winnings/);
});

// Here Bank must still work after a minute away, although the session ended before the verdict.
test('still offers the money for an answer if the session ended before the reply', async () => {
  await play();
  answer.mockRejectedValueOnce(new AccountChanged());
  await choose(/Yes/);
  await leaveAndComeBack(60_000);
  cashOut.mockResolvedValueOnce({ success: true, amount: 0.15 });
  await press(/Bank/);
  expect(frame.onForward).toHaveBeenCalledWith('crash-result', expect.anything());
});

// All four questions are in the parameters, and the replies to a push contain none. The page has
// to take the next one from its own list, also when the reply to an answer was lost.
test.each([{ success: true }, { success: true, opens_again: true }])(
  'shows questions that were all sent at the start one by one, after %j',
  async (reply) => {
    await play({ ...gameParams, questions: [1, 2, 3, 4].map(question) });
    push.mockResolvedValue(reply);
    answer.mockRejectedValueOnce(lost());
    await choose(/Yes/);
    screen.getByText(/If it was right, “Bank” ends the game and pays you \$0\.15/);
    await press(/Push/);
    screen.getByText('Question 2');
    answer.mockResolvedValueOnce({ correct: true });
    await choose(/Yes/);
    expect(answer).toHaveBeenLastCalledWith(gameId, 'yes-2');
    await press(/Push/);
    for (const text of ['Question 3', 'Q3 / 20']) screen.getByText(text);
    answer.mockResolvedValueOnce({ correct: true });
    await choose(/Yes/);
    await press(/Push/);
    // There is less time than for the first question.
    for (const text of ['Question 4', '10s']) screen.getByText(text);
  },
);

// The answer goes out with 0.1 seconds left, and its reply comes about ten seconds later. While it
// is on its way, the countdown must not end the game. Question 2 then gets no answer: its time
// runs out, the $0.50 is lost, and no answer is sent on the member's behalf.
test('ends the game if the time for a question runs out, but not after an answer in time', async () => {
  await play();
  await pass(11_900);
  screen.getByText('Question 1');
  let deliverReply = (_: Reply) => {};
  // Hands the promise's resolve function to the test, which then decides when the reply arrives.
  answer.mockImplementationOnce(() => new Promise<Reply>((done) => (deliverReply = done)));
  await choose(/Yes/);
  await pass(9_000);
  screen.getByText('Question 1');
  await act(async () => deliverReply({ correct: true }));
  push.mockResolvedValueOnce({ question: question(2) });
  await pass(1000);
  await press(/Push/);
  await pass(12_000);
  for (const text of ['CRASHED!', 'at Q2', '-$0.50', 'Multiplier was 0.42x'])
    screen.getByText(text);
  expect(frame.onBalanceChange).toHaveBeenCalledTimes(1);
  expect(answer).toHaveBeenCalledTimes(1);
});

// When the time runs out, the page must look at the kept game again before it ends it. The first
// look finds question 2 with an end 9 seconds later, so the crash comes only after those 9
// seconds.
test('doesn’t end a game that the member has continued in another tab', async () => {
  await play();
  const game = crashGames.find(gameId) ?? newGame(gameId, 0.5, []);
  const next = { place: 2, question: toQuestions([question(2)])[0] };
  // This tab only finds the second question on the phone now.
  jest
    .spyOn(unfinishedWork, 'read')
    .mockImplementationOnce(async () =>
      keepGame({ ...game, ...next, endsAt: Number(game.endsAt) + 9_000 }),
    );
  await pass(12_000);
  screen.getByText('Question 2');
  await pass(9_000);
  screen.getByText('CRASHED!');
});

// Here the look at the kept games finds that this one is gone. Nothing tells how it ended, so the
// page only says that it is over.
test('says that a game is over if it has ended in another tab, and another has begun there', async () => {
  await play();
  jest.spyOn(unfinishedWork, 'read').mockImplementationOnce(() => crashGames.drop(gameId));
  await pass(12_000);
  screen.getByText('This game is over');
});

test('continues the same question, with the time that was left, when the member comes back', async () => {
  await play();
  await leaveAndComeBack(5_000);
  // Of the 12 seconds, 5 passed while the page was closed.
  screen.getByText('7s');
  let deliverReply = (_: Reply) => {};
  answer.mockImplementationOnce(() => new Promise<Reply>((done) => (deliverReply = done)));
  await choose(/Yes/);
  // The reply comes while the page is closed.
  screen.unmount();
  await act(async () => deliverReply({ correct: true, cashout_amount: 4.5 }));
  // The reply was stored without a page to show it. An hour later, the money is still offered,
  // with the server's amount of $4.50.
  await pass(60 * 60_000);
  await play(gameParams, true);
  screen.getByText('💰 Bank $4.50');

  push.mockResolvedValueOnce({ question: question(2) });
  await press(/Push/);
  // The press took one second and the absence 12, so the time for question 2 ran out while the
  // page was closed.
  await leaveAndComeBack(12_000);
  screen.getByText('CRASHED!');
});

// A late question must not arrive with its time already used up. Where the server keeps the time,
// the page asks for another push instead of opening the question.
test('starts the time for a question when it is shown, however late it came', async () => {
  const nextReply = { question: question(2) };
  await play();
  answer.mockResolvedValueOnce({ correct: true });
  await choose(/Yes/);
  // If the server keeps the time itself, members push again, and then get the full time.
  push.mockImplementationOnce(() => late({ ...nextReply, opens_again: true }, 21_000));
  await press(/Push/);
  await pass(21_000);
  expect(alerts.at(-1)?.[1]).toMatch(/Push again/);
  // This reply needs 60 seconds: one passes in the press and 59 in the wait. The question has just
  // appeared, so it still has its full 12 seconds.
  push.mockImplementationOnce(() => late(nextReply, 60_000));
  await press(/Push/);
  await pass(59_000);
  for (const text of ['Question 2', '12s']) screen.getByText(text);
});

// Without a question, no countdown runs, so a minute of waiting can't crash the game. After coming
// back, the page says that it is over, not that the stake was lost.
test('waits if no question came, and doesn’t say that the stake was lost', async () => {
  await play({ gameId });
  await pass(60_000);
  screen.getByText('Loading question...');
  await leaveAndComeBack();
  screen.getByText('This game is over');
});

describe('the lobby', () => {
  // Prepares the wallet and both reads, then renders the lobby. An Error in place of a balance or
  // a curve makes that read fail.
  async function open(
    balance: { balance: number } | Error,
    curve: object[] | Error = [],
    params = {},
  ) {
    if (balance instanceof Error) wallet.mockRejectedValue(balance);
    else wallet.mockResolvedValue(balance);
    // One mock serves two reads and tells them apart by the path: one that ends in "curve" gets
    // the curve, any other gets the list of players.
    read.mockImplementation((async (path: string) => {
      if (!path.endsWith('curve')) return { players: [{ name: 'Amina', multiplier: 4 }] };
      if (curve instanceof Error) throw curve;
      return { curve };
    }) as typeof api.read);
    render(<CrashLobbyScreen {...frame} params={params} />);
    await pass();
  }

  // An unknown balance must not count as 0. The start goes to the server, and its refusal is what
  // the member sees.
  test.each([
    ['got lost', lost()],
    ['tells nothing', {} as { balance: number }],
  ])('lets the server check the balance if the reply about it %s', async (_how, balance) => {
    await open(balance);
    screen.getByText('Top up to keep climbing.');
    call.mockResolvedValue({ success: false, error: 'Not today.' });
    await press(/and play/);
    expect(alerts).toEqual([['Error', 'Not today.']]);
  });

  // Without a curve from the server, the highest multiplier is 30x: $15.00 for a stake of $0.50,
  // and $150.00 for $5. Amina's 4x is worth $2.00 at the first stake.
  test('shows what the chosen stake pays, also without the server’s curve', async () => {
    await open({ balance: 9 }, new ReadFailed());
    screen.getByText('Win up to $15.00 · 30x');
    screen.getByText('cashed out at 4x');
    screen.getByText('+$2.00');
    await press(/^\$5$/);
    screen.getByText('Maximum payout at this stake: $150.00');
  });

  // The server's top multiplier of 50 makes $25.00 out of $0.50. After a lost start, the next
  // press only asks, so the count of calls stays at 1 until the member agrees to risk a second
  // stake.
  test('shows the server’s own curve, and asks before it starts again after a lost reply', async () => {
    await open({ balance: 0.5 }, [{ multiplier: 0.3 }, { multiplier: 50 }]);
    screen.getByText('Maximum payout at this stake: $25.00');
    call.mockRejectedValueOnce(lost());
    await press(/and play/);
    expect(alerts.at(-1)).toEqual(['Not confirmed yet', expect.stringMatching(/a second stake/)]);
    expect(frame.onNavigate).not.toHaveBeenCalled();
    call.mockResolvedValue({ success: true, game_id: gameId, questions: [question(1)] });
    await press(/and play/);
    expect(call).toHaveBeenCalledTimes(1);
    await act(async () => agree?.());
    expect(call).toHaveBeenCalledTimes(2);
    expect(frame.onNavigate).toHaveBeenCalledWith('crash-play', gameParams);
  });

  // The balance may be 0 because the lost start took the stake, so the usual check must not block
  // another try. The warning outlives the closed page and goes away once a game has been played to
  // its end.
  test('lets a member without money start again if the first start may have taken the stake', async () => {
    await open({ balance: 0.5 });
    call.mockRejectedValueOnce(lost());
    await press(/and play/);
    screen.unmount();
    await open({ balance: 0 });
    screen.getByText(
      'You may have paid $0.50 for a game. The connection was lost before it started. If you start again, you may pay a second stake.',
    );
    call.mockResolvedValue({ success: true, game_id: gameId, questions: [question(1)] });
    await press(/and play/);
    await act(async () => agree?.());
    expect(frame.onNavigate).toHaveBeenCalledWith('crash-play', expect.anything());
    screen.unmount();
    // Once that game is over, the next one costs money again.
    await play();
    answer.mockResolvedValueOnce({ correct: false });
    await choose(/Yes/);
    screen.unmount();
    await open({ balance: 0 });
    expect(screen.queryByText(/^You may have paid/)).toBeNull();
    await press(/and play/);
    expect(alerts.at(-1)?.[0]).toBe('Low Balance');
  });

  test.each([
    [{}, 'Question 1', '12s'],
    // This server keeps the time itself. The same stake opens the game again.
    [{ opens_again: true }, 'Time’s up!', 'Play Again'],
  ])('opens a game whose start took a long time, with %j', async (more, ...texts: string[]) => {
    await open({ balance: 0.5 });
    const reply = { success: true, game_id: gameId, questions: [question(1)], ...more };
    // The start takes 20 seconds, one in the press and 19 in the wait below. Without opens_again,
    // the question still gets its full time when the page opens.
    call.mockImplementationOnce(() => late(reply, 20_000) as ReturnType<typeof api.call>);
    await press(/and play/);
    await pass(19_000);
    expect(frame.onNavigate).toHaveBeenCalledWith('crash-play', gameParams);
    screen.unmount();
    await play();
    for (const text of texts) screen.getByText(text);
  });

  // The lobby shows the open game with its $4.50 and passes on only the id and the stake, so the
  // play page has to find the rest in the kept game. After a lost cash-out, the button must no
  // longer promise the amount, only say that it may have been paid.
  test('leads back to a game with money to bank', async () => {
    await play();
    answer.mockResolvedValueOnce({ correct: true, cashout_amount: 4.5 });
    await choose(/Yes/);
    screen.unmount();
    await open({ balance: 0 });
    await press(/Your \$0\.50 crash game isn’t over.* \$4\.50/);
    expect(frame.onNavigate).toHaveBeenCalledWith('crash-play', { gameId, stake: 0.5 });

    screen.unmount();
    await play(gameParams, true);
    cashOut.mockRejectedValueOnce(lost());
    await press(/Bank/);
    screen.unmount();
    await open({ balance: 0 });
    screen.getByRole('button', { name: /may be over\. Your money may already be in/ });
    expect(screen.queryByText(/isn’t over|Bank \$4\.50/)).toBeNull();
  });

  // Ten minutes turn "isn't over" into "may be over", but Bank still works from the play page.
  // Only the refusal after that wait removes the game from the lobby.
  test('says what may have happened to a game that the member left, until it can’t be banked', async () => {
    await play();
    answer.mockResolvedValueOnce({ correct: true, cashout_amount: 4.5 });
    await choose(/Yes/);
    screen.unmount();
    await pass(10 * 60_000);
    await open({ balance: 0 });
    screen.getByRole('button', { name: /game may be over\. Your money may already be in/ });
    screen.unmount();
    await play(gameParams, true);
    cashOut.mockResolvedValueOnce({ success: false, error: 'This game is over.' });
    await press(/Bank \$4\.50/);
    expect(alerts.at(-1)?.[1]).toMatch(/^This game is over\. Your money may already be in/);
    screen.getByText(/your money is in Pool Winnings/);
    screen.unmount();
    await open({ balance: 0 });
    expect(screen.queryByText(/Your \$0\.50 crash game/)).toBeNull();
  });

  // Leaving the page doesn't stop the countdown: after 5 of the 12 seconds, 7 are left, and when
  // they have passed, the lobby stops offering the game.
  test('counts down the time for a question that the member has left', async () => {
    await play();
    screen.unmount();
    await pass(5_000);
    await open({ balance: 0 });
    screen.getByRole('button', { name: /isn’t over\. 7 seconds left to answer/ });
    await pass(7_000);
    expect(screen.queryByText(/Your \$0\.50 crash game/)).toBeNull();
  });

  // With a known balance of $0.40, the lobby refuses the $0.50 stake itself and sends nothing to
  // the server.
  test('refuses a stake that is higher than the balance', async () => {
    await open({ balance: 0.4 });
    await press(/and play/);
    expect(alerts).toEqual([['Low Balance', 'You need $0.50 to play. Top up your wallet.']]);
    expect(call).not.toHaveBeenCalled();
  });
});

// The profit is the amount less the stake, so a cash-out can still be a loss: $1.08 for a stake of
// $2 gives -0.92. Break-even gets a plus sign. Without parameters, the page shows a crash with a
// stake of $0.50.
test.each([
  [{ cashed: true, stake: 0.5, amount: 0.65, multiplier: 1.3 }, 'BANKED!', '$0.65', '+0.15'],
  [{ cashed: true, stake: 2, amount: 1.08, multiplier: 0.54 }, 'BANKED!', '$1.08', '-0.92'],
  [{ cashed: true, stake: 1, amount: 1, multiplier: 1 }, 'BANKED!', '$1.00', '+0.00'],
  [{}, 'CRASHED!', '-$0.50', '-0.50'],
])('the result of %p', (params, title, amount, profit) => {
  render(<CrashResultScreen {...frame} params={params} />);
  screen.getByText(title);
  screen.getByText(amount);
  screen.getByLabelText(`Profit/Loss: ${profit}`);
});
