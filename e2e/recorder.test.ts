/*
 * Records video and voice notes with the browser's fake camera and microphone, and interrupts the
 * recordings by a lost connection, a reload, a change of page or a track that ends by itself. The
 * tests wait for the timer on the page before they interrupt, so that there is something to keep.
 * Then they check that the recording can still be played, edited or sent. The last group also
 * wraps the browser's capture methods, so that a test can get hold of the tracks and end them.
 */
import type { Page } from '@playwright/test';
import { expect, onTop, openPage, openScreen, press, test } from './app';
import { fingerOn } from './finger';

/**
 * `var` makes both `tracks` and `window.tracks` known to TypeScript. The array exists only in
 * pages that ran the init script of the last group of tests.
 */
declare global {
  /** Everything that the page has recorded. */
  var tracks: MediaStreamTrack[];
}

test.use({
  // Chromium then makes up the camera and microphone, grants access to them without a prompt, and
  // accepts the capture of the current tab. The other launch options are kept, but `args` replaces
  // any list that was there.
  launchOptions: async ({ launchOptions }, use) => {
    const allowed = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'];
    const args = [...allowed, '--auto-accept-this-tab-capture'];
    await use({ ...launchOptions, args });
  },
});

test('opens the preview after a recording, and uploads the clip', async ({ app, page }) => {
  await app.signIn();
  await page.goto('/recorder');
  await press(page, 'Record');
  // A laptop's window at 200%.
  await page.setViewportSize({ width: 683, height: 325 });
  const start = page.getByRole('button', { name: 'Start', exact: true });
  // Checked before the click, because a click scrolls to the button by itself and would hide that
  // it was out of view.
  await expect(start).toBeInViewport({ ratio: 1 });
  await start.click();
  await expect(page.getByText('ZURI42')).toBeVisible();
  // At least two seconds must be recorded, as the preview is expected to show “2 seconds” or more.
  await expect(page.getByRole('button', { name: /^0:0[2-9]$/ })).toBeVisible();
  await press(page, /^0:0\d$/);
  await press(page, 'Stop');

  const video = page.locator('video[controls]');
  await expect(page.getByText(/^[2-9] seconds$/)).toBeVisible();
  // `videoWidth` is 0 until the browser has read the video's metadata, and stays 0 if there is no
  // picture.
  await expect
    .poll(() => video.evaluate((one: HTMLVideoElement) => one.videoWidth))
    .toBeGreaterThan(0);
  // The page itself fetches the clip that it plays. Its size in bytes is compared below with what
  // the server stored, so an upload that was cut short would show.
  const size = await video.evaluate(async (element: HTMLVideoElement) => {
    return (await (await fetch(element.src)).blob()).size;
  });

  await app.local({ faults: [{ path: '/api/studio/upload-video', drop: true }] });
  const upload = page.getByRole('button', { name: 'Upload', exact: true });
  await upload.click();
  await expect(page.getByRole('alert')).toContainText('The connection was lost.');
  await app.local({ faults: [] });
  await press(page, /^Dismiss/);
  await upload.click();
  // `page.request` shares the cookies of the page, so the clip is requested as the signed-in
  // member.
  const getVideo = () => page.request.get('/studio/clips/1/video');
  await expect.poll(async () => (await (await getVideo()).body()).length).toBe(size);
});

test('keeps a recording if the page is reloaded in the middle of it', async ({ app, page }) => {
  await app.signIn();
  await app.show('studio-record');
  await press(page, 'Start');
  await expect(page.getByRole('button', { name: /^0:0[3-9]$/ })).toBeVisible();
  // The page asks before it unloads, and the reload can't finish until that dialog is answered. So
  // the test listens first, starts the reload without awaiting it, accepts, and only then awaits
  // it.
  const dialog = page.waitForEvent('dialog');
  const reloading = page.reload();
  await (await dialog).accept();
  await reloading;

  await app.show('studio-my-clips');
  await press(page, 'Continue editing');
  const video = onTop(page).locator('video');
  await expect
    .poll(() => video.evaluate((one: HTMLVideoElement) => one.videoWidth))
    .toBeGreaterThan(0);
});

