/*
 * Tests three staff screens, the operator panel, the feature browser and the QA runner, by
 * rendering them whole and replacing only the calls of the api object. Each test fills the shared
 * replies table, renders a screen, lets the fake clock run until loading is over, and then checks
 * what is on the screen. Every press or pull has to be followed by the same wait, or the checks
 * would see the state before the reply.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { RefreshControl } from 'react-native';
import { api } from '@/api/backend';
import type { Reply } from '@/utils/reply';
import OperatorPanelScreen from './OperatorPanel';
import QaRunnerScreen from './QaRunner';
import SpecBrowserScreen from './SpecBrowser';

/** The server's reply for each path. An `Error` makes the call fail. */
let replies: Record<string, unknown>;

beforeEach(() => {
  jest.useFakeTimers();
  // Looks in replies at the time of each call, so a test can swap the table halfway and the next
  // load gets the new answers. A path that is not listed gets an empty object, which lets a test
  // name only the paths it cares about.
  const answer = async (path: string) => {
    const reply = replies[path] ?? {};
    // Thrown inside an async function, so the caller sees a rejected promise, as with a failed
    // request.
    if (reply instanceof Error) throw reply;
    return reply;
  };
  jest.spyOn(api, 'call').mockImplementation(answer as never);
  jest.spyOn(api, 'read').mockImplementation(answer as never);
});

/**
 * The async form also lets promises settle between timers, and act applies the state updates they
 * cause.
 */
const finishLoading = () => act(() => jest.advanceTimersByTimeAsync(400));

async function press(label: string) {
  fireEvent.press(screen.getByText(label));
  await finishLoading();
}

/**
 * Calls the handler of the refresh control directly, since there is no real scroll gesture to make
 * here.
 */
async function pull() {
  act(() => screen.UNSAFE_getByType(RefreshControl).props.onRefresh());
  await finishLoading();
}

describe('the operator panel', () => {
  async function open(answers: Record<string, unknown>) {
    // Must be set before rendering, because the screen may ask for its data as soon as it mounts.
    replies = answers;
    render(<OperatorPanelScreen />);
    await finishLoading();
  }

  test('keeps the figures that can’t be loaded again, and updates the others', async () => {
    await open({
      '/admin/ops': { signups: { total: 1284 } },
      '/admin/rtp': { blended_rtp: 84 },
    });
    expect(screen.getByLabelText('Total: 1284')).toBeOnTheScreen();
    // One path fails and the other moves from 84 to 85. The total must stay 1284 while the payout
    // changes, so one failed request may neither blank its own figures nor hold back the others.
    replies = { '/admin/ops': new Error('lost'), '/admin/rtp': { blended_rtp: 85 } };
    await pull();
    expect(screen.getByLabelText('Total: 1284')).toBeOnTheScreen();
    expect(screen.getByLabelText('Blended Payout %: 85%')).toBeOnTheScreen();
  });

  // Refusals of the first two paths put up the Access Denied screen. A refusal of the agents alone
  // must leave the panel open.
  test.each([
    ['/admin/ops', true],
    ['/admin/coins', true],
    ['/admin/agents', false],
  ])('a refusal from %s closes the panel: %s', async (path, isClosed) => {
    await open({ [path]: { success: false, error: 'access_denied' } });
    expect(screen.queryByText('Access Denied') !== null).toBe(isClosed);
  });
});

describe('the browser of features', () => {
  async function open(chapters: object) {
    replies = { '/api/spec/chapters': chapters };
    render(<SpecBrowserScreen onBack={() => {}} />);
    await finishLoading();
  }

  test('shows the results of the newest search, even if an older reply comes later', async () => {
    await open({ chapters: [] });
    // Collects the resolve function of each search in the order of the calls, so the test decides
    // which reply arrives first.
    const answers: ((reply: Reply) => void)[] = [];
    const search = jest
      .spyOn(api, 'searchSpec')
      .mockImplementation(() => new Promise((done) => answers.push(done)));
    const field = screen.getByPlaceholderText('Search features, journeys...');
    for (const typed of ['  ', ' old ', 'new']) {
      fireEvent.changeText(field, typed);
      fireEvent(field, 'submitEditing');
    }
    // Three submits give two calls: the blank one is not sent, and ' old ' is sent without its
    // spaces.
    expect(search.mock.calls).toEqual([['old'], ['new']]);
    // The second search is answered before the first. The late reply for 'old' must then be
    // ignored.
    answers[1]?.({ results: [{ id: 2, name: 'New one' }] });
    await finishLoading();
    answers[0]?.({ results: [{ id: 1, name: 'Old one' }] });
    await finishLoading();
    expect(screen.getByText('New one')).toBeOnTheScreen();
    expect(screen.queryByText('Old one')).toBeNull();
  });

  test('only one chapter and one epic are open at a time', async () => {
    const chapter = (id: number) => ({
      id,
      name: `Chapter ${id}`,
      epics: [{ id: id * 10, name: `Epic ${id}`, features: [{ id, name: `Feature ${id}` }] }],
    });
    await open({ chapters: [chapter(1), chapter(2)] });
    await press('▸ Chapter 1');
    await press('▸ Epic 1');
    expect(screen.getByText('Feature 1')).toBeOnTheScreen();
    await press('▸ Chapter 2');
    expect(screen.queryByText('Feature 1')).toBeNull();
    // Epic 1 is not pressed again, yet its feature shows: the open epic is remembered while
    // another chapter is open.
    await press('▸ Chapter 1');
    expect(screen.getByText('Feature 1')).toBeOnTheScreen();
  });

  // Without an error text the screen falls back to its own words; with one, it shows the server's.
  test.each([
    [{ success: false }, 'Admin only'],
    [{ success: false, error: 'Ask Mercy for access.' }, 'Ask Mercy for access.'],
  ])('%j closes the browser', async (reply, text) => {
    await open(reply);
    expect(screen.getByText(text)).toBeOnTheScreen();
  });
});

test('hides a step that no longer matches the filter, and a journey without steps', async () => {
  const step = (id: number) => ({ id, instruction: `Step ${id}`, expected: '' });
  // Step 1 has a saved failure and step 2 has no result, which is why the filter reads "Pending 1"
  // and leaves only step 2 visible.
  replies = {
    '/api/qa/suites': { suites: [{ id: 7, name: 'Suite' }] },
    '/api/qa/suite/7': { chapters: [{ id: 1, name: 'Journey', steps: [step(1), step(2)] }] },
    '/api/qa/load-results': { results: [{ step_id: 1, status: 'fail', notes: 'Broken' }] },
  };
  render(<QaRunnerScreen onBack={() => {}} />);
  await finishLoading();
  await press('Suite');
  await press('Journey');
  await press('Pending 1');
  expect(screen.queryByText('Step 1')).toBeNull();
  // Passing step 2 leaves nothing pending, so the journey goes as well. The filter then reads
  // "Pending 0", and pressing it again brings the journey back with 2/2: a failed step counts as
  // done just like a passed one.
  await press('✓ Pass');
  expect(screen.queryByText('Journey')).toBeNull();
  await press('Pending 0');
  expect(screen.getByText(/2\/2 ▲/)).toBeOnTheScreen();
});
