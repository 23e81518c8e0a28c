import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '../../api/backend';
import { type AlertButton, onAlert } from '../../services/alert';
import { Unread } from '../../utils/failure';
import type { Reply } from '../../utils/reply';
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
const alerts: string[][] = [];
let agree: AlertButton['onPress'];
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

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  alerts.length = 0;
});

const lost = () => new Unread('Connection lost.');
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
async function press(name: RegExp, role = 'button') {
  fireEvent.press(screen.getByRole(role as 'button', { name }));
  await pass(1000);
}
const choose = (name: RegExp) => press(name, 'radio');

const question = (place: number) => ({
  text: `Question ${place}`,
  answers: [
    { id: place * 10 + 1, text: 'Yes' },
    { id: place * 10 + 2, text: 'No' },
  ],
});

async function play(params: object = { gameId: 7, stake: 0.5, questions: [question(1)] }) {
  render(<CrashPlayScreen {...frame} params={{ ...params }} />);
  await pass();
}

test('a run over a bad line: nothing that got lost or was refused reads as a crash', async () => {
  await play();
  for (const text of ['Q1 / 20', 'LOSS ZONE', '🟢 Easy', '0.3x', 'Cashout: $0.15', '12s']) {
    screen.getByText(text);
  }
  answer.mockRejectedValueOnce(lost()).mockRejectedValueOnce(lost());
  await choose(/Yes/);
  expect(alerts.at(-1)).toEqual(['Error', 'Connection lost.']);
  answer.mockResolvedValueOnce({ success: false, error: 'This game was not found.' });
  await choose(/Yes/);
  expect(alerts.at(-1)).toEqual(['Error', 'This game was not found.']);
  // The server keeps the time: here it stands still.
  await pass(60_000);
  expect(screen.queryByText('CRASHED!')).toBeNull();

  answer.mockResolvedValue({ correct: true });
  await choose(/Yes/);
  for (const text of ['Q1 answered correctly', '$0.15', 'Next: LOSS ZONE']) screen.getByText(text);

  push.mockRejectedValueOnce(lost()).mockResolvedValueOnce({ error: 'Not now.' });
  await press(/Push for 0\.42x \(\$0\.21\)/);
  expect(alerts.at(-1)).toEqual(['No answer yet', expect.stringMatching(/Push again/)]);
  await press(/Push for/);
  expect(alerts.at(-1)).toEqual(['Error', 'Not now.']);
  push.mockResolvedValue({ question: question(2) });
  await press(/Push for/);
  screen.getByText('Question 2');

  answer.mockResolvedValue({ correct: true, cashout_amount: 0.22 });
  await choose(/No/);
  expect(answer).toHaveBeenLastCalledWith(7, 22);
  cashOut.mockResolvedValueOnce({ success: false });
  await press(/Bank \$0\.22/);
  expect(alerts.at(-1)).toEqual(['Not cashed out', 'That cash-out was refused.']);
  cashOut.mockRejectedValueOnce(lost()).mockResolvedValueOnce({ success: true, amount: 0.22 });
  await press(/Bank/);
  expect(frame.onForward.mock.calls).toEqual([
    [
      'crash-result',
      { cashed: true, multiplier: 0.42, amount: 0.22, questionsAnswered: 2, stake: 0.5 },
    ],
  ]);
  expect(frame.onBalanceChange).toHaveBeenCalledTimes(1);
});

test('a question that runs out crashes, and one that was answered in time does not', async () => {
  await play();
  await pass(11_900);
  screen.getByText('Question 1');
  let judge = (_: Reply) => {};
  answer.mockImplementationOnce(() => new Promise<Reply>((done) => (judge = done)));
  await choose(/Yes/);
  await pass(9_000);
  screen.getByText('Question 1');
  await act(async () => judge({ correct: true }));
  push.mockResolvedValue({ question: question(2) });
  await pass(1000);
  await press(/Push/);
  await pass(12_000);
  for (const text of ['CRASHED!', 'at Q2', '-$0.50', 'Multiplier was 0.42x'])
    screen.getByText(text);
  expect(frame.onBalanceChange).toHaveBeenCalledTimes(1);
  expect(answer).toHaveBeenCalledTimes(1);
});

test('a question that came late has less time, and one that came too late is asked for again', async () => {
  await play();
  answer.mockResolvedValue({ correct: true });
  await choose(/Yes/);
  const after = (ms: number) => () =>
    new Promise<Reply>((done) => setTimeout(() => done({ question: question(2) }), ms));
  push.mockImplementationOnce(after(13_000)).mockImplementationOnce(after(7_000));
  await press(/Push/);
  await pass(13_000);
  expect(alerts.at(-1)?.[1]).toMatch(/its time begins anew/);
  await press(/Push/);
  await pass(6_000);
  screen.getByText('Question 2');
  screen.getByText('8s');
});

