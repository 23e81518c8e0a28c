/*
 * Renders the screens for creating a tournament and for its bracket, with `api` spied on and
 * alerts mocked. Since no real alert opens, the tests read the mock's calls and run a button's
 * `onPress` themselves. `open` renders the bracket page with a given reply and returns the spy, so
 * that a test can change what later reads get. Both screens share the callbacks in `frame`.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { bvAlert } from '@/services/alert';
import { unfinishedWork } from '@/services/unfinishedWork';
import { Unconfirmed } from '@/utils/failure';
import { pause } from '@/utils/pause';
import type { Reply } from '@/utils/reply';
import CreateTournamentScreen from './CreateTournament';
import TournamentBracketScreen from './TournamentBracket';

// The automatic mock records the alerts without showing them. Nothing happens after a question
// until a test calls one of its buttons.
jest.mock('@/services/alert');

const frame = {
  onNavigate: jest.fn(),
  onForward: jest.fn(),
  onBack: jest.fn(),
  onBalanceChange: jest.fn(),
};
/** The page's title has the same text as its button. */
const press = (name: string) =>
  act(async () => {
    // The title comes before the button, so the last match is the one to press. `getAllByText`
    // throws if nothing matches, so a missing button fails the test.
    for (const label of screen.getAllByText(name).slice(-1)) fireEvent.press(label);
  });

// The spies on `api` aren't reset here, which is why `open` clears its own.
beforeEach(() => {
  for (const mock of [bvAlert, ...Object.values(frame)]) jest.mocked(mock).mockReset();
});

test('creates a tournament with the chosen settings, and shows a refusal on the page', async () => {
  jest.spyOn(api, 'getCategories').mockResolvedValue([{ id: 4, name: 'Kenya' }] as never);
  jest.spyOn(api, 'getTournaments').mockResolvedValue({ tournaments: [] });
  let storedRequest: unknown;
  // The store is read while the request is under way, to see what was saved before the reply
  // arrived.
  const create = jest.spyOn(api, 'createTournament').mockImplementation(async () => {
    storedRequest = unfinishedWork.store.get()[unfinishedWork.requestName('tournament')];
    return { error: 'Too little.' };
  });
  render(<CreateTournamentScreen params={{}} {...frame} />);
  // Lets the categories load. They are needed later, because the test never picks one.
  await act(async () => undefined);
  const name = screen.getByPlaceholderText(/Weekend/);
  fireEvent.changeText(name, '   ');
  await press('Create Tournament');
  screen.getByText('Tournament name is required');
  expect(create).not.toHaveBeenCalled();

  fireEvent.changeText(name, ' Cup ');
  await press('$ 100');
  await press('32');
  screen.getByText('Up to 32');
  // Presses the button, checks the question about the fee and agrees with its second button.
  // `lastCall` is used because this runs twice in the test.
  const pay = async () => {
    await press('Create Tournament');
    const [title, message, buttons] = jest.mocked(bvAlert).mock.lastCall ?? [];
    expect(title).toBe('Create this cup?');
    expect(message).toMatch(/^Your entry of \$100\.00 leaves .* Members can’t join/);
    await act(async () => buttons?.[1]?.onPress?.());
  };
  await pay();
  expect(create).toHaveBeenCalledTimes(1);
  // Earlier versions stored the name like this, and an update has to recognise their requests.
  expect(storedRequest).toMatchObject({ asked: [{ name: ' Cup ' }] });
  screen.getByText('Too little.');
  // The same form is sent again after the refusal, now with success.
  create.mockResolvedValue({ success: true });
  await act(async () => pause(600));
  await pay();
  // The name is trimmed here although the stored request keeps its spaces. Category 4 is the first
  // one loaded, used because none was chosen, and 32 arrives as a number although its chip has a
  // string key.
  expect(create).toHaveBeenLastCalledWith('Cup', 4, 100, 'mixed', 'single_elim', 32);
  const [title, message] = jest.mocked(bvAlert).mock.lastCall ?? [];
  expect([title, message]).toEqual(['Tournament Created!', 'Registration is now open.']);
});

/**
 * An active tournament in its second round. The final has only one player, so the other side
 * becomes a BYE, and a winner is already named to show that the page holds it back. `more` is
 * merged at the top level only: passing `bracket` replaces the rounds and the winner together.
 */
const bracket = (more = {}) => ({
  success: true,
  state: 'active',
  current_round: 2,
  bracket: {
    rounds: [
      { number: 1, name: 'Round 1', matches: [] },
      {
        number: 2,
        name: 'Final',
        matches: [
          {
            id: 1,
            state: 'pending',
            player1: { id: 3, name: 'Amina', score: 4 },
          },
        ],
      },
    ],
    winner: { name: 'Zawadi' },
  },
  ...more,
});

