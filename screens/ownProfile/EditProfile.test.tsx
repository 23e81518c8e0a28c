/*
 * Renders the edit page against spied data calls and checks what the member sees and what a save
 * sends. getMe stands for the server's copy: tests swap its answer halfway to act as another phone
 * or a lost connection, and updateMe records the request. beforeEach puts the default answers
 * back, so a test overrides just what it needs. open returns the unmount function, with which a
 * test leaves the page.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { account } from '@/api/account';
import { requireData } from '@/api/community';
import { pendingReply } from '@/api/fakeFetch';
import * as interestCalls from '@/member-frame/data/interests';
import type { CommunityMe } from '@/member-frame/data/ownProfile';
import * as ownProfile from '@/member-frame/data/ownProfile';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import { pickSmallPhoto } from '@/platform/pickers';
import { meStore } from '@/services/me';
import { answerAlert, collectAlerts } from '@/services/testing/alerts';
import { unsentForms } from '@/services/unsentForms';
import CommunityEditProfile from './EditProfile';
import { birthdayProblem } from './edit/values';

jest.mock('@/platform/pickers', () => ({ pickSmallPhoto: jest.fn() }));

const tag = (label: string) => ({ label, emoji: '', tint: '' });

/**
 * 'Old hobby' is missing from the catalogue that beforeEach answers with, which has just 'Music',
 * so a save must carry a label that has no entry there. photos and photoIds match by position:
 * '/1.jpg' has id 71 and '/2.jpg' has id 72.
 */
const JANE: CommunityMe = {
  name: 'Jane',
  username: '@jane',
  bio: 'Hello',
  headline: 'Hiker',
  interestTags: [tag('Old hobby'), tag('Music')],
  gender: 'female',
  goal: 'travel',
  profileVisibility: 'nobody',
  showLocation: 'country',
  showAge: false,
  city: 'Thika',
  country: 'Kenya',
  work: 'Nurse',
  education: '',
  dob: '',
  age: 31,
  photos: ['/1.jpg', '/2.jpg'],
  photoIds: [71, 72],
};

const alerts = collectAlerts();

const getMe = jest.spyOn(ownProfile, 'getMe');
const updateMe = jest.spyOn(ownProfile, 'updateMe');
const refresh = jest.spyOn(meStore, 'refresh');

beforeEach(() => {
  for (const spy of [getMe, updateMe, refresh]) spy.mockReset();
  updateMe.mockResolvedValue({});
  refresh.mockResolvedValue(undefined);
  getMe.mockResolvedValue(JANE);
  jest
    .spyOn(interestCalls, 'listInterests')
    .mockResolvedValue([interestCalls.toInterest({ id: 1, label: 'Music' })]);
  jest.mocked(pickSmallPhoto).mockResolvedValue('the photo');
});

const back = jest.fn();
/**
 * step identifies the place in the history. Passing the same object to two calls acts as coming
 * back to the same page, while the default is a new object, so a new visit. back is cleared here,
 * so its count starts at zero.
 */
async function open(step = {}) {
  back.mockClear();
  const { unmount } = render(
    <HistoryStep value={step}>
      <CommunityEditProfile onBack={back} />
    </HistoryStep>,
  );
  await act(async () => undefined);
  return unmount;
}

const press = (name: string) =>
  act(async () => void fireEvent.press(screen.getByRole('button', { name })));
const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);

test('keeps unsaved text when the member comes back, and shows what was saved elsewhere', async () => {
  account.setMember(11);
  const step = {};
  const leave = await open(step);
  type('Bio', 'Loves the hills');
  leave();
  // The name changes on the server while the page is closed. It wasn't typed here, so the new one
  // must show, while the typed bio stays.
  getMe.mockResolvedValue({ ...JANE, name: 'Jane Wanjiru' });
  const leaveAgain = await open(step);
  expect(screen.getByLabelText('Bio')).toHaveProp('value', 'Loves the hills');
  expect(screen.getByLabelText('Name')).toHaveProp('value', 'Jane Wanjiru');

  let save = () => {};
  updateMe.mockReturnValue(new Promise((done) => (save = () => done({}))));
  await press('Save profile');
  leaveAgain();
  // The server now has the saved bio and the first name again. If the draft had kept more than the
  // typed bio, the earlier name would show up here.
  getMe.mockResolvedValue({ ...JANE, bio: 'Loves the hills' });
  await act(async () => save());
  await open(step);
  expect(screen.getByLabelText('Bio')).toHaveProp('value', 'Loves the hills');
  expect(screen.getByLabelText('Name')).toHaveProp('value', JANE.name);
});

