/*
 * Runs the account settings pages against a mocked `api` and checks what they send to the server.
 * The spies in `read` answer the loads and those in `save` record the saves; `open`, `press`,
 * `flip` and `type` act as the member, and `lastSaves` reads back what was sent. The table-driven
 * block holds the rules that the three forms share, while the later tests cover one page or
 * function each. Replies are reset before each test, so a test changes only the ones that matter
 * to it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { api } from '@/api/backend';
import { profileUrl } from '@/member-frame/data/networks';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import { Toggle } from '@/platform/Toggle';
import { collectAlerts } from '@/services/testing/alerts';
import { unsentForms } from '@/services/unsentForms';
import { Unconfirmed } from '@/utils/failure';
import NotificationPrefs from './NotificationPrefs';
import PrivacyPrefs from './PrivacyPrefs';
import Settings from './Settings';
import SocialProfile from './SocialProfile';

// Wraps the real component in a mock function, so that the switches still work while their renders
// can be counted. `clearAllMocks` empties the recorded calls but keeps this implementation.
jest.mock('@/platform/Toggle', () => {
  const actual = jest.requireActual<typeof import('@/platform/Toggle')>('@/platform/Toggle');
  return { Toggle: jest.fn(actual.Toggle) };
});

const read = {
  prefs: jest.spyOn(api, 'getNotificationPrefs'),
  links: jest.spyOn(api, 'getSocialProfile'),
};
/**
 * The keys matter: `lastSaves` reports under them, and the expected saves in the tables below use
 * the same ones.
 */
const save = {
  notifications: jest.spyOn(api, 'saveNotificationPrefs'),
  channels: jest.spyOn(api, 'saveCommPrefs'),
  privacy: jest.spyOn(api, 'savePrivacyPrefs'),
  pool: jest.spyOn(api, 'saveTalentPoolPrefs'),
  links: jest.spyOn(api, 'saveSocialProfile'),
};
const success = { success: true };

/**
 * `notif_gifts` occurs twice with different values, to show which group wins. The `is_new` entries
 * stand for settings that the app has no switch for, and a save must send them back unchanged.
 */
const PREFS = {
  notification: { email_quiz_results: true, notif_gifts: true, push_enabled: true, is_new: 1 },
  activity: { notif_gifts: false, notif_tasks: true },
  comm: { comm_email_enabled: true, comm_sms_enabled: true, comm_whatsapp_enabled: true },
  privacy: { public_profile: true, is_new: 2 },
  talent_pool: {
    open_to_opportunities: true,
    work_types: ['freelance', 'is_new'],
    work_modes: ['hybrid', 'remote'],
  },
};
const LINKS = {
  social_tiktok: '@amina',
  social_instagram: '',
  social_x: '',
  social_facebook: 'https://facebook.com/amina',
  social_youtube: '',
  social_linkedin: '',
};

beforeEach(() => {
  jest.clearAllMocks();
  read.prefs.mockResolvedValue(PREFS);
  read.links.mockResolvedValue(LINKS);
  // Each save succeeds unless a test says otherwise. `clearAllMocks` leaves replies in place, so
  // they must be set here again to undo what the previous test chose.
  for (const spy of Object.values(save)) spy.mockResolvedValue(success);
});

const alerts = collectAlerts();
const onBack = jest.fn();

type Page = ComponentType<{ onNavigate: () => void; onBack: () => void }>;

/**
 * `step` stands for one entry in the member's history. Opening a page twice with the same object
 * means coming back to it, while the default creates a new object for each call and so a fresh
 * visit. The empty `act` lets the load finish before the test goes on.
 */
async function open(Prefs: Page, step = {}) {
  const { unmount } = render(
    <HistoryStep value={step}>
      <Prefs onNavigate={() => {}} onBack={onBack} />
    </HistoryStep>,
  );
  await act(async () => {});
  return unmount;
}
/**
 * The callback is async so that `act` also waits for the promises that a press starts, such as a
 * save and the update after it. `getByRole` throws if there is no such button, which makes each
 * press a check as well.
 */
const press = (name: string | RegExp) =>
  act(async () => fireEvent.press(screen.getByRole('button', { name })));
const flip = (label: string, isOn: boolean) =>
  act(async () => fireEvent(screen.getByLabelText(label), 'valueChange', isOn));
const type = (label: string, typed: string) =>
  act(async () => fireEvent.changeText(screen.getByLabelText(label), typed));

/**
 * Maps each save that was called to the first argument of its latest call. Saves that were never
 * called are left out, so `{}` proves that nothing was sent, and `{ privacy: … }` that the talent
 * pool wasn't.
 */
