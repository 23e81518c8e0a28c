/*
 * Checks how battles are read from server replies and how the three battle screens behave, above
 * all when money is at stake or a reply gets lost. The API is replaced by spies at its edge, so
 * parsing, actions and screens run for real. Alerts are collected through one listener, which also
 * keeps the last button so that a test can agree. Time is faked: tests change the mocked replies
 * first and then call `pass` to let requests, checks and renders go on.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { readBattle, readBattles } from '@/member-frame/data/battles';
import { onAlert } from '@/services/alert';
import { authStore } from '@/services/auth';
import { Unconfirmed } from '@/utils/failure';
import BattleCreateScreen from './BattleCreate';
import BattlePlayScreen from './BattlePlay';
import BattlesScreen from './Battles';

/**
 * Anne is the challenger in `BATTLE` and is signed in before each test, so the member is the
 * challenger unless a test signs Ben in.
 */
const [ANNE, BEN] = [11, 12];

/**
 * These two spies are shared by the whole file. Clearing mocks forgets their calls but not their
 * replies, so each test sets the replies it needs.
 */
const list = jest.spyOn(api, 'getBattlesList');
const detail = jest.spyOn(api, 'getBattleDetail');
const frame = { onNavigate: jest.fn(), onForward: jest.fn(), onBack: jest.fn() };
const alerts: string[] = [];
/**
 * Pressing the last button of the latest alert. In the question about a stake that is "Play", as
 * "Cancel" comes first.
 */
let agree: (() => unknown) | undefined;
onAlert(({ title, buttons }) => {
  alerts.push(title);
  agree = buttons.at(-1)?.onPress;
});

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  // Empties the array in place, because the listener above keeps pushing into this same one.
  alerts.length = 0;
  signIn(ANNE);
});

/**
 * The async variant also lets promises settle between timers, so 0 ms is enough for a mocked reply
 * to reach the screen. Tests with lost replies pass 5000 ms to give the checks time to run.
 */
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
/**
 * The cast spares the tests the rest of the user's fields.
 */
const signIn = (uid: number) =>
  authStore.set({ user: { uid, name: 'A' } as never, loading: false });

/**
 * Has no result, scores or stake on purpose; each test adds the fields that it is about.
 */
const BATTLE = {
  id: 5,
  challenger_id: ANNE,
  challenger_name: 'Anne',
  opponent_name: 'Ben',
  state: 'completed',
};

// Each row holds the end of a battle, then the outcome that Anne sees, then Ben's. Where neither a
// result nor a winner is given, the scores decide: 4 against 7 is lost for Anne and won for Ben.
// Two missing scores make a tie.
test.each([
  [{ result: 'challenger_win', challenger_score: 7, opponent_score: 4 }, 'won', 'lost'],
  [
    { result: 'opponent_win', winner_id: BEN, challenger_score: 4, opponent_score: 7 },
    'lost',
    'won',
  ],
  [{ challenger_score: 4, opponent_score: 7 }, 'lost', 'won'],
  [{ result: 'tie', challenger_score: 5, opponent_score: 5 }, 'tie', 'tie'],
  // The server's result counts, not the scores.
  [{ result: 'challenger_win', challenger_score: 2, opponent_score: 4 }, 'won', 'lost'],
  [{ result: 'tie', challenger_score: 6, opponent_score: 5 }, 'won', 'tie'],
  [{ challenger_score: undefined, opponent_score: undefined }, 'tie', 'tie'],
  // Ids can come as text.
  [
    { challenger_id: `${ANNE}`, winner_id: `${BEN}`, challenger_score: 4, opponent_score: 7 },
    'lost',
    'won',
  ],
])('shows each player %j from their own side', async (end, forAnne, forBen) => {
  const battle = { ...BATTLE, ...end };
  detail.mockResolvedValue({ success: true, battle });
  expect(await readBattle(5)).toMatchObject({ outcome: forAnne, member: { name: 'Anne' } });
  // Nothing but the signed-in member changes between the two reads, so the swapped sides must come
  // from the auth store at the time of the read.
  signIn(BEN);
  expect(await readBattle(5)).toMatchObject({
    outcome: forBen,
    member: { name: 'Ben', score: battle.opponent_score },
    rival: { name: 'Anne', score: battle.challenger_score },
  });
  // If the server has already sorted the sides into "my" and "opponent", they stay as they are.
  detail.mockResolvedValue({ ...battle, my_name: 'Ben', my_score: 0, opponent_name: 'Anne' });
  // The score of 0 has to survive as a number; a check for truthiness would lose it.
  expect(await readBattle(5)).toMatchObject({
    member: { name: 'Ben', score: 0 },
    rival: { name: 'Anne' },
  });
});

test('in the list, a battle without a result is lost for its challenger', async () => {
  // The last entry has neither result nor scores. A single battle like that is read as a tie in
  // the test above, but in the list it counts as lost.
  const ends = ['challenger_win', 'tie', 'opponent_win', undefined];
  list.mockResolvedValue({ completed: ends.map((result) => ({ ...BATTLE, result })) });
  const outcomes = (await readBattles()).completed.map(({ outcome }) => outcome);
  expect(outcomes).toEqual(['won', 'tie', 'lost', 'lost']);
});

