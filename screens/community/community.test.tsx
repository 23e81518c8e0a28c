/*
 * Renders the community search, filter, explore and interest screens with their data calls
 * replaced by mocks, and checks what they show, what they request and where they navigate. Before
 * each test the mocks are given a standard set of people, interests, cities and events, so a test
 * replaces only the reply it is about. Fake timers hold the screens' delays still until a test
 * awaits `pass`, which moves the clock and lets promises settle. The order matters: a mocked reply
 * must be set before the wait in which the screen asks for it. The last test returns to real time.
 */
import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native';
import { openDirect } from '@/api/chat';
import * as service from '@/api/community';
import { pendingReply } from '@/api/fakeFetch';
import * as cityCalls from '@/member-frame/data/cities';
import * as eventCalls from '@/member-frame/data/events';
import * as interestCalls from '@/member-frame/data/interests';
import type { CommunityPerson } from '@/member-frame/data/people';
import * as peopleCalls from '@/member-frame/data/people';
import { meStore } from '@/services/me';
import { collectAlerts } from '@/services/testing/alerts';
import CommunityExplore from './Explore';
import CommunityFilters from './Filters';
import CommunityInterests from './Interests';
import CommunitySearch from './Search';

jest.mock('@/api/chat', () => ({ openDirect: jest.fn() }));
jest.mock('@/member-frame/data/missions', () => ({ listMissions: async () => [] }));

/** The pictures that were rendered, in order. */
const mockPictures: string[] = [];
// Jest lifts this call above the imports and lets the factory use only outer variables whose names
// start with `mock`, so `mockPictures` must keep that prefix. The array is read only when a
// picture renders, after it has been created.
jest.mock('@/platform/Picture', () => ({
  Picture: ({ source }: { source?: { uri: string } }) => {
    // Keeps the end of the address: one that ends in `/1.jpg` is recorded as `1.jpg`.
    if (source) mockPictures.push(source.uri.slice(-5));
    return null;
  },
}));

/**
 * Goes through `toPerson`, so the screens get people in the converted form. `fields` is spread
 * last and can therefore replace the default photo too.
 */
const person = (id: number, name: string, fields: Partial<CommunityPerson> = {}) =>
  peopleCalls.toPerson({ id, name, photo: `/${id}.jpg`, ...fields });
const ZAINAB = person(1, 'Zainab', { age: 31, interests: ['Hiking'] });
const ABDI = person(2, 'Abdi', { connections: 4 });
/**
 * The total is larger than the list: 230 matches with 2 people supplied leave 228, which the
 * interests test expects as `+228`.
 */
const BOTH_PEOPLE = { people: [ZAINAB, ABDI], total: 230 };

const alerts = collectAlerts();
const listPeople = jest.spyOn(peopleCalls, 'findPeople');
const go = jest.fn();
const forward = jest.fn();
/**
 * Tests that need other parameters pass `params` after spreading this, so that theirs wins.
 */
const frame = { params: {}, onNavigate: go, onForward: forward, onBack: () => undefined };

/**
 * `act` makes React apply the state updates caused by the timers and replies before the next
 * expectation. Without an argument the clock stays where it is, but replies that are ready still
 * arrive.
 */
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
/**
 * Returns the labels in rendered order, so it also shows how the rows are sorted. The `^` leaves
 * out buttons such as `Follow Abdi`. It throws if there are no rows, so it can't be used to check
 * for an empty list.
 */
const names = () =>
  screen
    .getAllByRole('button', { name: /^(Zainab|Abdi)/ })
    .map((row) => row.props.accessibilityLabel);

beforeEach(() => {
  jest.useFakeTimers();
  go.mockClear();
  // `mockReset` also drops one-time replies that an earlier test left unused. Each call gets a new
  // deep copy, so two replies with equal people never share objects.
  listPeople.mockReset().mockImplementation(async () => structuredClone(BOTH_PEOPLE));
  jest
    .spyOn(interestCalls, 'listInterests')
    .mockResolvedValue([interestCalls.toInterest({ id: 1, label: 'Hiking', members: 1 })]);
  jest.spyOn(cityCalls, 'listCities').mockResolvedValue([{ city: 'Kitale', members: 1 }]);
  jest.spyOn(eventCalls, 'listEvents').mockResolvedValue([]);
  // This city is where the `Nairobi` in the expected filters and explore requests comes from.
  jest.spyOn(meStore, 'get').mockReturnValue({ city: 'Nairobi' } as ReturnType<typeof meStore.get>);
});

