// Takes a screenshot of any screen at phone size: npm run look -- <route key> ['{"id":3}']
// [options]
import { mkdirSync } from 'node:fs';
import { parseArgs } from 'node:util';
import { tsImport } from 'tsx/esm/api';
import { openBrowser } from './browser.mjs';
import { exportWeb } from './export-web.mjs';

const HELP = `npm run look -- <route key> ['{"id":3}'] [options]
  --phone             as an Android phone of 360x640 lays it out, with grey boxes for pictures
  --as staff          the account: the first part of its email address (member)
  --signed-out        the page before signing in
  --fail              every call of the screen fails; --empty returns {}, --refuse refuses
  --width 320         the phone's width; --height too (390x844)
  --scale 1.3         large text, as in the phone's settings
  --tap "Buy now"     taps a text before the picture is taken; can be given several times
  --out file.png      where the picture goes`;

/**
 * Roles are listed beside the tags because a control may be a plain element that only carries a
 * role.
 */
const CONTROLS = 'a, button, [role=button], [role=tab], [role=radio], [role=checkbox]';

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    phone: { type: 'boolean' },
    as: { type: 'string', default: 'member' },
    'signed-out': { type: 'boolean' },
    fail: { type: 'boolean' },
    empty: { type: 'boolean' },
    refuse: { type: 'boolean' },
    width: { type: 'string' },
    height: { type: 'string' },
    scale: { type: 'string', default: '1' },
    tap: { type: 'string', multiple: true, default: [] },
    out: { type: 'string' },
    help: { type: 'boolean' },
  },
});
const [key, params = '{}'] = positionals;
// Asking for help succeeds, but leaving out the key is an error, so the exit code is 0 or 1. With
// `--signed-out`, no key is needed.
if (values.help || (!key && !values['signed-out'])) {
  console.log(HELP);
  process.exit(values.help ? 0 : 1);
}

const { KEYS } = await tsImport('../e2e/keys.ts', import.meta.url);
// Checked before the app is built and the server starts, so that a mistyped key fails early.
if (key && !KEYS.includes(key)) {
  console.error(`No screen has the key "${key}". The keys are in app/screenTable/.`);
  process.exit(1);
}

/**
 * With `--phone` the web app isn't exported, as the page then only shows a drawing made from the
 * Android bundle.
 */
const app = values.phone ? undefined : await exportWeb();
const { startLocalServer } = await tsImport('../local-server/start.ts', import.meta.url);
const { openPage, openScreen, quiet, sessionOf, signIn } = await tsImport(
  '../e2e/page.ts',
  import.meta.url,
);
/**
 * Port 0 asks the system for a free port, so several runs can go on side by side. The address is
 * therefore taken from `server.url`.
 */
const server = await startLocalServer({ port: 0, app, print: () => {} });
const browser = await openBrowser();
const [usualWidth, usualHeight] = values.phone ? [360, 640] : [390, 844];
const viewport = {
  width: Number(values.width ?? usualWidth),
  height: Number(values.height ?? usualHeight),
};
// A failed tap or screen still closes the browser and stops the server.
try {
  const page = await browser.newPage({ viewport, baseURL: server.url, hasTouch: true });
  await (values.phone ? drawPhone(page) : showPage(page));
  mkdirSync('.local/look', { recursive: true });
  const path = values.out ?? `.local/look/${key ?? 'signed-out'}.png`;
  await page.screenshot({ path });
  console.log(path);
} finally {
  await browser.close();
  await server.stop();
}
// The app on the phone would go on.
process.exit();

