/*
 * Checks that settings survive failed loads and lost replies, and that linked accounts and social
 * links show up where they should. The first test takes three pages through the same steps,
 * described in a table, and compares the server's state before and after. Changes stay in place
 * from one page to the next, so each round takes its own copy to compare with. The other two tests
 * follow a Google sign-in in a popup and a link seen by a second member.
 */
import { accountById } from '@/local-server/areas/accounts';
import type { World } from '@/local-server/kernel/world';
import { expect, onTop, openScreen, press, test } from './app';

const WANJIKU = 11;

/** Returns all settings that the three pages could delete by mistake. */
const settingsOf = (world: World) =>
  structuredClone({
    switches: { ...world.state.switches[WANJIKU] },
    pool: world.state.talentPool[WANJIKU],
    links: { ...accountById(world, WANJIKU)?.profile },
  });

type Settings = ReturnType<typeof settingsOf>;

/**
 * Each page has one kind of change: a switch, a button or a field. The read path is the request
 * that fails at first, and isSaved looks for the change in the server's state.
 */
const PAGES = [
  {
    key: 'notification-prefs',
    read: '/api/settings/prefs',
    save: { button: 'Save preferences', path: '/settings/comm-preferences' },
    change: { switch: 'SMS' },
    isSaved: ({ switches }: Settings) => switches.comm_sms_enabled === true,
  },
  {
    key: 'privacy-prefs',
    read: '/api/settings/prefs',
    save: { button: 'Save Settings', path: '/settings/talent-pool' },
    change: { button: 'Remote' },
    // Remote must be added to hybrid. A page that forgot the saved choice would leave only remote.
    isSaved: ({ pool }: Settings) => pool?.work_modes.join() === 'hybrid,remote',
  },
  {
    key: 'social-profile',
    read: '/api/social-profile',
    save: { button: 'Save changes', path: '/api/social-profile/save' },
    change: { field: 'Instagram' },
    isSaved: ({ links }: Settings) => links.social_instagram === '@shiku',
  },
];

const SAVED = /(were|Settings) saved\.$/;

test('keeps all settings if a page can not load them, or if the reply to a change is lost', async ({
  app,
  page,
  local,
}) => {
  const screen = onTop(page);
  const state = () => settingsOf(local.server.world);
  await app.signIn();
  for (const { key, read, save, change, isSaved } of PAGES) {
    const before = state();
    const button = screen.getByRole('button', { name: save.button });
    // The fault must be set before the page opens. Without loaded values, the page may neither
    // offer inputs nor let the member save, or blanks could replace the stored settings.
    await app.local({ faults: [{ path: read, drop: true }] });
    await app.show(key);
    await expect(button).toBeDisabled();
    await expect(screen.getByRole('switch').or(screen.getByRole('textbox'))).toHaveCount(0);
    expect(state()).toEqual(before);

    await app.loseReply(save.path);
    await press(page, 'Try again');
    if (change.switch) await screen.getByRole('switch', { name: change.switch }).click();
    if (change.button) await press(page, change.button);
    if (change.field) await screen.getByRole('textbox', { name: change.field }).fill('@shiku');
    await button.click();
    // The change has reached the server although its reply was lost. The page may not report
    // success yet, and the button must work again for a second try.
    await expect.poll(() => isSaved(state())).toBe(true);
    await expect(button).toBeEnabled();
    await expect(screen.getByText(SAVED)).toHaveCount(0);
    await button.click();
    await expect(screen.getByText(SAVED)).toBeVisible();

    // These values belong to the talent pool but are not changed by any of the three pages, so
    // they must hold after every round.
    expect(state().pool).toMatchObject({ open_to_opportunities: true, work_types: ['part_time'] });
    // Links that existed before must keep their values, while new ones may be added.
    expect(state().links).toMatchObject(before.links);
  }
});

test('connects Google in the browser, after a sign-in there', async ({ app, page }) => {
  await app.signIn();
  await app.show('linked-accounts');
  // The wait starts before the press, as the popup could otherwise open before anything listens
  // for it.
  const popup = page.waitForEvent('popup');
  await press(page, 'Connect Google');
  const browser = await popup;
  await browser.getByLabel('Email or phone number').fill('member@example.com');
  await browser.getByLabel('Password').fill('karibu2026');
  await browser.getByRole('button', { name: 'Continue' }).click();
  await browser.getByText('Zawadi Njoroge').click();
  await expect(browser.getByText('Google is connected')).toBeVisible();
  await browser.close();
  // After a reload, the count can't come from what the page still had in memory.
  await page.reload();
  await app.show('linked-accounts');
  await expect(onTop(page).getByText('1 account linked')).toBeVisible();
});

test('shows the links to a member’s other profiles, to other members too', async ({
  app,
  page,
}) => {
  await app.signIn();
  await app.show('social-profile');
  // The spaces around the name are deliberate input: the profile must still show the link.
  await onTop(page).getByLabel('Instagram', { exact: true }).fill(' @shiku ');
  await press(page, 'Save changes');
  await expect(page.getByText(SAVED)).toBeVisible();
  await press(page, 'Preview');
  await expect(onTop(page).getByRole('link', { name: 'Instagram profile' })).toBeVisible();

  const friend = await app.phoneOf('friend');
  await openScreen(friend, 'community-member', { id: WANJIKU });
  await expect(friend.getByRole('link', { name: 'Instagram profile' })).toBeVisible();
});