describe('the search for people', () => {
  const open = async (params = {}) => {
    render(<CommunitySearch {...frame} params={params} />);
    await pass();
  };
  const type = (text: string) => fireEvent.changeText(screen.getByLabelText('Search people'), text);

  test('searches after a pause in typing, and ignores earlier replies that come late', async () => {
    await open({ interest: 'Hiking', filters: { age_min: 18 } });
    expect(listPeople).toHaveBeenLastCalledWith({ age_min: 18, q: 'Hiking', limit: 40 });
    // This reply stays pending until `answer` is called, so the search for `z` is still open when
    // a newer one finishes.
    const slowReply = pendingReply<typeof BOTH_PEOPLE>();
    listPeople.mockReturnValueOnce(slowReply.promise);
    type('z');
    await pass(250);
    // These texts come only 100 ms apart, so `za` and `zai` are replaced before a search starts.
    // Only `zain` is left, without its spaces.
    for (const text of ['za', 'zai', ' zain ']) {
      type(text);
      await pass(100);
    }
    expect(screen.getByText('Searching…')).toBeOnTheScreen();
    // Only 100 ms have passed since the last text, so the search for `zain` hasn't started yet and
    // will get this reply.
    listPeople.mockResolvedValue({ people: [ZAINAB], total: 1 });
    await pass(250);
    expect(listPeople.mock.calls.map(([filters]) => filters?.q)).toEqual(['Hiking', 'z', 'zain']);
    // The reply to `z` has two people and a total of 230. If the screen accepted it now, both
    // expectations below would fail.
    await act(async () => slowReply.answer(BOTH_PEOPLE));
    expect(screen.getByText('1 person found')).toBeOnTheScreen();
    expect(names()).toEqual(['Zainab, 31']);
  });

  test('doesn’t render unchanged rows again after typing or sorting', async () => {
    await open();
    expect(names()).toEqual(['Zainab, 31', 'Abdi']);
    // Setting the length empties the same array that the mocked `Picture` writes to, so from here
    // on only repeated renders are recorded.
    mockPictures.length = 0;
    type('a');
    await pass(300);
    press('Sort results');
    fireEvent.press(screen.getByRole('radio', { name: 'Name (A–Z)' }));
    expect(names()).toEqual(['Abdi', 'Zainab, 31']);
    // One call for opening and one for `a`: sorting must not send a request.
    expect(listPeople).toHaveBeenCalledTimes(2);
    // The second reply contained copies, not the same objects, so rows that compared people by
    // identity would have rendered their pictures again.
    expect(mockPictures).toEqual([]);
  });

  test('keeps the last results if a search fails', async () => {
    await open();
    // Set after opening, so that there are results to keep.
    listPeople.mockRejectedValue(new Error('Connection lost.'));
    type('a');
    await pass(300);
    expect(screen.getByText('Could not search')).toBeOnTheScreen();
    expect(names()).toHaveLength(2);
  });

  test('doesn’t say that nobody matches if a search fails', async () => {
    // Set before opening, so the very first search fails and there are no earlier rows.
    listPeople.mockRejectedValue(new Error('Connection lost.'));
    await open();
    expect(screen.getByText('Connection lost.')).toBeOnTheScreen();
    expect(screen.queryByText(/No one matches/)).toBeNull();
  });

  test('offers to message a person after following them', async () => {
    const ask = jest.spyOn(service, 'callCommunity');
    ask.mockRejectedValueOnce(new Error('Not now.'));
    await open();
    press('Follow Abdi');
    // The first request is still pending, so this press must not send another. Together with the
    // later retry, three presses lead to two calls.
    press('Follow Abdi');
    await pass();
    expect(alerts).toMatchObject([{ title: 'Could not follow', message: 'Not now.' }]);
    ask.mockResolvedValue({ isFollowing: true });
    press('Follow Abdi');
    await pass();
    expect(ask.mock.calls.map(([route, , params]) => [route, params])).toEqual(
      Array(2).fill(['follow', { user_id: 2, follow: true }]),
    );
    jest.mocked(openDirect).mockResolvedValue({ id: 9 } as never);
    press('Message Abdi');
    await pass();
    // The conversation ID comes from the reply of `openDirect`. The person's ID is a string here,
    // but a number in the follow request.
    expect(go).toHaveBeenCalledWith(
      'community-thread',
      expect.objectContaining({ conversationId: 9, peerUserId: '2' }),
    );
  });
});

describe('the filters', () => {
  const DEFAULTS = { city: 'Nairobi', age_min: 18, age_max: 40 };

  test('count the matching people once after several taps, and are passed on to the search', async () => {
    render(<CommunityFilters {...frame} />);
    await pass(250);
    // One person is enough because the button uses `total`. Below, an empty list with a total of 1
    // still gives `Show 1 person`.
    expect(listPeople.mock.calls).toEqual([[{ ...DEFAULTS, limit: 1 }]]);
    press('Set age 30');
    fireEvent.press(screen.getByRole('radio', { name: 'Non-binary' }));
    fireEvent.press(screen.getByRole('checkbox', { name: 'Hiking' }));
    expect(screen.getByText('Counting…')).toBeOnTheScreen();
    listPeople.mockResolvedValue({ people: [], total: 1 });
    await pass(300);
    // The first count plus one for all three changes, which were made within the same pause.
    expect(listPeople).toHaveBeenCalledTimes(2);
    expect(screen.getByText('Show 1 person')).toBeOnTheScreen();
    press(/^Show/);
    // `Non-binary` is sent as `other`, and the age button changes only the upper limit.
    const filters = { ...DEFAULTS, age_max: 30, gender: 'other', interests: ['Hiking'] };
    expect(go).toHaveBeenCalledWith('community-search', { filters });

    press('Clear filters');
    listPeople.mockRejectedValue(new Error('Connection lost.'));
    await pass(300);
    // Clearing goes back to the member's city and the default ages, not to an empty filter. As
    // this count fails, the button then shows no number.
    expect(listPeople).toHaveBeenLastCalledWith({ ...DEFAULTS, limit: 1 });
    expect(screen.getByText('Show people')).toBeOnTheScreen();
  });

  test('use the chosen city even if “Anywhere” is selected', async () => {
    render(<CommunityFilters {...frame} />);
    await pass();
    press('Change location');
    fireEvent.press(screen.getByRole('radio', { name: 'Kitale · 1 member' }));
    // Pressed after the city was chosen, yet the request must still contain `Kitale`.
    fireEvent.press(screen.getByRole('radio', { name: 'Anywhere' }));
    await pass(300);
    expect(listPeople).toHaveBeenLastCalledWith({ ...DEFAULTS, city: 'Kitale', limit: 1 });
  });
});