test('a first question that ran out is not called lost while the server keeps the game open', async () => {
  const opensUntil = Date.now() + 60_000;
  const game = { gameId: 7, stake: 2, questions: [question(1)], opensUntil };
  await play(game);
  await pass(12_000);
  expect(screen.queryByText(/CRASHED|LOST/)).toBeNull();
  screen.getByText(/your \$2\.00 isn’t lost yet/);
  await press(/Play Again/);
  expect(frame.onForward).toHaveBeenCalledWith('crash', { stake: 2 });

  // Opened again, it is open for the last time.
  await play({ ...game, opensUntil: 0 });
  await pass(12_000);
  screen.getByText('CRASHED!');
});

test('a first question that was long on its way has less time', async () => {
  const [asked, game] = [Date.now(), { gameId: 7, stake: 0.5, questions: [question(1)] }];
  await pass(8_000);
  await play({ ...game, askedAt: asked });
  screen.getByText('7s');
});

test('without a question the run waits, and one that was left tells of no loss', async () => {
  await play({ gameId: 7 });
  await pass(60_000);
  screen.getByText('Loading question...');
  screen.rerender(<CrashPlayScreen {...frame} params={{}} restored />);
  screen.getByText('You left this game');
});

describe('the lobby', () => {
  async function open(balance: { balance: number } | Error, curve: object[] = [], params = {}) {
    if (balance instanceof Error) wallet.mockRejectedValue(balance);
    else wallet.mockResolvedValue(balance);
    read.mockImplementation((async (path: string) =>
      path.endsWith('curve')
        ? { curve }
        : { players: [{ name: 'Amina', multiplier: 4 }] }) as typeof api.read);
    render(<CrashLobbyScreen {...frame} params={params} />);
    await pass();
  }

  test.each([
    ['got lost', lost()],
    ['tells nothing', {} as { balance: number }],
  ])('leaves the server to judge a balance whose answer %s', async (_how, balance) => {
    await open(balance);
    screen.getByText('Top up to keep climbing.');
    call.mockResolvedValue({ success: false, error: 'Not today.' });
    await press(/and play/);
    expect(alerts).toEqual([['Error', 'Not today.']]);
  });

  test('shows what the chosen stake pays', async () => {
    await open({ balance: 9 });
    screen.getByText('Win up to $15.00 · 30x');
    screen.getByText('cashed out at 4x');
    screen.getByText('+$2.00');
    await press(/^\$5$/);
    screen.getByText('Maximum payout at this stake: $150.00');
  });

  test('starts with the server’s own curve, once, and by the same stake after a lost reply', async () => {
    await open({ balance: 0.5 }, [{ multiplier: 0.3 }, { multiplier: 50 }]);
    screen.getByText('Maximum payout at this stake: $25.00');
    call.mockRejectedValueOnce(lost());
    await press(/and play/);
    expect(alerts.at(-1)).toEqual([
      'No answer yet',
      expect.stringMatching(/See whether it was done/),
    ]);
    expect(frame.onNavigate).not.toHaveBeenCalled();
    call.mockResolvedValue({ success: true, game_id: 7, questions: [question(1)] });
    await press(/and play/);
    expect(call).toHaveBeenCalledTimes(1);
    await act(async () => agree?.());
    expect(call).toHaveBeenCalledTimes(2);
    const game = { gameId: 7, stake: 0.5, questions: [question(1)] };
    expect(frame.onNavigate).toHaveBeenCalledWith('crash-play', expect.objectContaining(game));
  });

  test('lets in who has paid their last money for a start whose answer got lost', async () => {
    await open({ balance: 0.5 });
    call.mockRejectedValueOnce(lost());
    await press(/and play/);
    screen.unmount();
    await open({ balance: 0 });
    call.mockResolvedValue({ success: true, game_id: 7, questions: [question(1)] });
    await press(/and play/);
    await act(async () => agree?.());
    expect(frame.onNavigate).toHaveBeenCalledWith('crash-play', expect.anything());
    screen.unmount();
    // Once it is answered, the next one costs money again.
    await play();
    answer.mockResolvedValueOnce({ correct: false });
    await choose(/Yes/);
    screen.unmount();
    await open({ balance: 0 });
    await press(/and play/);
    expect(alerts.at(-1)?.[0]).toBe('Low Balance');
  });

  test('refuses a stake beyond the balance', async () => {
    await open({ balance: 0.4 });
    await press(/and play/);
    expect(alerts).toEqual([['Low Balance', 'You need $0.50 to play. Top up your wallet.']]);
    expect(call).not.toHaveBeenCalled();
  });
});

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
