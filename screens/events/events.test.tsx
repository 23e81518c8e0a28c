/*
 * Tests the event pages, the sharing of an event and the parts of the discussion. Most tests
 * replace the data calls with spies, render a whole page through open and then work with it as a
 * member would, finding controls by their accessible names. The defaults set before each test
 * describe one event and its 20 attendees, and a test overrides what it needs before it opens a
 * page. The last tests use a real OpenConversation and watch the socket below it.
 */
import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { AccountChanged, account } from '@/api/account';
import { chatSocket } from '@/api/chatSocket';
import * as service from '@/api/community';
import * as photoCalls from '@/member-frame/data/eventPhotos';
import * as eventCalls from '@/member-frame/data/events';
import * as ownProfile from '@/member-frame/data/ownProfile';
import type { CommunityPerson } from '@/member-frame/data/people';
import * as peopleCalls from '@/member-frame/data/people';
import { pickSmallPhotos } from '@/platform/pickers';
import { openShareSheet } from '@/platform/share';
import { DISCUSSION, OpenConversation } from '@/services/chat/conversation';
import type { ThreadMessage } from '@/services/chat/threadMessage';
import { collectAlerts } from '@/services/testing/alerts';
import { Unconfirmed } from '@/utils/failure';
import type { ScreenProps } from '@/utils/routes';
import CommunityEventAttendees from './Attendees';
import CommunityEventDiscussion from './Discussion';
import { Composer } from './discussion/Composer';
import { Post } from './discussion/Post';
import CommunityEvent from './Event';
import { shareEvent } from './event';
import CommunityEventGallery from './Gallery';
import CommunityEventItinerary from './Itinerary';
import CommunityEventJoin from './Join';

// Jest moves these mocks above the imports, so the pages already receive the replaced functions
// when they load.
jest.mock('@/platform/share', () => ({ openShareSheet: jest.fn(async () => 'closed') }));
jest.mock('@/platform/pickers', () => ({
  pickSmallPhotos: jest.fn(),
}));

/**
 * PLAN has the shape that toEvent takes, and HIKE is the result. Tests that change the days start
 * from PLAN, so that the conversion is tested too, while others spread changes over HIKE.
 */
const PLAN = { id: 12, title: 'Hike', going: 17, interested: 2, capacity: 20 };
const HIKE = eventCalls.toEvent(PLAN);

/**
 * Ids start at 100 or 200, so the two groups don't overlap. Names run backwards from Z (character
 * code 90), so the order in which they are sent is the reverse of the order by name, and a test
 * can tell the two apart.
 */
const people = (count: number, state: 'going' | 'interested'): CommunityPerson[] =>
  Array.from({ length: count }, (_, index) =>
    peopleCalls.toPerson({
      id: (state === 'going' ? 100 : 200) + index,
      name: `${state} ${String.fromCharCode(90 - index)}`,
      photo: '/face.jpg',
      state,
    }),
  );

const alerts = collectAlerts();

let getEvent: jest.SpyInstance;
let rsvp: jest.SpyInstance;
beforeEach(() => {
  // spyOn returns the existing spy if the method is already replaced, so mockReset is needed to
  // drop the calls and answers left by an earlier test.
  getEvent = jest.spyOn(eventCalls, 'getEvent').mockReset().mockResolvedValue(HIKE);
  rsvp = jest.spyOn(eventCalls, 'rsvpEvent').mockReset();
  // No suggestions by default, so the attendees page shows no cards that a test hasn't asked for.
  jest.spyOn(peopleCalls, 'getSuggestedPeople').mockReset().mockResolvedValue([]);
  jest
    .spyOn(eventCalls, 'getEventAttendees')
    .mockReset()
    .mockResolvedValue({
      going: people(15, 'going'),
      interested: people(5, 'interested'),
      goingTotal: 15,
      interestedTotal: 5,
      title: '',
      hostName: '',
    });
});

type Page = ComponentType<Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>>;

/**
 * The id is a string by default, as in an address, while the tests expect the number 12 in
 * requests and navigation. The returned mock records where the page wanted to go.
 */