const lastSaves = () =>
  Object.fromEntries(
    Object.entries(save).flatMap(([name, { mock }]) =>
      mock.calls.length ? [[name, mock.lastCall?.[0]]] : [],
    ),
  );

/**
 * Merged in the same order as in `readDelivery`: `activity` comes last, so `notif_gifts` is false.
 */
const NOTIFICATIONS = { ...PREFS.notification, ...PREFS.activity };

// Each row gives a page, its load and texts, one change by the member, and the complete saves that
// must follow from it. The expected saves contain the untouched values too, because the pages send
// whole groups and not only the difference.
describe.each([
  [
    'notification preferences',
    NotificationPrefs as Page,
    { load: read.prefs, problem: 'Could not load your preferences.', button: 'Save preferences' },
    () => flip('SMS', false),
    { notifications: NOTIFICATIONS, channels: { ...PREFS.comm, comm_sms_enabled: false } },
  ],
  [
    'privacy',
    PrivacyPrefs as Page,
    { load: read.prefs, problem: 'Could not load preferences', button: 'Save Settings' },
    () => flip('Quiz history', true),
    { privacy: { ...PREFS.privacy, quiz_history: true }, pool: PREFS.talent_pool },
  ],
  [
    'social profiles',
    SocialProfile as Page,
    { load: read.links, problem: 'Could not load your profiles.', button: 'Save changes' },
    () => type('X (Twitter)', ' amina '),
    { links: { ...LINKS, social_x: 'amina' } },
  ],
])('%s', (_, Prefs, { load, problem, button }, change, expectedSaves) => {
  // The three ways in which a load can fail: no answer, an answer that says no, and one without
  // any known content. The last must not pass for "nothing chosen yet", or a save would overwrite
  // settings that the member never saw.
  test.each([
    ['a lost load', new Unconfirmed('No connection.')],
    ['a refusal', { success: false, error: 'Not now.' }],
    ['an empty reply', {}],
  ])('after %s, nothing can be saved until everything has loaded', async (_case, reply) => {
    // The `Once` variants spoil only the first load, so "Try again" gets the normal reply from
    // `beforeEach`.
    if (reply instanceof Error) load.mockRejectedValueOnce(reply);
    else load.mockResolvedValueOnce(reply);
    await open(Prefs);
    screen.getByText(problem);
    await press(button);
    expect(screen.queryByRole('switch')).toBeNull();
    expect(lastSaves()).toEqual({});

    await press('Try again');
    await change();
    await press(button);
    expect(lastSaves()).toEqual(expectedSaves);
    screen.getByText(/were saved\.|Settings saved\./);
  });

  test('keeps unsaved changes when the member comes back', async () => {
    // One object for all three visits, as the page finds the unsaved changes again by it.
    const step = {};
    const leave = await open(Prefs, step);
    await change();
    leave();
    const leaveAgain = await open(Prefs, step);
    await press(button);
    expect(lastSaves()).toEqual(expectedSaves);
    leaveAgain();
    // Only the recorded calls go; the replies stay. The mocked server still returns the old
    // values, so a third visit that sent the change again would be using a leftover that the save
    // should have removed.
    jest.clearAllMocks();
    await open(Prefs, step);
    await press(button);
    expect(lastSaves()).not.toEqual(expectedSaves);
  });

  test('asks before the member leaves unsaved changes', async () => {
    // The pages name their back button differently. The anchors keep "Settings" from matching
    // "Save Settings" as well.
    const back = /^(Back|Settings)$/;
    await open(Prefs);
    await change();
    await press(back);
    expect(alerts).toMatchObject([{ title: 'Discard changes?' }]);
    expect(onBack).not.toHaveBeenCalled();
    await press(button);
    await press(back);
    expect(onBack).toHaveBeenCalledTimes(1);
  });

  test('keeps refused changes on the page, and sends all of them again', async () => {
    // Refuses only the last request of the page. Where there are two, such as `notifications` and
    // `channels`, the first one succeeds, and the next attempt must still send both.
    const last = Object.keys(expectedSaves).at(-1) as keyof typeof save;
    save[last].mockResolvedValueOnce({ success: false, error: 'Please wait a minute.' });
    await open(Prefs);
    await change();
    await press(button);
    screen.getByText('Please wait a minute.');
    expect(screen.queryByText(/were saved\.|Settings saved\./)).toBeNull();
    // Without this, the calls of the refused attempt would satisfy the check below.
    jest.clearAllMocks();
    await press(button);
    expect(lastSaves()).toEqual(expectedSaves);
  });
});