test('keeps a voice note unsent in its chat if the member leaves while recording', async ({
  app,
  page,
}) => {
  await app.signIn();
  const chat = { conversationId: 4001 };
  const brian = await app.phoneOf('friend');
  await openScreen(brian, 'community-thread', chat);
  const notes = (phone: Page) => phone.getByRole('button', { name: 'Play voice note' });
  await app.show('community-thread', chat);
  await expect(notes(page)).toHaveCount(1);
  await page.getByRole('button', { name: /^Hold to record/ }).hover();
  await page.mouse.down();
  await expect(page.getByText(/Recording [1-9]/)).toBeVisible();
  // The member leaves while the mouse button is still down, so the recording isn't ended by
  // letting go of the button.
  await app.show('community-inbox');
  await page.mouse.up();
  await openPage(page);
  await app.show('community-thread', chat);
  // The chat had one note. The new one is there after a fresh load of the page, but the friend
  // still has one, so it was kept and not sent.
  await expect(notes(page)).toHaveCount(2);
  await expect(notes(brian)).toHaveCount(1);
  await page.getByText('Not sent').click();
  await press(page, 'Send again');
  await expect(notes(brian)).toHaveCount(2);
  await expect(notes(page)).toHaveCount(2);
  await expect(page.getByText('Not sent')).toHaveCount(0);
});

test('the keyboard does not close as soon as the microphone is held', async ({ app, page }) => {
  await app.signIn();
  await app.show('community-thread', { conversationId: 4001 });
  const finger = await fingerOn(page);
  const field = page.getByLabel('Message input');
  await finger.tap(field);
  // The callback runs while the finger is still down. The field must keep the focus, as a phone
  // closes its keyboard when the focus is lost, so it is only made transparent.
  await finger.tap(page.getByRole('button', { name: /^Hold to record/ }), undefined, async () => {
    await expect(page.getByText(/Recording [1-9]/)).toBeVisible();
    await expect(field).toBeFocused();
    await expect(field).toHaveCSS('opacity', '0');
  });
  await expect(page.getByRole('button', { name: 'Play voice note' })).toHaveCount(2);
});

test('the Tab key reaches the buttons of a hands-free recording', async ({ app, page }) => {
  await app.signIn();
  await app.show('community-thread', { conversationId: 4001 });
  // Enter starts a recording that goes on without a key or finger being held.
  await page.getByRole('button', { name: /^Hold to record/ }).press('Enter');
  await expect(page.getByText(/Recording/)).toBeVisible();
  await page.keyboard.press('Tab');
  await expect(page.getByRole('button', { name: 'Delete recording' })).toBeFocused();
});

test.describe('when the browser ends a recording itself', () => {
  /** Like an unplugged headset, or “Stop sharing” in the browser’s bar. */
  const unplug = (page: Page, kind: string) =>
    page.evaluate((name) => {
      // Runs in the page, which can't see the test's variables, so `kind` is passed as an
      // argument. `stop()` doesn't fire “ended” by itself, hence the event sent by hand. It comes
      // second, so that listeners already find the track in the state “ended”.
      const track = tracks.find((one) => one.kind === name && one.readyState === 'live');
      track?.stop();
      track?.dispatchEvent(new Event('ended'));
    }, kind);

  test.beforeEach(({ page }) =>
    page.addInitScript(() => {
      // Init scripts run before the page's own scripts on every load, so the app can't open a
      // stream unnoticed, and each load starts with an empty list.
      window.tracks = [];
      for (const name of ['getUserMedia', 'getDisplayMedia'] as const) {
        const open = MediaDevices.prototype[name];
        MediaDevices.prototype[name] = async function (options) {
          // The original method needs its own `this`, hence `call`. If it rejects, the error
          // reaches the app as usual and nothing is added to the list.
          const stream = await open.call(this, options);
          tracks.push(...stream.getTracks());
          return stream;
        };
      }
    }),
  );

  test('sends the voice note up to that moment', async ({ app, page }) => {
    await app.signIn();
    await app.show('community-thread', { conversationId: 4001 });
    await press(page, /^Hold to record/);
    await expect(page.getByText(/Recording [1-9]/)).toBeVisible();
    await unplug(page, 'audio');
    await press(page, 'Send voice note');
    await expect(page.getByRole('button', { name: 'Play voice note' })).toHaveCount(2);
  });

  test('closes the microphone too', async ({ app, page }) => {
    await app.signIn();
    await app.show('studio-record');
    await press(page, 'Start');
    await expect(page.getByRole('button', { name: /^0:0[1-9]$/ })).toBeVisible();
    await unplug(page, 'video');
    const getStates = () =>
      tracks.flatMap(({ kind, readyState }) => (kind === 'audio' ? [readyState] : []));
    // Only the video track was ended by the test. Exactly one audio track may exist, and the app
    // must have stopped it.
    await expect.poll(() => page.evaluate(getStates)).toEqual(['ended']);
  });
});