async function open(Page: Page, params: object = { id: '12' }) {
  const go = jest.fn();
  render(<Page params={{ ...params }} onNavigate={go} onBack={() => undefined} />);
  // Lets the promises of the replaced calls settle, so that the page has its data before the test
  // looks at it.
  await act(async () => undefined);
  return go;
}

const button = (name: string) => screen.getByRole('button', { name });
const press = (name: string) => userEvent.press(button(name));
/**
 * Takes the oldest alert off the list and presses its second button. Later checks of alerts
 * therefore see just what came after the question.
 */
const agree = () => act(async () => alerts.shift()?.buttons[1]?.onPress?.());

test.each<[string, Page]>([
  ['the overview', CommunityEvent],
  ['joining', CommunityEventJoin],
  ['the programme', CommunityEventItinerary],
  ['the attendees', CommunityEventAttendees],
  ['the discussion', CommunityEventDiscussion],
  ['the photos', CommunityEventGallery],
])('%s sends no requests without an event', async (_, Page) => {
  const calls = [
    getEvent,
    eventCalls.getEventAttendees,
    jest.spyOn(eventCalls, 'openEventDiscussion').mockReset(),
    jest.spyOn(photoCalls, 'getEventPhotos').mockReset(),
  ];
  // A missing id and "abc" both become NaN and then 0 in eventIdIn, so all three cases end in the
  // error that requireEventId throws.
  for (const params of [{}, { id: 0 }, { id: 'abc' }]) {
    await open(Page, params);
    expect(screen.getByText('No event was specified.')).toBeOnTheScreen();
    // There is no event to go back to, so the error must not offer that button.
    expect(screen.queryByRole('button', { name: 'Back to the event' })).toBeNull();
    screen.unmount();
  }
  // Checked after the loop, so it covers all three sets of params.
  for (const call of calls) expect(call).not.toHaveBeenCalled();
});

test('can try again to open a discussion', async () => {
  getEvent.mockResolvedValue(HIKE);
  const ask = jest.spyOn(eventCalls, 'openEventDiscussion');
  // Rejects every time, not once, so the retry fails as well. The two calls are the first opening
  // and the press on "Try again".
  ask.mockReset().mockRejectedValue(new Error('Please try again.'));
  await open(CommunityEventDiscussion);
  expect(button('Back to the event')).toBeOnTheScreen();
  await press('Try again');
  expect(ask).toHaveBeenCalledTimes(2);
});

test('the heart also gives up the member’s place', async () => {
  getEvent.mockResolvedValue({ ...HIKE, myState: 'going' });
  await open(CommunityEvent);
  expect(screen.getByText('+9', { includeHiddenElements: true })).toBeOnTheScreen();
  // The first removal is refused. That the same button can be pressed again below shows that the
  // member's place was kept.
  rsvp.mockRejectedValueOnce(new Error('Not now.'));
  await press('Remove interest');
  rsvp.mockResolvedValueOnce({ ...HIKE, going: 16 });
  await press('Remove interest');
  // Both requests send null, which gives up the response altogether instead of lowering it from
  // going to interested.
  expect(rsvp.mock.calls).toEqual([
    [12, null],
    [12, null],
  ]);
  expect(button('Mark interested')).toBeOnTheScreen();
  expect(button('Join event')).toBeOnTheScreen();
  // The number comes from the reply, which says 16 where the event had 17.
  expect(screen.getByText('Going (16)')).toBeOnTheScreen();
  expect(alerts).toEqual([]);
});

test.each([
  ['the overview', CommunityEvent],
  ['the programme', CommunityEventItinerary],
  ['joining', CommunityEventJoin],
])('%s of an event that is over links to its photos, and offers no place', async (_, Page) => {
  // The member has attended, yet the pages must not offer to join, cancel or mark interest, which
  // the pattern below checks in any letter case.
  getEvent.mockResolvedValue({ ...HIKE, isOver: true, myState: 'attended' });
  const go = await open(Page);
  expect(screen.getByText('This event is over.')).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: /Join|going|place|interest/i })).toBeNull();
  await press('See the photos');
  expect(go).toHaveBeenCalledWith('community-event-gallery', { id: 12 });
});