describe('the explore tab', () => {
  test('opens the people of a shared community, if it still exists', async () => {
    const { rerender } = render(<CommunityExplore {...frame} params={{ targetId: 1 }} />);
    await pass();
    expect(forward.mock.calls).toEqual([['community-search', { interest: 'Hiking' }]]);
    expect(listPeople).not.toHaveBeenCalled();
    // No mocked interest has the ID 9, so the screen stays open and loads people as usual.
    rerender(<CommunityExplore {...frame} params={{ targetId: 9 }} />);
    await pass();
    expect(names()).toHaveLength(2);
  });

  test('shows people from the member’s city, and keeps them if the next search fails', async () => {
    render(<CommunityExplore {...frame} />);
    await pass();
    expect(listPeople).toHaveBeenLastCalledWith({ limit: 12, city: 'Nairobi' });
    listPeople.mockRejectedValue(new Error('Connection lost.'));
    fireEvent.press(screen.getByRole('tab', { name: 'Hiking' }));
    await pass();
    expect(listPeople).toHaveBeenLastCalledWith({
      limit: 12,
      interests: ['Hiking'],
      city: 'Nairobi',
    });
    expect(names()).toHaveLength(2);
    expect(screen.getByText('Could not load people. Connection lost.')).toBeOnTheScreen();
  });

  test('shows people from other cities if there is nobody in the member’s city', async () => {
    // Gives nobody for any city, so rows can appear only if the screen asks again without one. The
    // default `{}` covers a call without filters.
    listPeople.mockImplementation(async ({ city } = {}) =>
      city ? { people: [], total: 0 } : structuredClone(BOTH_PEOPLE),
    );
    render(<CommunityExplore {...frame} />);
    await pass();
    expect(names()).toHaveLength(2);
  });

  test('shows the response to an event after the server has saved it', async () => {
    const hike = eventCalls.toEvent({ id: 4, title: 'Hike', going: 8, myState: 'interested' });
    jest.spyOn(eventCalls, 'listEvents').mockResolvedValue([hike]);
    const reply = pendingReply<object>();
    const rsvp = jest.spyOn(eventCalls, 'rsvpEvent').mockReturnValue(reply.promise as never);
    render(<CommunityExplore {...frame} />);
    await pass();
    press('Remove interest in Hike');
    // Ignored because the first response is still being saved. `null` withdraws the interest.
    press('Remove interest in Hike');
    expect(rsvp.mock.calls).toEqual([[4, null]]);
    // The count falls from 8 to 7 and the button changes only with this reply.
    await act(async () => reply.answer({ ...hike, going: 7, myState: null }));
    expect(screen.getByRole('button', { name: 'Interested in Hike' })).toBeOnTheScreen();
    expect(screen.getByText('+7 going')).toBeOnTheScreen();
  });

  test('doesn’t search for an empty text', async () => {
    render(<CommunityExplore {...frame} />);
    const field = screen.getByLabelText(/^Search people/);
    // The two spaces are trimmed to nothing and must not navigate; the second text arrives as
    // `Abdi`.
    for (const text of ['  ', ' Abdi '])
      fireEvent(field, 'submitEditing', { nativeEvent: { text } });
    expect(go.mock.calls).toEqual([['community-search', { q: 'Abdi' }]]);
    // Lets the requests started by rendering finish inside `act` before the test ends.
    await pass();
  });
});

test('finds an interest by its name, and opens its members', async () => {
  // `findByText` and `userEvent` wait by themselves, so nothing here advances a clock by hand.
  jest.useRealTimers();
  render(<CommunityInterests {...frame} />);
  await screen.findByText('1 member');
  expect(screen.getByText('+228')).toBeOnTheScreen();
  const field = screen.getByLabelText(/^Search interests/);
  fireEvent.changeText(field, 'chess');
  expect(screen.queryByText('Hiking')).toBeNull();
  // Matches `Hiking` only if the space and the capitals are ignored.
  fireEvent.changeText(field, ' HIK');
  await userEvent.press(screen.getByRole('button', { name: 'Hiking, 1 member' }));
  expect(go).toHaveBeenCalledWith('community-search', { interest: 'Hiking' });
});
