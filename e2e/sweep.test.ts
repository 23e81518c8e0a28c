/*
 * Opens the screens of each key group one after another, once per kind of server behaviour, and
 * collects what looks wrong in a list that must stay empty. Lists of faults go to the local
 * server, while functions rewrite its real replies on their way to the page. The visits then run
 * as one long function inside the browser, which opens a screen, waits until it is calm, checks it
 * and, depending on the server, types into it or repairs the server. Sign-in comes before the
 * disturbance, which could otherwise hit it too.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app';
import { KEY_GROUPS } from './keys';
import { VISITS } from './visits';

const WELL = 'is well';
const PLAIN = 'only sends the agreed replies';
const DOWN = 'fails every call';

const SERVERS = {
  [WELL]: [],
  [PLAIN]: [],
  [DOWN]: [{ path: '*', status: 500 }],
  'answers every call with {}': [{ path: '*', result: {} }],
  'answers every call with null': [{ path: '*', result: null }],
  'refuses every call': [
    { path: '*', result: { success: false, error: 'refused', message: 'Not now.' } },
  ],
};

/** How each value of the real replies is changed. */
const ODD: Record<string, (value: unknown) => unknown> = {
  'sends null for every text': (value) => (typeof value === 'string' ? null : value),
  'sends false for every text': (value) => (typeof value === 'string' ? false : value),
  'sends every number as text': (value) => (typeof value === 'number' ? String(value) : value),
  'sends null for every list': (value) => (Array.isArray(value) ? null : value),
  'sends __proto__ for every agreed word': (value) => (isWord(value) ? '__proto__' : value),
};

/** Returns whether a value looks like an agreed word, such as "in_progress". */
const isWord = (value: unknown) => typeof value === 'string' && /^[a-z_]+$/.test(value);

/** The narrowest phones that members have. */
test.use({ viewport: { width: 320, height: 700 } });

/** One server also shows every page on a laptop. */
const LAPTOP = { width: 1280, height: 800 };

// The kind of value decides later what happens: an array is a list of faults, a function is a
// change of values.
for (const [server, faults] of Object.entries({ ...SERVERS, ...ODD })) {
  for (const { account, keys } of KEY_GROUPS) {
    test(`shows the ${account} ${keys[0]} and the screens after it while the server ${server}`, async ({
      app,
      page,
    }) => {
      if (server === PLAIN) {
        await app.local({ plain: true });
        await page.setViewportSize(LAPTOP);
      }
      await app.signIn(account);
      if (typeof faults === 'function') await changeReplies(page, faults);
      else await app.local({ faults });
      expect(await visitAll(page, keys, server)).toEqual([]);
    });
  }
}

/**
 * Lets the real server answer, then rewrites the reply. JSON.parse calls its reviver for inner
 * values first and for the whole body last, and changes values but not property names. With "sends
 * every number as text", {"id":7,"tags":["a"]} becomes {"id":"7","tags":["a"]}. Replies without a
 * JSON content type keep their bytes.
 */
async function changeReplies(page: Page, change: (value: unknown) => unknown): Promise<void> {
  await page.route(/\/api\//, async (route) => {
    const response = await route.fetch();
    const isRecord = response.headers()['content-type']?.includes('json');
    const body = isRecord
      ? JSON.stringify(JSON.parse(await response.text(), (_, value) => change(value)))
      : await response.body();
    await route.fulfill({ response, body });
  });
}

/**
 * Opens each screen, first without params, and returns what is wrong. If the server works, the
 * screen must also show what it is about, and its first field must keep what is typed. If the
 * server is down, the screen must not say anything that turns out to be wrong when the server is
 * back.
 */