test.each([
  ['the programme', CommunityEventItinerary, 'You are going'],
  ['joining', CommunityEventJoin, 'Cancel your place'],
])('on %s, a member who has already arrived counts as going', async (_, Page, words) => {
  // The event isn't over here: "attended" alone has to count as having a place.
  getEvent.mockResolvedValue({ ...HIKE, myState: 'attended' });
  await open(Page);
  expect(button(words)).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: /^Join/ })).toBeNull();
});

// The first case joins venue and city with a comma, puts the time before them and the title on the
// line above. The second has none of these details, and expects no empty line or stray separator
// in their place.
test.each([
  [
    { when: 'Sat · 8:00', venue: 'Karura', city: 'Nairobi' },
    'Hike\nSat · 8:00 · Karura, Nairobi\n\nhttps://backend.test/community/event/12',
  ],
  [{}, 'Hike\n\nhttps://backend.test/community/event/12'],
])('shares an event with its known details', (details, message) => {
  shareEvent({ ...HIKE, ...details });
  expect(openShareSheet).toHaveBeenLastCalledWith(message, 'Hike');
});

describe('joining', () => {
  // With a capacity of 20, 17 going leaves 3 and 19 leaves 1, which needs the singular. 25 going
  // must give 0 and not -5, and a capacity of 0 leaves out the number of places.
  test.each([
    [{}, '17 going · 3 spots left'],
    [{ going: 19 }, '19 going · 1 spot left'],
    [{ going: 25 }, '25 going · 0 spots left'],
    [{ capacity: 0 }, '17 going'],
  ])('says how many places are left: %p', async (event, text) => {
    getEvent.mockResolvedValue({ ...HIKE, ...event });
    await open(CommunityEventJoin);
    expect(screen.getByText(text)).toBeOnTheScreen();
  });

  test('opens the event only after the member has got a place', async () => {
    const go = await open(CommunityEventJoin);
    rsvp.mockRejectedValueOnce(new Error('Every place is taken.'));
    await press('Join Hike');
    expect(alerts).toMatchObject([{ title: 'Could not save', message: 'Every place is taken.' }]);
    // A refusal must leave the member on this page, where the same button can be pressed again.
    expect(go).not.toHaveBeenCalled();
    rsvp.mockResolvedValueOnce({ ...HIKE, myState: 'going' });
    await press('Join Hike');
    expect(go.mock.calls).toEqual([['community-event', { id: 12 }]]);
    // Navigation is a mock, so the page is still there after joining and now offers to cancel.
    // Cancelling must not navigate, which the unchanged count of one call shows.
    rsvp.mockResolvedValueOnce({ ...HIKE, myState: null });
    await press('Cancel your place');
    expect(rsvp).toHaveBeenLastCalledWith(12, null);
    expect(button('Join Hike')).toBeOnTheScreen();
    expect(go).toHaveBeenCalledTimes(1);
  });

  test('also opens the event if only the reply was lost', async () => {
    const go = await open(CommunityEventJoin);
    // Real timers are used until the page is open. From here the test moves the clock itself, by
    // five seconds, in which the page has to find out from getEvent that the member did get the
    // place.
    jest.useFakeTimers();
    // Unconfirmed means that the reply was lost, so the request may still have worked. It must not
    // be reported as a refusal.
    rsvp.mockRejectedValueOnce(new Unconfirmed());
    getEvent.mockResolvedValue({ ...HIKE, myState: 'going' });
    fireEvent.press(button('Join Hike'));
    await act(() => jest.advanceTimersByTimeAsync(5_000));
    jest.useRealTimers();
    expect(go.mock.calls).toEqual([['community-event', { id: 12 }]]);
    expect(alerts).toEqual([]);
  });
});