test('keeps unsaved text after a restart, and shows what was saved elsewhere', async () => {
  account.setMember(11);
  const leave = await open();
  type('Bio', 'Loves the hills');
  // The round trip through JSON copies the drafts and shows that they survive as plain data. It
  // has to happen before the sign-out below empties the store.
  const stored = Object.entries(JSON.parse(JSON.stringify(unsentForms.store.get())));
  leave();
  // The sign-out deletes the text, so this puts back what the phone had when the app ended.
  account.setMember(undefined);
  account.setMember(11);
  for (const [name, draft] of stored) await unsentForms.keep(name, draft);
  getMe.mockResolvedValue({ ...JANE, name: 'Jane Wanjiru', interestTags: [tag('Music')] });
  await open();
  expect(screen.getByLabelText('Bio')).toHaveProp('value', 'Loves the hills');
  expect(screen.getByLabelText('Name')).toHaveProp('value', 'Jane Wanjiru');
  expect(screen.getByText('1 selected')).toBeOnTheScreen();
});

test('asks before leaving only if something was typed, also while the profile loads again', async () => {
  const step = {};
  const leave = await open(step);
  leave();
  // This load never finishes, so the page has no profile to compare with. Nothing was typed, so it
  // must let the member go without asking.
  getMe.mockReturnValue(new Promise(() => {}));
  const leaveAgain = await open(step);
  await press('Go back');
  expect(back).toHaveBeenCalledTimes(1);
  leaveAgain();
  getMe.mockResolvedValue(JANE);
  await open(step);
  type('Bio', 'Loves the hills');
  await press('Go back');
  expect(back).not.toHaveBeenCalled();
  expect(alerts).toMatchObject([{ title: 'Discard changes?' }]);
});

test('sends the whole profile, including parts without a field, and goes back', async () => {
  await open();
  type('Name', ' Jane Doe ');
  await press('Save profile');
  expect(updateMe.mock.calls).toEqual([
    [
      {
        first_name: 'Jane Doe',
        bio: 'Hello',
        headline: 'Hiker',
        interests: ['Old hobby', 'Music'],
        username: 'jane',
        gender: 'female',
        goal: 'travel',
        profile_visibility: 'nobody',
        show_location: 'country',
        show_age: false,
        city: 'Thika',
        country: 'Kenya',
        work: 'Nurse',
        education: '',
      },
    ],
  ]);
  expect([back, refresh].map((called) => called.mock.calls.length)).toEqual([1, 1]);
});

test('keeps what another phone has changed since, and sends what was changed here', async () => {
  await open();
  const interestTags = [tag('Music'), tag('Films')];
  const elsewhere = { name: 'Jane Wanjiru', showAge: true, work: 'Midwife', interestTags };
  // Set after the page has loaded, so the save has to read the profile again to see it. The
  // interests merge in three ways: the page loaded 'Old hobby' and 'Music', the server now has
  // 'Music' and 'Films', and 'Music' was deselected here. That leaves 'Films', since 'Old hobby'
  // was removed elsewhere.
  getMe.mockResolvedValue({ ...JANE, ...elsewhere });
  type('Bio', 'Loves the hills');
  await press('Music');
  await press('Save profile');
  expect(updateMe.mock.lastCall?.[0]).toMatchObject({
    first_name: 'Jane Wanjiru',
    show_age: true,
    work: 'Midwife',
    bio: 'Loves the hills',
    interests: ['Films'],
  });
});

describe('never clears the profile', () => {
  test.each([
    ['during a slow load', () => new Promise<CommunityMe>(() => undefined)],
    ['after a failure', () => Promise.reject(new Error('Connection lost.'))],
    ['after a reply without a profile', () => requireData(Promise.resolve({}), 'your profile')],
  ])('%s', async (_, answer) => {
    getMe.mockImplementation(answer);
    await open();
    await press('Save profile');
    expect(updateMe).not.toHaveBeenCalled();
    expect(screen.getByLabelText('Name').props.editable).toBe(false);
  });

  test('doesn’t send what an incomplete reply left out', async () => {
    getMe.mockResolvedValue({ name: 'Jane', showLocation: 'hidden' });
    jest.spyOn(ownProfile, 'addMyPhoto').mockResolvedValue({ id: 0, gallery: [] });
    await open();
    await press('Add a photo');
    type('Bio', 'New');
    await press('Save profile');
    // This names the whole request. The bio is there because it was typed, the name and the
    // location because the reply had them. Sending blanks for the missing parts would overwrite
    // what the server has.
    expect(updateMe.mock.calls).toEqual([
      [{ first_name: 'Jane', bio: 'New', show_location: 'hidden' }],
    ]);
  });

  test('trying again after a failure fills the form', async () => {
    getMe.mockRejectedValueOnce(new Error('Connection lost.'));
    await open();
    expect(screen.getByText('Connection lost.')).toBeOnTheScreen();
    await press('Try again');
    expect(screen.getByDisplayValue('Jane')).toBeOnTheScreen();
  });
});