function visitAll(page: Page, keys: string[], server: string): Promise<string[]> {
  // A screen without an entry in VISITS gets the single visit {}, which counts as the last one and
  // so undergoes the stricter checks.
  const visits = keys.map((key) => {
    const params = VISITS[key];
    return { key, paramsList: params ? [{}, params] : [{}] };
  });
  // Playwright runs this function in the browser, where constants such as WELL and DOWN don't
  // exist. What it needs comes through the array at the end, in the same order as the names here.
  return page.evaluate(
    async ([screens, isServerUp, checksField, downFaults]) => {
      const problems: string[] = [];
      let visit = '';
      let calls = 0;
      const originalFetch = window.fetch;
      // The count falls when fetch settles, also after a failure. Reading the body comes later and
      // is not counted, so the repeated readings in settle leave time for it.
      window.fetch = (...args) => {
        calls += 1;
        return originalFetch(...args).finally(() => {
          calls -= 1;
        });
      };
      const report = (problem: unknown) => problems.push(`${visit}: ${problem}`);
      window.addEventListener('error', ({ error, message }) => report(error?.stack ?? message));
      window.addEventListener('unhandledrejection', ({ reason }) =>
        report(reason?.stack ?? reason),
      );

      const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));
      const body = () => document.querySelector<HTMLElement>('[data-testid=screen]');
      const isBlank = () =>
        !body()?.textContent?.trim() && !body()?.querySelector('video, img, iframe');
      // These pages wait for a PIN, which nobody enters here.
      const awaitsPin = () => body()?.textContent?.includes('Check your phone');
      const isLoading = () => body()?.querySelector('[aria-busy=true]') && !awaitsPin();
      const isBusy = () => calls > 0 || isBlank() || isLoading();

      // Wants three calm readings in a row, 10 ms apart, and starts again at 0 after a busy one:
      // calm, calm, busy, calm, calm, calm takes six rounds. After 30 seconds it returns without a
      // report, and checkScreen then notices a screen that is still blank.
      async function settle() {
        const deadline = Date.now() + 30_000;
        let calm = 0;
        while (calm < 3 && Date.now() < deadline) {
          await pause(10);
          calm = isBusy() ? 0 : calm + 1;
        }
      }

      const failure = () => body()?.querySelector('[role=alert]')?.textContent;

      /** Returns all that members see or hear, on the screen and around it. */
      function allText() {
        // Elements other than fields have no value, and join turns undefined into an empty string.
        // Otherwise the word "undefined" would get into the text, and checkScreen would report it.
        const parts = document.querySelectorAll<HTMLInputElement>('[aria-label], input, textarea');
        const beside = [...parts].map((part) => [part.getAttribute('aria-label'), part.value]);
        return [document.getElementById('root')?.textContent, ...beside.flat()].join(' · ');
      }

      function checkScreen(isLast: boolean) {
        const text = body()?.textContent?.trim() ?? '';
        if (isBlank()) report('blank');
        const odd = /.{0,30}(NaN|undefined|\[object Object\]).{0,30}/.exec(allText());
        if (odd) report(odd[0]);
        if (text.includes('This screen could not be shown')) report(text);
        if (text.includes('That screen is not available')) report('not found');
        // Opening a page must not change anything.
        if (text.includes('If you see no change, try again'))
          report('reads by what changes something');
        if (isLast && isServerUp && failure()) report(failure());
        if (isLast && isServerUp) {
          // Screen readers need a heading for the page and its sections.
          if (!body()?.querySelector('h1, h2')) report('has no heading');
          if ((body()?.querySelectorAll('h1').length ?? 0) > 1) report('has more than one title');
        }
        for (const part of body()?.querySelectorAll('[role=button], [role=heading]') ?? []) {
          if (isCutOff(part)) report(`reaches beyond the page: ${part.textContent}`);
        }
      }

      function isCutOff(part: Element) {
        // The extra pixel absorbs rounding: with the edge at 320, a part that ends at 320.6 fits
        // and one that ends at 324 does not, unless something around it scrolls sideways.
        const edge = body()?.getBoundingClientRect().right ?? 0;
        if (part.getBoundingClientRect().right <= edge + 1) return false;
        for (let around = part.parentElement; around; around = around.parentElement) {
          if (getComputedStyle(around).overflowX === 'auto') return false;
        }
        return true;
      }

      function write(field: HTMLInputElement, text: string) {
        // Takes the setter from the prototype, since a library such as React puts its own value
        // property on the element and would ignore the event if that one had already seen the
        // text.
        const { set } =
          Object.getOwnPropertyDescriptor(Object.getPrototypeOf(field), 'value') ?? {};
        set?.call(field, text);
        field.dispatchEvent(new Event('input', { bubbles: true }));
      }

      /** Types a digit, as some fields accept nothing else. */
      async function typeIntoFirst() {
        const fields = body()?.querySelectorAll<HTMLInputElement>(
          'input:not([type=checkbox], [type=file], [type=range], :read-only), textarea:not(:read-only)',
        );
        const field = [...(fields ?? [])].find((one) => one.checkVisibility());
        if (!field) return;
        const before = field.value;
        const name = field.ariaLabel ?? field.placeholder;
        write(field, '7');
        await pause(20);
        if (!field.isConnected) report(`goes away while one types into "${name}"`);
        else if (!field.value.includes('7')) report(`loses what is typed into "${name}"`);
        // The next page may be a tab, which would ask about the unsaved text.
        write(field, before);
      }

      const control = (faults: object[]) =>
        originalFetch('/_local', {
          method: 'POST',
          headers: { 'Content-Type': 'application/json' },
          body: JSON.stringify({ faults }),
        });

      // Finds words that claim emptiness, and a lone zero. "0 followers" and "0.00" match; "10",
      // "1,000", "0:30" and "0.5" do not.
      const FACT = /(^|[^\w.,:])0(?![\d:]|\.\d*[1-9])|\b(yet|nobody|nothing|none|no|not found)\b/i;
      const facts = () =>
        [...(body()?.querySelectorAll('*') ?? [])]
          .filter((part) => part.childElementCount === 0)
          .map((part) => part.textContent ?? '')
          .filter((words) => FACT.test(words));

      /** Repairs the server, presses "Try again", and compares what the screen says. */
      async function recover(open: () => Promise<void>) {
        const before = facts();
        await control([]);
        const buttons = [...(body()?.querySelectorAll<HTMLElement>('[role=button]') ?? [])].filter(
          (button) => /try again|retry/i.test(button.textContent ?? ''),
        );
        for (const button of buttons) button.click();
        if (buttons.length === 0) await open();
        const deadline = Date.now() + 10_000;
        do await settle();
        while (failure() && Date.now() < deadline);
        const after = facts();
        // What was said during the outage must still be there afterwards. "No messages yet" is
        // reported if it disappears once the server works.
        for (const fact of before) if (!after.includes(fact)) report(`told as a fact: ${fact}`);
        if (failure()) report(`stays after trying again: ${failure()}`);
      }

      async function open(key: string, params: object) {
        // dispatchEvent returns false once a listener has cancelled the event, which here means
        // that the app has taken the tap. Without cancelable it would return true for ever, and
        // the loop would not end.
        const tap = { detail: { screen: key, params }, cancelable: true };
        // Repeats this until the frame is mounted.
        while (window.dispatchEvent(new CustomEvent('notification-tap', tap))) await pause(20);
        await settle();
      }

      for (const { key, paramsList } of screens) {
        // The recovery of the previous screen has repaired the server, so it has to be broken
        // again.
        if (downFaults) await control(downFaults);
        for (const params of paramsList) {
          visit = `${key} ${JSON.stringify(params)}`;
          await open(key, params);
          const isLast = params === paramsList.at(-1);
          checkScreen(isLast);
          if (isLast && checksField) await typeIntoFirst();
          if (isLast && downFaults) await recover(() => open(key, params));
        }
      }
      return problems;
    },
    [
      visits,
      [WELL, PLAIN].includes(server),
      server === WELL,
      server === DOWN ? SERVERS[DOWN] : undefined,
    ] as const,
  );
}