test('shows one day of the programme or all, and keeps the day when the member responds', async () => {
  const days = [1, 2, 3].map((day) => ({
    day,
    label: `Day ${day}`,
    items: [{ id: day, title: `Walk ${day}` }],
  }));
  getEvent.mockResolvedValue(eventCalls.toEvent({ ...PLAN, days }));
  await open(CommunityEventItinerary);
  // Returns the titles in the order shown, so that one comparison checks both which days are
  // visible and their order.
  const walks = () => screen.queryAllByText(/^Walk/).map(({ props }) => props.children);
  expect(walks()).toEqual(['Walk 1']);
  await userEvent.press(screen.getByRole('tab', { name: 'Day 3' }));
  // The reply is a new event object with equal days. The chosen day has to survive the
  // replacement.
  rsvp.mockResolvedValueOnce(eventCalls.toEvent({ ...PLAN, days, myState: 'interested' }));
  await press('Mark interested');
  expect(walks()).toEqual(['Walk 3']);
  await press('Show the full itinerary');
  expect(walks()).toEqual(['Walk 1', 'Walk 2', 'Walk 3']);
  // The second press turns the full list off and returns to the first day, not to Day 3, which was
  // chosen before.
  await press('Show the full itinerary');
  expect(walks()).toEqual(['Walk 1']);
  screen.unmount();

  // Days can also be null, in which case the page still has to show its heading.
  getEvent.mockResolvedValue(eventCalls.toEvent({ ...PLAN, days: null }));
  await open(CommunityEventItinerary);
  expect(screen.getByText('ITINERARY')).toBeOnTheScreen();
});

test('shows twelve attendees first, filters and sorts them, and suggests others', async () => {
  const stranger = peopleCalls.toPerson({ id: 7, name: 'Amina', mutual: 1 });
  jest.mocked(peopleCalls.getSuggestedPeople).mockResolvedValue([stranger]);
  await open(CommunityEventAttendees);
  // The pattern is case-sensitive and needs a lower-case state and a space, so it matches the
  // attendees' names but neither the "Going (15)" chip nor the suggested person.
  const names = () =>
    screen.queryAllByText(/^(going|interested) ./).map((one) => one.props.children);
  expect(names()).toHaveLength(12);
  await press('See all 20');
  expect(names()).toHaveLength(20);
  await userEvent.press(screen.getByRole('tab', { name: 'Interested (5)' }));
  expect(names()[0]).toBe('interested Z');
  // Five people are fewer than the twelve shown at first, so there is nothing to fold away.
  expect(screen.queryByRole('button', { name: 'Show fewer' })).toBeNull();
  await press('Sorted by most recent. Change.');
  // The five names run from Z down to V as sent, so V comes first once they are sorted by name.
  expect(names()[0]).toBe('interested V');

  const [filters] = jest.mocked(peopleCalls.getSuggestedPeople).mock.lastCall ?? [];
  expect(filters?.limit).toBe(10);
  // All 15 + 5 attendees are excluded, so nobody on the list is also suggested.
  expect(filters?.exclude_ids).toHaveLength(20);
  expect(screen.getByText('1 mutual connection')).toBeOnTheScreen();
  // Replaced at the lower level of callCommunity, so the code that makes the follow request is run
  // as well.
  jest.spyOn(service, 'callCommunity').mockResolvedValueOnce({ isFollowing: true });
  await press('Follow Amina');
  expect(button('Unfollow Amina')).toBeOnTheScreen();
});