test('stores typed links on the phone, but no switches, which would look saved after a restart', async () => {
  // Searches the whole store as text, so the checks don't depend on how it is arranged.
  const stored = () => JSON.stringify(unsentForms.store.get());
  const leave = await open(PrivacyPrefs);
  await flip('Public profile', false);
  expect(stored()).not.toContain('public_profile');
  leave();
  await open(SocialProfile);
  await type('TikTok', '@amina.sings');
  expect(stored()).toContain('@amina.sings');
});

test('a save keeps what another phone has changed since', async () => {
  await open(NotificationPrefs as Page);
  await flip('SMS', false);
  const notification = { ...PREFS.notification, email_quiz_results: false };
  const comm = { ...PREFS.comm, comm_email_enabled: false };
  // From here on the server has values that the open page hasn't loaded. The save can contain them
  // only if the page reads the preferences again and applies just the member's own change, here
  // SMS, to the result.
  read.prefs.mockResolvedValue({ ...PREFS, notification, comm });
  await press('Save preferences');
  expect(lastSaves()).toEqual({
    notifications: { ...NOTIFICATIONS, email_quiz_results: false },
    channels: { ...comm, comm_sms_enabled: false },
  });
  // A second save must compare with the state after the first. Email stays off, as the other phone
  // left it, and SMS goes back on.
  await flip('SMS', true);
  await press('Save preferences');
  expect(lastSaves()).toMatchObject({ channels: { ...comm, comm_sms_enabled: true } });
});

test('a save after the member has come back keeps what another phone has changed since', async () => {
  const step = {};
  const leave = await open(PrivacyPrefs, step);
  await flip('Quiz history', true);
  leave();
  const privacy = { ...PREFS.privacy, public_profile: false };
  read.prefs.mockResolvedValue({ ...PREFS, privacy });
  await open(PrivacyPrefs, step);
  await press('Save Settings');
  expect(lastSaves().privacy).toEqual({ ...privacy, quiz_history: true });
  // The member never touched this switch, so it shows the newly loaded value and not the one from
  // the first visit.
  expect(screen.getByLabelText('Public profile').props.value).toBe(false);
});

test.each([
  ['lost', new Unconfirmed('The answer was lost.')],
  ['refused in part', { success: false, error: 'Please wait a minute.' }],
])('the member can undo what was saved by a request that was %s', async (_case, reply) => {
  await open(PrivacyPrefs as Page);
  await flip('Public profile', false);
  // Only the talent pool request fails. The privacy request has gone through, which the next reply
  // from `read.prefs` reflects.
  if (reply instanceof Error) save.pool.mockRejectedValueOnce(reply);
  else save.pool.mockResolvedValueOnce(reply);
  await press('Save Settings');
  const privacy = { ...PREFS.privacy, public_profile: false };
  read.prefs.mockResolvedValue({ ...PREFS, privacy });
  // The switch is back at the value that the page loaded first, yet the server now holds false.
  // Comparing with the first load alone would find no change and send nothing.
  await flip('Public profile', true);
  await press('Save Settings');
  expect(lastSaves().privacy).toEqual(PREFS.privacy);
  screen.getByText('Settings saved.');
});

test('renders only the changed row again', async () => {
  await open(NotificationPrefs as Page);
  // Drops the renders of the first display, so that only those caused by the flip are counted.
  jest.mocked(Toggle).mockClear();
  await flip('Gifts received', true);
  expect(
    jest.mocked(Toggle).mock.calls.map(([{ accessibilityLabel }]) => accessibilityLabel),
  ).toEqual(['Gifts received']);
});

// The base has email, SMS and WhatsApp on and doesn't mention push. A missing channel counts as
// off, hence 3 in the first row.
test.each([
  [{}, 3, 'Push notifications is off.'],
  [{ comm_push_enabled: true }, 4, 'Every channel is on.'],
  [
    { comm_sms_enabled: false, comm_whatsapp_enabled: false },
    1,
    'SMS, WhatsApp, Push notifications are off.',
  ],
])('counts the channels that are on: %j', async (comm, count, line) => {
  read.prefs.mockResolvedValue({ ...PREFS, comm: { ...PREFS.comm, ...comm } });
  await open(NotificationPrefs as Page);
  screen.getByText(`${count} of 4 delivery channels active`);
  screen.getByText(line);
  await flip('Email', false);
  screen.getByText(`${count - 1} of 4 delivery channels active once you save`);
});