async function open(reply: Reply, params = { tournamentId: 5 }) {
  // Spying again on a method that is already a spy returns the same one with its old calls, so
  // they are cleared before a test counts reads.
  const read = jest.spyOn(api, 'getTournamentBracket').mockClear().mockResolvedValue(reply);
  render(<TournamentBracketScreen {...frame} params={params} />);
  await act(async () => undefined);
  return read;
}

test('opens the current round, which can be played, and shows no champion before the end', async () => {
  await open(bracket({ play_quiz_id: 7 }));
  await press('Play your round');
  expect(frame.onNavigate).toHaveBeenCalledWith('quiz-detail', {
    config: { id: 7 },
    isRound: true,
  });
  screen.getByText('FINAL');
  screen.getByText('BYE');
  // Both rows have a dash: the match is pending, so Amina's 4 points stay hidden, and the BYE has
  // no score.
  expect(screen.getAllByText('—')).toHaveLength(2);
  expect(screen.queryByText('Zawadi')).toBeNull();
  // Round 1 has no matches, so Amina disappears if the selection really changes.
  await press('Round 1');
  expect(screen.queryByText('Amina')).toBeNull();
});

test('lets members leave before the start, and shows a refusal', async () => {
  const read = await open(
    bracket({ state: 'registration', current_round: 0, bracket: { rounds: [] } }),
  );
  // Before the start, a missing bracket is normal and the message about it must not appear.
  expect(screen.queryByText(/not generated/)).toBeNull();
  const leave = jest.spyOn(api, 'unregisterTournament').mockResolvedValue({ error: 'Too late.' });
  await press('Leave Tournament');
  expect(leave).not.toHaveBeenCalled();
  // Taken from the first alert and kept, so the second attempt can reuse it without asking again.
  const confirm = jest.mocked(bvAlert).mock.calls[0]?.[2]?.[1]?.onPress;
  await act(async () => confirm?.());
  expect(bvAlert).toHaveBeenLastCalledWith('Error', 'Too late.');
  expect(frame.onBack).not.toHaveBeenCalled();
  // One read on opening and one more after the refusal.
  expect(read).toHaveBeenCalledTimes(2);
  leave.mockResolvedValue({ success: true });
  await act(async () => confirm?.());
  expect(frame.onBalanceChange).toHaveBeenCalledTimes(1);
  expect(frame.onBack).toHaveBeenCalledTimes(1);
});

// The list of booked tournaments is empty in all three cases, so only the reply about the bracket
// decides. An open registration proves that the member has left; a started tournament or a failed
// read leaves it unconfirmed.
test.each([
  ['is still open', { success: true, state: 'registration' }, 'Unregistered'],
  ['has started', { success: true, state: 'active' }, 'Not confirmed yet'],
  ['can’t be loaded', { success: false, error: 'Not found.' }, 'Not confirmed yet'],
])('if the reply is lost and the tournament %s, says what is certain', async (_, reply, title) => {
  jest.useFakeTimers();
  // Requests left over from other tests could otherwise affect this one.
  unfinishedWork.store.set({});
  jest.spyOn(api, 'getTournaments').mockResolvedValue({ tournaments: [] });
  const read = await open(bracket({ state: 'registration' }));
  jest.spyOn(api, 'unregisterTournament').mockImplementation(async () => {
    // The new reply is set as the request gets lost, so the page opens normally and only later
    // reads see the changed state.
    read.mockResolvedValue(reply);
    throw new Unconfirmed('Lost');
  });
  await press('Leave Tournament');
  const confirm = jest.mocked(bvAlert).mock.calls[0]?.[2]?.[1]?.onPress;
  // `void` keeps `act` from waiting for the request, which may need the fake clock to move on. The
  // next line advances it.
  await act(async () => void confirm?.());
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  // The screen is removed while the clock is still fake, so it can't start real timers after the
  // switch.
  screen.unmount();
  jest.useRealTimers();
  // The full list shows that the result is announced once and no separate error appears.
  expect(jest.mocked(bvAlert).mock.calls.map(([heading]) => heading)).toEqual([
    'Leave Tournament',
    title,
  ]);
});

test('requests nothing without a tournament', async () => {
  // The empty reply is never used. It is only there because `open` needs one.
  const read = await open({}, { tournamentId: 0 });
  screen.getByText(/not generated/);
  expect(read).not.toHaveBeenCalled();
});