describe('the photos', () => {
  const wall = { total: 1, members: 1, title: 'Hike', city: 'Nairobi', country: '' };
  // Runs after the outer beforeEach, so the event and attendee defaults also hold here.
  beforeEach(() => {
    jest
      .spyOn(photoCalls, 'getEventPhotos')
      .mockReset()
      .mockResolvedValue({
        ...wall,
        photos: [photoCalls.toPhoto({ id: 3, likes: 4 })],
        image: '',
        canAdd: true,
      });
  });

  test('shows a like at once, removes it if it is refused, and then uses the server’s count', async () => {
    await open(CommunityEventGallery);
    expect(screen.getByText('1 photo')).toBeOnTheScreen();
    // The executor below stores its reject function here, so the test can look at the page while
    // the request is pending and then refuse it.
    let refuse = (_: Error) => {};
    const like = jest.spyOn(photoCalls, 'likePhoto').mockReturnValueOnce(
      new Promise((_, fail) => {
        refuse = fail;
      }),
    );
    await press('Like this photo');
    // The photo starts with 4 likes. It shows 5 while the request is pending and 4 again after the
    // refusal. The accepted like then shows 9 from the reply, not 4 + 1.
    expect(screen.getByText('5')).toBeOnTheScreen();
    await act(async () => refuse(new Error('Not now.')));
    expect(screen.getByText('4')).toBeOnTheScreen();
    expect(alerts).toMatchObject([{ title: 'Could not save', message: 'Not now.' }]);
    like.mockResolvedValueOnce({ likedByMe: true, likes: 9 });
    await press('Like this photo');
    expect(screen.getByText('9')).toBeOnTheScreen();
  });

  test('says how many could not be added, and keeps the others', async () => {
    // The picker returns functions that deliver a photo when called, not the photos themselves.
    const photos = ['1', '2', '3'].map((photo) => async () => photo);
    jest.mocked(pickSmallPhotos).mockResolvedValueOnce(photos);
    // The first two photos fail and the third succeeds, so three calls prove that a failure
    // doesn't stop the rest. The alert gives the reason for the first failure alone.
    const add = jest.spyOn(photoCalls, 'addEventPhoto').mockImplementation(async (_, photo) => {
      if (photo !== '3') throw new Error(`No room for ${photo}.`);
    });
    await open(CommunityEventGallery);
    await press('Add photos to this gallery');
    await agree();
    expect(add).toHaveBeenCalledTimes(3);
    expect(alerts).toMatchObject([
      {
        title: 'Some photos were not added',
        message: '1 added, 2 failed.\n\nNo room for 1.',
      },
    ]);
    // One read when the page opened and one after the photos were added.
    expect(photoCalls.getEventPhotos).toHaveBeenCalledTimes(2);
  });

  test('adds six of eight photos, and says that six is the limit', async () => {
    jest.mocked(pickSmallPhotos).mockResolvedValueOnce(Array(8).fill(async () => '1'));
    const add = jest.spyOn(photoCalls, 'addEventPhoto').mockReset().mockResolvedValue(undefined);
    await open(CommunityEventGallery);
    await press('Add photos to this gallery');
    await agree();
    // Two of the eight are left out, and the one alert that remains after the question states the
    // limit.
    expect(add).toHaveBeenCalledTimes(6);
    expect(alerts).toMatchObject([{ title: '6 at a time' }]);
  });

  test('stops adding photos when another member signs in', async () => {
    jest.mocked(pickSmallPhotos).mockResolvedValueOnce(Array(2).fill(async () => '1'));
    const add = jest
      .spyOn(photoCalls, 'addEventPhoto')
      .mockReset()
      .mockImplementation(async () => {
        // The account changes during the first upload. The second photo must not be sent for the
        // new member, and no alert may appear.
        account.noteSessionChange();
        throw new AccountChanged();
      });
    await open(CommunityEventGallery);
    await press('Add photos to this gallery');
    await agree();
    expect(add).toHaveBeenCalledTimes(1);
    expect(alerts).toEqual([]);
  });

  test('counts a photo with a lost reply as failed only if it isn’t in the gallery', async () => {
    jest
      .mocked(pickSmallPhotos)
      .mockResolvedValueOnce(['1', '2', '3'].map((one) => async () => one));
    jest.spyOn(ownProfile, 'getMe').mockResolvedValue({ name: 'Wanjiku Kamau' });
    await open(CommunityEventGallery);
    // Fetches the default answer, then copies its photos into an array that the replaced call
    // keeps returning. Photos pushed by the uploads therefore show up in the next read.
    const wall = await photoCalls.getEventPhotos(1);
    const photos = [...wall.photos];
    jest.mocked(photoCalls.getEventPhotos).mockImplementation(async () => ({ ...wall, photos }));
    jest.spyOn(photoCalls, 'addEventPhoto').mockImplementation(async (_, photo) => {
      // Photo 1 arrives with a reply, photo 2 is lost entirely, and photo 3 arrives but its reply
      // is lost. Finding photo 3 in the gallery makes it count as added, hence 2 added and 1
      // failed.
      if (photo !== '2')
        photos.push(photoCalls.toPhoto({ id: 90 + Number(photo), by: 'Wanjiku K.' }));
      if (photo !== '1') throw new Unconfirmed('Lost.');
    });
    await press('Add photos to this gallery');
    await agree();
    expect(alerts).toMatchObject([{ message: '2 added, 1 failed.\n\nLost.' }]);
  });
});