// Without a payout from the server the prize is twice the stake: 2.5 gives 5. A payout goes first,
// so a stake of 10 shows 17.50 and not 20.
test.each([
  [{ wager_amount: 2.5, result: 'challenger_win' }, '+$ 5 won'],
  [{ wager_amount: 10, result: 'challenger_win', winner_payout: 17.5 }, '+$ 17.50 won'],
  [{ state: 'in_progress' }, 'Complete your quiz to see the result.'],
  [{ state: undefined }, 'Waiting for opponent to accept.'],
])('shows the state of a battle: %j', async (more, words) => {
  // Here the battle's fields are the reply itself, without the `battle` wrapper used further up;
  // both shapes can be read.
  detail.mockResolvedValue({ ...BATTLE, ...more });
  render(<BattlePlayScreen params={{ battleId: 5 }} onNavigate={jest.fn()} onBack={jest.fn()} />);
  await pass();
  screen.getByText(words);
});

test('asks before it takes a stake, and doesn’t pay it again after a lost reply', async () => {
  const challenge = { ...BATTLE, id: 9, state: 'pending', wager_amount: 10 };
  list.mockResolvedValue({ pending_received: [challenge] });
  // `Unconfirmed` means that the request may or may not have reached the server, unlike a refusal.
  const accept = jest.spyOn(api, 'acceptBattle').mockRejectedValue(new Unconfirmed('Lost'));
  render(<BattlesScreen onNavigate={jest.fn()} onBack={jest.fn()} />);
  await pass();
  const acceptButton = screen.getByRole('button', { name: 'Accept Anne’s challenge' });
  fireEvent.press(acceptButton);
  await pass();
  // Pressing the button must lead to the question alone; the stake is paid after the member
  // agrees.
  expect(accept).not.toHaveBeenCalled();
  expect(alerts).toEqual(['Play for $10.00?']);
  act(() => void agree?.());
  // This second press comes while the first acceptance is still under way, and must neither ask
  // nor pay again.
  fireEvent.press(acceptButton);
  // Set before time moves on, so that the check finds battle 9 among the active ones and takes the
  // acceptance as done.
  list.mockResolvedValue({ active: [{ ...challenge, state: 'in_progress' }] });
  await pass(5000);
  expect(accept.mock.calls).toEqual([[9]]);
  screen.getByText('in progress');
  // Still just the question: the lost reply was cleared up without an error for the member.
  expect(alerts).toHaveLength(1);
});

test('doesn’t say that a challenge was accepted if it has ended and no battle follows', async () => {
  const challenge = { ...BATTLE, id: 11, state: 'pending', wager_amount: 10 };
  list.mockResolvedValue({ pending_received: [challenge] });
  jest.spyOn(api, 'acceptBattle').mockRejectedValue(new Unconfirmed('Lost'));
  render(<BattlesScreen onNavigate={jest.fn()} onBack={jest.fn()} />);
  await pass();
  fireEvent.press(screen.getByRole('button', { name: 'Accept Anne’s challenge' }));
  // The challenge has left the received ones without turning up as a battle. For an acceptance
  // that proves nothing, so the member is told that it isn't confirmed.
  list.mockResolvedValue({ pending_received: [] });
  act(() => void agree?.());
  await pass(5000);
  expect(alerts.at(-1)).toBe('Not confirmed yet');
});

// Both answers are refused in the same way, and the title of the last alert tells which path the
// failure took.
test.each([
  ['Accept', 'Not enough money'],
  ['Decline', 'Error'],
])('offers to add money only to a member who accepts: %s', async (answer, title) => {
  const challenge = { ...BATTLE, id: 10, state: 'pending', wager_amount: 10 };
  list.mockResolvedValue({ pending_received: [challenge] });
  // A balance of 5 doesn't cover the stake of 10, which is what makes the offer to add money
  // appear.
  jest.spyOn(api, 'getWalletBalance').mockResolvedValue({ success: true, balance: 5 } as never);
  for (const name of ['acceptBattle', 'declineBattle'] as const) {
    jest.spyOn(api, name).mockResolvedValue({ success: false });
  }
  render(<BattlesScreen onNavigate={jest.fn()} onBack={jest.fn()} />);
  await pass();
  fireEvent.press(screen.getByRole('button', { name: `${answer} Anne’s challenge` }));
  // Declining asks no question, so there is nothing to agree to.
  if (answer === 'Accept') act(() => void agree?.());
  await pass();
  expect(alerts.at(-1)).toBe(title);
});