test('“Turn all off” changes only the activity alerts, and a reset sends only the defaults', async () => {
  await open(NotificationPrefs as Page);
  await press('Turn all off');
  await press('Save preferences');
  const { notifications } = lastSaves() as { notifications: object };
  expect(notifications).toMatchObject({ email_quiz_results: true, notif_tasks: false, is_new: 1 });
  // The 12 are the entries of `ACTIVITY`. Switches that are missing from the record aren't
  // counted, as only a real `false` matches.
  expect(Object.values(notifications).filter((on) => on === false)).toHaveLength(12);

  await press('Reset to defaults');
  await press('Save preferences');
  // 12 activity, 4 email and 5 in-app switches, plus `push_enabled`, make 22. `is_new` is no
  // longer among them.
  expect(Object.keys((lastSaves() as { notifications: object }).notifications)).toHaveLength(22);
  expect(lastSaves().channels).toEqual({
    comm_email_enabled: true,
    comm_sms_enabled: false,
    comm_whatsapp_enabled: false,
    comm_push_enabled: false,
  });
});

// One channel that is on is enough for "On". The dash means that the server sent no channels,
// which is different from having them all off.
test.each([
  ['Off', { comm_email_enabled: false, comm_push_enabled: false }],
  ['On', { comm_email_enabled: false, comm_push_enabled: true }],
  ['—', {}],
])('the settings show “%s” for notifications with the channels %j', async (figure, comm) => {
  read.prefs.mockResolvedValue({ success: true, ...PREFS, comm });
  await open(Settings as Page);
  expect(screen.getByLabelText(`Notifications: ${figure}`)).toBeOnTheScreen();
});

test('keeps the selected kinds of work while the talent pool is off', async () => {
  await open(PrivacyPrefs as Page);
  await press('Hybrid');
  await press('On-site');
  await flip('Open to opportunities', false);
  expect(screen.queryByText('On-site')).toBeNull();
  await press('Save Settings');
  // Starting from hybrid and remote, the first press removes hybrid and the second adds on-site.
  // Turning the pool off hides the choices but still sends them, including the unknown `is_new`.
  expect(lastSaves().pool).toEqual({
    open_to_opportunities: false,
    work_types: ['freelance', 'is_new'],
    work_modes: ['remote', 'onsite'],
  });
});

test('doesn’t clear the talent pool if the server didn’t send it', async () => {
  // An empty `comm` is enough for the reply to count as an answer, so the page loads, with `pool`
  // undefined.
  read.prefs.mockResolvedValue({ comm: {} });
  await open(PrivacyPrefs as Page);
  await flip('Quiz history', true);
  await press('Save Settings');
  expect(lastSaves()).toEqual({ privacy: { quiz_history: true } });
});

test('members without any saved settings can start, although the server sends none', async () => {
  read.prefs.mockResolvedValue(success);
  read.links.mockResolvedValue(success);
  await open(PrivacyPrefs as Page);
  await flip('Quiz history', true);
  await press('Save Settings');
  await open(SocialProfile as Page);
  await type('TikTok', '@amina');
  await press('Save changes');
  const links = { ...LINKS, social_facebook: '' };
  expect(lastSaves()).toEqual({ privacy: { quiz_history: true }, links });
});

test('links can be saved while there are changes, or after a lost reply', async () => {
  await open(SocialProfile as Page);
  const isOff = () => screen.getByRole('button', { name: 'Save changes' }).props['aria-disabled'];
  await type('TikTok', ' @amina');
  screen.getByText('No unsaved changes.');
  await type('TikTok', '');
  screen.getByText('1 of 6 profiles added');

  save.links.mockRejectedValueOnce(new Unconfirmed('The answer was lost.'));
  await press('Save changes');
  await press('Discard changes');
  expect(screen.getByLabelText('TikTok').props.value).toBe('@amina');
  expect(isOff()).not.toBe(true);
  await press('Save changes');
  expect(lastSaves().links).toEqual(LINKS);
  screen.getByText('No unsaved changes.');
});

// Blank entries give no address, a leading @ is dropped, and complete web addresses stay as typed.
// Other entries are appended to the network's address, so a foreign scheme such as `javascript:`
// ends up as part of the path.
test.each([
  ['  ', undefined],
  [' @amina ', 'https://net/amina'],
  ['@', 'https://net/'],
  ['HTTPS://x.com/a', 'HTTPS://x.com/a'],
  ['www.facebook.com/amina', 'https://www.facebook.com/amina'],
  ['amina.cooks', 'https://net/amina.cooks'],
  ['javascript:alert(1)', 'https://net/javascript:alert(1)'],
])('"%s" opens %s', (entry, address) => {
  expect(profileUrl(entry, 'https://net/')).toBe(address);
});