test('puts an unsent post back into the field, and clears it if the post has arrived', async () => {
  const send = jest.spyOn(chatSocket, 'send');
  const conversation = new OpenConversation('8', DISCUSSION);
  render(<Composer conversation={conversation} />);
  // Kept from the first render, because screen refers to the Post once that is rendered below.
  const field = screen.getByLabelText('Message');
  await press('What should I bring?');
  expect(send).not.toHaveBeenCalled();
  await press('Send');
  expect(field.props.value).toBe('What should I bring?');
  const [post] = conversation.get().messages;
  expect(post).toMatchObject({ failed: true, clientMessageId: expect.stringMatching(/^evt-/) });
  // A mayFollow of 0 is the edge case: it is falsy but not undefined, so Post has to show that the
  // message may have arrived.
  render(<Post post={{ ...(post as ThreadMessage), mayFollow: 0 }} />);
  expect(screen.getByRole('alert')).toHaveTextContent(/may have arrived/);
  // The copy has the same clientMessageId as the failed post, so it takes that post's place
  // instead of adding a second one. With no unsent post left, the field is cleared.
  await act(async () =>
    conversation.addServerCopy({ id: 5, senderId: 0, clientMessageId: post?.clientMessageId }),
  );
  expect(conversation.get().messages).toHaveLength(1);
  expect(field.props.value).toBe('');
});

test('keeps an unsent post in the field after a restart, where it can be changed or deleted', async () => {
  // The failure arrives as a resolved value with an error in it, not as a rejection.
  jest.spyOn(chatSocket, 'send').mockResolvedValue({ error: { code: 'OFFLINE' } });
  const conversation = new OpenConversation('9', DISCUSSION);
  // The post fails before the Composer is rendered, so the field has to get its text from the
  // conversation alone.
  await conversation.send('Who has a ball?');
  // An unsent photo can only be sent again in the chat.
  const { messages } = conversation.get();
  // The failed photo comes after the failed text. If the Composer didn't skip attachments, the
  // field would show "The pitch".
  const changes = { id: -1, clientMessageId: 'm_1', text: 'The pitch', attachment: { id: -1 } };
  const photo = { ...messages[0], ...changes };
  conversation.set({ ...conversation.get(), messages: [...messages, photo as ThreadMessage] });
  render(<Composer conversation={conversation} />);
  const field = screen.getByLabelText('Message');
  expect(field.props.value).toBe('Who has a ball?');
  fireEvent.changeText(field, 'Who brings a ball?');
  // The first text is removed, or it would be sent automatically once the connection is back.
  expect(conversation.get().messages).toMatchObject([{ text: 'The pitch' }]);
  await press('Send');
  expect(conversation.get().messages).toMatchObject([
    { text: 'The pitch' },
    { text: 'Who brings a ball?' },
  ]);
  // Pressing a phrase counts as a change too: the unsent post is withdrawn, and the phrase is
  // added after its text with a space.
  await press('What should I bring?');
  expect(conversation.get().messages).toMatchObject([{ text: 'The pitch' }]);
  expect(field.props.value).toBe('Who brings a ball? What should I bring?');
  // Emptying the field deletes the draft. The text of the photo, which is still unsent, must not
  // fill the gap.
  fireEvent.changeText(field, '');
  expect(conversation.get().messages).toMatchObject([{ text: 'The pitch' }]);
  expect(field.props.value).toBe('');
});