test('lets members decline a challenge only once while the battles are loaded again', async () => {
  const challenges = [10, 11].map((id) => ({ ...BATTLE, id, state: 'pending' }));
  // The first read brings two challenges and the reload after the answer stays pending for good,
  // which holds the screen in the state between answer and new data.
  list
    .mockResolvedValueOnce({ pending_received: challenges })
    .mockReturnValue(new Promise(() => undefined));
  const decline = jest.spyOn(api, 'declineBattle').mockResolvedValue({ success: true });
  render(<BattlesScreen onNavigate={jest.fn()} onBack={jest.fn()} />);
  await pass();
  // Both presses hit the first row. A second call with 10 would mean that the row wasn't locked,
  // and one with 11 that another challenge had taken its place.
  for (let count = 0; count < 2; count += 1) {
    fireEvent.press(
      screen.getAllByRole('button', { name: 'Decline Anne’s challenge' })[0] as never,
    );
    await pass();
  }
  expect(decline.mock.calls).toEqual([[10]]);
});

test('creates a battle with the stake that its button names', async () => {
  jest.spyOn(api, 'getCategories').mockResolvedValue([{ id: 4, name: 'Kenya' }] as never);
  const create = jest.spyOn(api, 'createBattle').mockResolvedValue({ success: true });
  // Creating reads the member's battles before it sends anything, so the list needs a reply here
  // too.
  list.mockResolvedValue({});
  render(<BattleCreateScreen {...frame} />);
  await pass();
  fireEvent.press(screen.getByRole('button', { name: 'Kenya' }));
  fireEvent.press(screen.getByRole('button', { name: 'Create Free Battle' }));
  await pass();
  // Category 4 and a stake of 0, which nobody had to choose.
  expect(create.mock.calls).toEqual([[4, 0]]);
  // Changing the stake has to reach the terms, the button's title and the next request alike.
  fireEvent.press(screen.getByRole('button', { name: '10' }));
  screen.getByText(/^You pay \$10\.00 from My Deposits as soon as someone accepts/);
  fireEvent.press(screen.getByRole('button', { name: 'Create Battle — $10.00' }));
  await pass();
  expect(create).toHaveBeenLastCalledWith(4, 10);
});

// Both cases use an accepted battle, so the differing words come from the fields about the
// member's own round.
test.each([
  [{ play_attempt_id: 9 }, /^You started your round on another phone/],
  [{ has_played: true }, 'You have played. Waiting for the other player.'],
])('shows the state of the member’s own round: %j', async (more, words) => {
  detail.mockResolvedValue({ ...BATTLE, state: 'accepted', ...more });
  render(<BattlePlayScreen params={{ battleId: 5 }} onNavigate={jest.fn()} onBack={jest.fn()} />);
  await pass();
  screen.getByText(words);
});

test('can load a battle again after a failure', async () => {
  // The first read fails and later ones succeed, so the battle can appear through the button
  // alone.
  detail.mockRejectedValueOnce(new Error('Please try again.')).mockResolvedValue(BATTLE);
  render(<BattlePlayScreen params={{ battleId: 5 }} onNavigate={jest.fn()} onBack={jest.fn()} />);
  await pass();
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await pass();
  screen.getByText('Anne');
  // The symbol made from the name's first letter is hidden from screen readers, and queries skip
  // such elements unless told otherwise.
  screen.getByText('A', { includeHiddenElements: true });
});

test('doesn’t show an unsent battle as created, or send it twice after a lost reply', async () => {
  jest.spyOn(api, 'getCategories').mockResolvedValue([{ id: 4, name: 'Kenya' }] as never);
  const create = jest.spyOn(api, 'createBattle').mockRejectedValue(new Unconfirmed('Lost'));
  const open = () => {
    render(<BattleCreateScreen {...frame} />);
    return pass();
  };
  const createBattle = async () => {
    fireEvent.press(screen.getByRole('button', { name: 'Kenya' }));
    // Matches the button's title for a free battle as well as for one with a stake.
    fireEvent.press(screen.getByRole('button', { name: /^Create/ }));
    await pass(5000);
  };
  await open();
  // The null makes the first look at the member's battles fail. Without knowing which battles
  // existed before, a new one couldn't be recognised later, so nothing may be sent.
  list.mockResolvedValueOnce(null).mockResolvedValue({ completed: [BATTLE] });
  await createBattle();
  expect(create).not.toHaveBeenCalled();
  expect(alerts).toEqual([]);

  await createBattle();
  // This time the list could be read and the request went out, but its reply was lost and the list
  // shows no new battle yet.
  expect(create).toHaveBeenCalledTimes(1);
  expect(alerts).toEqual([]);
  // The request arrived late, and the member has opened the page again.
  list.mockResolvedValue({ active: [{ ...BATTLE, id: 6, state: 'pending' }], completed: [BATTLE] });
  // Battle 6 is new, was sent by Anne and has no stake, so it matches the free battle she tried to
  // create.
  screen.unmount();
  await open();
  // Opening the page is enough to confirm the battle: no button is pressed, and no second request
  // goes out.
  expect(create).toHaveBeenCalledTimes(1);
  expect(alerts).toEqual(['Done']);
});
