/** How pictures and journeys handle a page of the app. */

const QUIET_MS = 250;
const PATIENCE_MS = 8_000;
const watched = new WeakMap();

/** Ends when the page has asked for nothing for a moment; what polls doesn't hold it up forever. */
export async function quiet(page, ms = QUIET_MS) {
  const traffic = watch(page);
  const end = Date.now() + PATIENCE_MS;
  traffic.last = Date.now();
  while (Date.now() < end && (traffic.open.size > 0 || Date.now() - traffic.last < ms)) {
    await new Promise((done) => setTimeout(done, 25));
  }
}

function watch(page) {
  const known = watched.get(page);
  if (known) return known;
  const traffic = { open: new Set(), last: Date.now() };
  const ended = (request) => {
    traffic.open.delete(request);
    traffic.last = Date.now();
  };
  page.on('request', (request) => traffic.open.add(request));
  page.on('requestfinished', ended);
  page.on('requestfailed', ended);
  watched.set(page, traffic);
  return traffic;
}

/** Signs in without the form. The page must not have been opened yet. */
export async function signIn(page, login, password = 'karibu2026') {
  watch(page);
  const reply = await page.request.post('/api/mobile/auth/login', {
    data: { jsonrpc: '2.0', method: 'call', params: { login, password } },
  });
  const { result } = await reply.json();
  if (!result?.session_id) throw new Error(`${login} can't sign in: ${JSON.stringify(result)}`);
  await page.addInitScript((token) => {
    // Once: a page that signed out and is loaded again stays signed out.
    if (sessionStorage.getItem('signed-in')) return;
    sessionStorage.setItem('signed-in', 'yes');
    localStorage.setItem('secure.plendo_access_token', token);
    localStorage.setItem('secure.logged_in', 'true');
  }, result.session_id);
}

/** Opens a screen as a tap on a notification does, once the frame is there to take it. */
export async function openScreen(page, screen, params = {}) {
  watch(page);
  await page.waitForFunction(
    (detail) => !dispatchEvent(new CustomEvent('notification-tap', { detail, cancelable: true })),
    { screen, params },
    { polling: 50, timeout: 15_000 },
  );
  await quiet(page);
}
