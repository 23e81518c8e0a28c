import type { Page } from '@playwright/test';
import { expect, test } from './app';
import { ABOUT, KEYS, NOT_BUILT } from './keys';

/** The journeys of one server run beside each other. */
const SLICES = 4;

const SERVERS = {
  'is well': [],
  'fails every call': [{ path: '*', status: 500, body: { error: 'Internal Server Error' } }],
  'answers every call with {}': [{ path: '*', result: {} }],
  'refuses every call': [
    { path: '*', result: { success: false, error: 'refused', message: 'Not now.' } },
  ],
};

test('there are all the screens', () => {
  expect(KEYS).toHaveLength(410);
});

for (const [server, faults] of Object.entries(SERVERS)) {
  for (let slice = 0; slice < SLICES; slice += 1) {
    test(`every screen is drawn while the server ${server} (${slice + 1})`, async ({
      app,
      page,
    }) => {
      test.setTimeout(240_000);
      await app.signIn('staff');
      await app.local({ faults });
      const keys = KEYS.filter((_, at) => at % SLICES === slice);
      const problems = await visitAll(page, keys);
      expect(problems).toEqual([]);
    });
  }
}

/** Opens each screen, first without params, and says what is wrong with those that aren't drawn. */
function visitAll(page: Page, keys: string[]): Promise<string[]> {
  return page.evaluate(
    async ([screens, about, missing]) => {
      const problems: string[] = [];
      let shown = '';
      let open = 0;
      const ask = window.fetch;
      window.fetch = (...given) => {
        open += 1;
        return ask(...given).finally(() => {
          open -= 1;
        });
      };
      const report = (problem: unknown) => problems.push(`${shown}: ${problem}`);
      window.addEventListener('error', ({ error, message }) => report(error?.stack ?? message));
      window.addEventListener('unhandledrejection', ({ reason }) =>
        report(reason?.stack ?? reason),
      );

      const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));
      const body = () => document.querySelector<HTMLElement>('[data-testid=screen]');
      const busy = () => open > 0 || body()?.querySelector('[aria-busy=true]');

      async function settle() {
        const end = Date.now() + 3_000;
        let calm = 0;
        while (calm < 3 && Date.now() < end) {
          await pause(10);
          calm = busy() ? 0 : calm + 1;
        }
      }

      function look(built: boolean) {
        const drawn = body()?.textContent?.trim() ?? '';
        if (!drawn && !body()?.querySelector('video, img, iframe')) report('blank');
        if (drawn.includes('This screen could not be shown')) report(drawn);
        if (built && drawn.includes('That screen is not available')) report('not found');
      }

      for (const screen of screens) {
        for (const params of [{}, about]) {
          shown = params === about ? `${screen} with params` : screen;
          window.dispatchEvent(new CustomEvent('notification-tap', { detail: { screen, params } }));
          await settle();
          look(!missing.includes(screen));
        }
      }
      return problems;
    },
    [keys, ABOUT, [...NOT_BUILT]] as const,
  );
}