async function showPage(page) {
  // Must come before the first page load, as it changes the scripts on their way to the browser.
  // The listeners below are also added early, to report errors during loading.
  if (values.scale !== '1') await scaleType(page, values.scale);
  page.on('pageerror', (error) => console.error('! exception:', error.message));
  page.on('console', (line) => {
    if (line.type() === 'error') console.error('! console:', line.text().slice(0, 500));
  });
  if (values['signed-out']) {
    await openPage(page);
  } else {
    await signIn(page, values.as);
    await page.goto('/');
    // Leaves the home page first, as a screen that is already open would not load again.
    await openScreen(page, 'nowhere');
    // Set only after the sign-in and the home page have loaded, so that the faults hit the calls
    // of the requested screen and not those that lead to it.
    await setFaults(page);
    await openScreen(page, key, JSON.parse(params));
  }
  for (const text of values.tap) {
    // Prefers buttons, as the same word may be in a sentence above.
    const control = page.locator(CONTROLS).getByText(text).or(page.getByLabel(text));
    // Counts the matches at once, without waiting for a control to appear; the plain text is the
    // fallback. If neither can be clicked, the run ends with an error after five seconds.
    const target = (await control.count()) > 0 ? control : page.getByText(text);
    await target.first().click({ timeout: 5_000 });
    await quiet(page);
  }
  // Comes after the taps, as it only changes elements that exist at this moment; texts that a tap
  // brings up would otherwise keep their size.
  if (values.scale !== '1') await page.evaluate(enlargeText, Number(values.scale));
}

async function setFaults(page) {
  // If several options are given, `--fail` wins over `--refuse`, and `--refuse` over `--empty`.
  // Without any of them, nothing is sent to the server.
  const result = values.refuse ? { success: false, error: 'refused', message: 'Not now.' } : {};
  const faults = values.fail ? [{ path: '*', status: 500 }] : [{ path: '*', result }];
  if (values.fail || values.empty || values.refuse) {
    await page.request.post('/_local', { data: { faults } });
  }
}

/** Runs the Android app in Node, and draws what is on its screen. */
async function drawPhone(page) {
  const { androidBundle, startPhone } = await tsImport('../e2e/phone.ts', import.meta.url);
  const { pictureOf } = await tsImport('../e2e/phonePicture.ts', import.meta.url);
  const session = values['signed-out'] ? undefined : await sessionOf(page.request, values.as);
  const settings = { ...viewport, textScale: Number(values.scale) };
  const phone = startPhone(await androidBundle(), server.url, session, settings);
  // Lets the start finish without faults, in the same order as in `showPage`; the second wait
  // below is for the opened screen.
  await phone.settle();
  await setFaults(page);
  if (key) phone.open(key, JSON.parse(params));
  await phone.settle();
  for (const text of values.tap) {
    phone.tap(text);
    await phone.settle();
  }
  for (const problem of phone.problems) console.error('!', problem);
  // The browser page serves as the canvas here: it gets the drawn layout as HTML, and the shared
  // screenshot step then works for both kinds of picture.
  await page.setContent(pictureOf(phone.layout()));
}

/** Sets the text size that the app uses for its layout. Browsers have no such setting. */
async function scaleType(page, scale) {
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch();
    const code = await response.text();
    // Relies on this exact text in the built script. With a scale of 1.3 it becomes
    // `fontScale:1.3,`; a script without it passes through unchanged.
    await route.fulfill({ response, body: code.replaceAll('fontScale:1,', `fontScale:${scale},`) });
  });
}

/** Enlarges the texts themselves, one by one. */
function enlargeText(scale) {
  const elements = [...document.querySelectorAll('[dir=auto], input, textarea')];
  const texts = elements.filter((text) => !/icons/i.test(getComputedStyle(text).fontFamily));
  // Reads all sizes before any is written, as a text inside another may inherit its size and would
  // be enlarged twice. At a scale of 1.3, `20px` becomes `26px`, while a line height of `normal`
  // has no number and stays.
  const sizes = texts.map((text) => {
    const { fontSize, lineHeight } = getComputedStyle(text);
    // Keeps the size of texts that adapt to the space they have.
    const size = text.style.fontSize || fontSize;
    return [size, lineHeight].map((value) => value.replace(/[\d.]+(?=px)/g, (n) => n * scale));
  });
  for (const [index, [fontSize, lineHeight]] of sizes.entries()) {
    Object.assign(texts[index].style, { fontSize, lineHeight });
  }
}