test('adding a photo fills the form if the first load failed, and keeps what is typed', async () => {
  getMe.mockRejectedValueOnce(new Error('Connection lost.'));
  const add = jest.spyOn(ownProfile, 'addMyPhoto');
  add.mockResolvedValue({ id: 73, gallery: ['/1.jpg', '/2.jpg', '/3.jpg'] });
  await open();
  await press('Add a photo');
  expect(screen.getByDisplayValue('Jane')).toBeOnTheScreen();

  // Holds the upload back, so that the name is typed while it runs. The profile then can't be read
  // again, so the count of 3 has to come from the gallery in the reply, and the failed read must
  // not raise an alert.
  const photoReply = pendingReply<{ id: number; gallery: string[] }>();
  add.mockReturnValue(photoReply.promise);
  await press('Add a photo');
  type('Name', 'Janet');
  getMe.mockRejectedValue(new Error('Connection lost.'));
  await act(async () => photoReply.answer({ id: 73, gallery: ['/1.jpg', '/2.jpg', '/3.jpg'] }));
  expect(screen.getByDisplayValue('Janet')).toBeOnTheScreen();
  expect(screen.getByText('3/6 photos')).toBeOnTheScreen();
  expect(alerts).toEqual([]);
});

test('removes photos by their ids, even if the profile can’t be loaded again', async () => {
  const remove = jest.spyOn(ownProfile, 'removeMyPhoto').mockResolvedValue(undefined);
  await open();
  getMe.mockRejectedValue(new Error('Connection lost.'));
  const answer = async (text: string) => {
    await press('Remove photo 1');
    await answerAlert(alerts, text);
  };
  await answer('Cancel');
  expect(remove).not.toHaveBeenCalled();
  await answer('Remove');
  await answer('Remove');
  // 'Remove photo 1' is pressed for both. After the first removal '/2.jpg' moves to place 1, and
  // its id 72 has to move with it although the profile can't be read. The three alerts are the
  // three questions, so no error was shown.
  expect(remove.mock.calls).toEqual([[71], [72]]);
  expect(alerts).toHaveLength(3);
});

test('stays on the page and keeps the changes after a refusal', async () => {
  updateMe.mockRejectedValue(new Error('That username is taken.'));
  await open();
  type('Username', 'amina');
  await press('Save profile');
  expect(alerts).toMatchObject([{ title: 'Could not save', message: 'That username is taken.' }]);
  expect(screen.getByDisplayValue('amina')).toBeOnTheScreen();
  expect(back).not.toHaveBeenCalled();
});

test('asks before it discards a name that was changed back during the save', async () => {
  const { promise, answer } = pendingReply<Record<string, unknown>>();
  updateMe.mockReturnValue(promise);
  await open();
  type('Name', 'Janet');
  await press('Save profile');
  // The server is being sent 'Janet' while the field goes back to 'Jane'. Compared with the
  // profile as first loaded nothing has changed, but compared with what was saved it has, so
  // leaving must ask.
  type('Name', 'Jane');
  await act(async () => answer({}));
  await press('Go back');
  expect(alerts).toMatchObject([{ title: 'Discard changes?' }]);
  expect(back).not.toHaveBeenCalled();
});

test('explains at the fields why nobody can have a name, except for names from before', async () => {
  getMe.mockResolvedValue({ ...JANE, name: 'Brivano Nairobi' });
  await open();
  type('Username', 'brivano_jane');
  await press('Save profile');
  // One message, at the username. The loaded name has the same word in it, but it wasn't changed,
  // so it doesn't block the save.
  expect(screen.getAllByText(/belongs to Brivano/)).toHaveLength(1);
  expect(updateMe).not.toHaveBeenCalled();
  type('Username', 'jane_w');
  await press('Save profile');
  expect(updateMe).toHaveBeenCalledTimes(1);
});

test('doesn’t send an invalid date of birth', async () => {
  getMe.mockResolvedValue({ ...JANE, dob: '31/12/1999' });
  await open();
  await press('Save profile');
  expect(updateMe).not.toHaveBeenCalled();
  expect(alerts).toHaveLength(1);

  // A fixed time keeps the age limit from moving. Born on this day 18 years earlier passes, and
  // one day later is too young. A 29 February in a year without one and a month without its
  // leading zero are problems, and an empty date isn't.
  const now = Date.parse('2026-03-05T10:00:00Z');
  const problems = ['2008-03-05', '2008-03-06', '2001-02-29', '1999-1-2', ''].map((dob) =>
    Boolean(birthdayProblem(dob, now)),
  );
  expect(problems).toEqual([false, true, true, true, false]);
});
