/*
 * Tests `sendOnce`, `lookUpQuietly` and `useAction` against a small server in memory, on fake
 * timers. Most tests lose a reply, let time pass, and then check whether the next press looks up
 * the result, asks the member, or sends again, and with which idempotency key. Requests whose
 * result is unknown stay in `unfinishedWork` under the action's name. That store, the server and
 * the messages are shared by the tests, so they are reset around each one.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useState } from 'react';
import { AccountChanged, account } from '@/api/account';
import { currentIdempotencyKey } from '@/api/request';
import { type AlertRequest, onAlert } from '@/services/alert';
import { unfinishedWork } from '@/services/unfinishedWork';
import { keptVideos } from '@/services/videos/keptVideos';
import { ReadFailed, Unconfirmed } from '@/utils/failure';
import { pause } from '@/utils/pause';
import { Refused } from '@/utils/reply';
import { setServerTime } from '@/utils/time';
import { HistoryStep, useHistorySteps } from './historyStep';
import { lookUpQuietly, NOTHING_DONE, type Once, sendOnce, UNDONE_SINCE } from './once';
import { useAction } from './useAction';

interface Poll {
  id: number;
  title: string;
}

const ANSWER_MS = 1_000;

/** A server that takes a second for each request, and whose replies and lists can be lost. */
const server = { polls: [] as Poll[], keys: [] as string[], isLost: false, isOffline: false };
/**
 * The key is noted before the wait, so failed requests count too. `isLost` and `isOffline` are
 * read after it: a test can press while the server is online, then change a flag to decide how
 * that request ends. With `isLost` the poll is added and the reply fails. With `isOffline` nothing
 * is added.
 */
const send = jest.fn(async (title: string): Promise<number> => {
  server.keys.push(currentIdempotencyKey());
  await pause(ANSWER_MS);
  if (title === '') throw new Error('A poll needs a question.');
  if (!server.isOffline) server.polls.push({ id: server.polls.length + 1, title });
  if (server.isLost || server.isOffline) throw new Unconfirmed('Connection lost.');
  return server.polls.length;
});

const messages: string[] = [];
// This listener stays for the whole run and holds on to this array, so `beforeEach` empties the
// array instead of replacing it.
onAlert(({ message }) => messages.push(message));

/**
 * Opens a page with the poll action. `step` is made once per page, outside the render callback, so
 * that rerenders keep the same object.
 */
function openPage() {
  const done = jest.fn();
  const step = {};
  const page = renderHook(
    () => {
      useHistorySteps(step);
      return useAction(send, {
        onDone: done,
        once: {
          name: 'poll',
          // The two parts form whole sentences, such as "Your poll “Bus?” was posted."
          describe: (title) => [`your poll “${title}”`, 'posted'],
          // Returns a copy, so that polls added later do not slip into a list that was read before
          // them.
          list: async () => {
            if (server.isOffline) throw new ReadFailed('Connection lost.');
            return [...server.polls];
          },
          // An open poll counts first and gives its id. If there is just one named "Bus?
          // (closed)", the request was done and then undone. With neither, the result is still
          // unknown.
          match(newEntries, title) {
            const isClosed = newEntries.some((poll) => poll.title === `${title} (closed)`);
            return (
              newEntries.find((poll) => poll.title === title)?.id ??
              (isClosed ? UNDONE_SINCE : undefined)
            );
          },
          extraText: (id) => (id === 7 ? 'It is the seventh.' : ''),
        },
      });
    },
    { wrapper: ({ children }) => <HistoryStep value={step}>{children}</HistoryStep> },
  );
  // The promise of `run` is not awaited, so the press returns while the request is still running.
  // Tests then move the clock themselves.
  const press = (title: string) => act(async () => void page.result.current.run(title));
  return { done, press, leave: page.unmount, latest: () => page.result.current };
}

/**
 * The async variant also lets promises settle between timers, which the chains of request, lookup
 * and retry need. A plain advance would leave them waiting.
 */
const passTime = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  jest.useFakeTimers();
  // Must follow the fake timers, so that the server's time and the phone's faked clock agree.
  setServerTime(new Date().toUTCString(), 0);
  send.mockClear();
  messages.length = 0;
  Object.assign(server, { polls: [{ id: 1, title: 'Tea?' }], keys: [], isLost: false });
  server.isOffline = false;
});
afterEach(async () => {
  // A lost poll request would otherwise be found by the next test's page. Tests that leave a
  // "stake" request behind remove it themselves.
  await unfinishedWork.keep(unfinishedWork.requestName('poll'), undefined);
  jest.useRealTimers();
});

test('a running action is busy on every page, and tells a member who has left how it ended', async () => {
  const first = openPage();
  await first.press('Bus?');
  first.leave();
  const second = openPage();
  expect(second.latest().busy).toBe(true);
  await second.press('Bus?');
  await passTime(ANSWER_MS);
  expect(send).toHaveBeenCalledTimes(1);
  expect(messages).toEqual(['Your poll “Bus?” was posted.']);
  // The page that sent the request is gone, and the second page's press was ignored, so neither
  // `onDone` runs. The result is told in a message.
  expect([first.done, second.done].some((done) => done.mock.calls.length > 0)).toBe(false);

  await second.press('');
  second.leave();
  await passTime(ANSWER_MS);
  expect(messages.at(-1)).toBe('Your poll “” wasn’t posted. A poll needs a question.');
});

test('looks up the result of a lost reply, and ignores older entries', async () => {
  const page = openPage();
  server.isLost = true;
  // "Tea?" is already on the server with id 1. The lookup has to skip that one, known from before
  // the request, and report the new poll with id 2.
  await page.press('Tea?');
  await passTime(ANSWER_MS);
  expect(page.done).toHaveBeenCalledWith(2, ['Tea?']);
  expect(send).toHaveBeenCalledTimes(1);
});

test('uses the same idempotency key for retries until the result is known', async () => {
  const page = openPage();
  await page.press('Bus?');
  // Going offline after the press lets the list be read first. The request and its lookups then
  // fail, so the result stays unknown.
  server.isOffline = true;
  await passTime(5_000);
  expect(page.latest().problem).toMatch(/can’t tell yet whether your poll “Bus\?” was posted/);
  server.isOffline = false;
  await page.press('Bus?');
  await passTime(5_000);
  expect(page.done).toHaveBeenCalledTimes(1);
  await page.press('Boda?');
  await passTime(5_000);
  const [first, retry, another] = server.keys;
  // The retry of "Bus?" could reach a server that already did the first request, so both must
  // carry one key. "Boda?" comes after a known result and gets its own.
  expect(retry).toBe(first);
  expect(another).not.toBe(first);
});

test('still looks up the first request after a retry was refused', async () => {
  const page = openPage();
  await page.press('Bus?');
  server.isOffline = true;
  await passTime(5_000);
  server.isOffline = false;
  // Replaces the server for one call, so this retry adds no poll. Its refusal says nothing about
  // the first request, which may still have worked.
  send.mockRejectedValueOnce(new Refused('', 'Too many polls. Wait a minute.'));
  await page.press('Bus?');
  await passTime(5_000);
  expect(page.latest().problem).toBe('Too many polls. Wait a minute.');
  // The first request's poll turns up late. The third press must find it, so `send` stays at two
  // calls.
  server.polls.push({ id: 2, title: 'Bus?' });
  await page.press('Bus?');
  await passTime(5_000);
  expect(page.done).toHaveBeenCalledWith(2, ['Bus?']);
  expect(send).toHaveBeenCalledTimes(2);
});

test('uses a new key for another request than the lost one', async () => {
  const page = openPage();
  await page.press('Bus?');
  server.isOffline = true;
  await passTime(5_000);
  server.isOffline = false;
  await page.press('Boda?');
  await passTime(5_000);
  expect(page.done).toHaveBeenCalledWith(2, ['Boda?']);
  // "Bus?" was not found on the server, so the changed request may go out. With the old key, a
  // server could take it for a repeat of "Bus?".
  expect(new Set(server.keys).size).toBe(2);
});

test('uses a new key if only a part of the arguments was stored, as the rest may have changed', async () => {
  const keys: string[] = [];
  const sendLost = async () => {
    keys.push(currentIdempotencyKey());
    throw new Unconfirmed('Connection lost.');
  };
  const once: Once<[code: string], never> = {
    name: 'poll',
    describe: () => ['your code', 'sent'],
    // Nothing of the code is kept, so "1111" and "2222" look the same in the store. Reusing the
    // key could make the second code pass for the first.
    stored: () => [],
  };
  for (const code of ['1111', '2222']) {
    // The rejection is expected. Without the `catch`, it would be unhandled and could fail the
    // test.
    void sendOnce(once, sendLost, [code]).catch(() => undefined);
    await passTime(5_000);
  }
  expect(new Set(keys).size).toBe(2);
});

test('does not send a changed request if the lost one was done', async () => {
  const page = openPage();
  await page.press('Bus?');
  server.isLost = true;
  // Stops a millisecond before the answer. Going offline then keeps `send` from adding a poll, and
  // the one added by hand has id 7, for which `extraText` returns a sentence.
  await passTime(ANSWER_MS - 1);
  server.isOffline = true;
  server.polls.push({ id: 7, title: 'Bus?' });
  await passTime(5_000);
  Object.assign(server, { isLost: false, isOffline: false });
  await page.press('Matatu?');
  await passTime(5_000);
  expect(messages).toEqual([
    'Your poll “Bus?” was posted. It is the seventh. Your new request was not sent. To send it too, press again.',
  ]);
  // Pages would show it as a failure.
  expect(page.latest().problem).toBeUndefined();
  expect(server.polls.map(({ title }) => title)).toEqual(['Tea?', 'Bus?']);
  // The member has now been told about "Bus?", so a second press does send "Matatu?".
  await page.press('Matatu?');
  await passTime(5_000);
  expect(page.done).toHaveBeenCalledTimes(1);
});

test('sends the request again, with a new key, if the first was done and then undone', async () => {
  const page = openPage();
  await page.press('Bus?');
  server.isOffline = true;
  await passTime(5_000);
  server.isOffline = false;
  server.polls.push({ id: 2, title: 'Bus? (closed)' });
  await page.press('Bus?');
  await passTime(5_000);
  // The closed poll took id 2, so the new one is 3. It needs a new key, since the old one belongs
  // to a request that was already carried out.
  expect(page.done).toHaveBeenCalledWith(3, ['Bus?']);
  expect(new Set(server.keys).size).toBe(2);
});

test('says that nothing was done if the result was undone at once, as when a payout is returned', async () => {
  const page = openPage();
  // Here the poll is closed before the first lookup, within the same press. The action then ends
  // with a plain failure and does not send again by itself.
  send.mockImplementationOnce(async () => {
    server.polls.push({ id: 2, title: 'Bus? (closed)' });
    throw new Unconfirmed('Connection lost.');
  });
  await page.press('Bus?');
  await passTime(5_000);
  expect(page.latest().problem).toBe('Your poll “Bus?” wasn’t posted.');
});

test('a page that opens later finds the result of a request from an earlier run', async () => {
  // Has the form in which a request is stored: its arguments, its key, the ids that were listed
  // before it, and the time. Id 1 is "Tea?", so that poll cannot be taken for the result.
  const request = { asked: ['Bus?'], key: 'k', before: [1], at: Date.now() };
  await unfinishedWork.keep(unfinishedWork.requestName('poll'), request);
  const page = openPage();
  // Lets the page's first lookup finish without moving the clock. It finds nothing yet, and a
  // later one finds the poll.
  await passTime(0);
  expect(page.latest().problem).toMatch(/can’t tell yet/);
  server.polls.push({ id: 2, title: 'Bus?' });
  await passTime(10_000);
  expect(messages).toEqual(['Your poll “Bus?” was posted.']);
  expect(page.latest().problem).toBeUndefined();
  expect(send).not.toHaveBeenCalled();
});

test('does not tell the next member about a result that is found after the last one has left', async () => {
  const request = { asked: ['Bus?'], key: 'k', before: [1], at: Date.now() };
  await unfinishedWork.keep(unfinishedWork.requestName('poll'), request);
  // Does nothing until `list` is called, which puts its own resolver here. The test can then hold
  // the reply back until the session has changed.
  let answer = (_polls: Poll[]) => {};
  const lookup = lookUpQuietly<[string], number, Poll>({
    name: 'poll',
    describe: (title) => [`your poll “${title}”`, 'posted'],
    list: () =>
      new Promise((done) => {
        answer = done;
      }),
    match: ([poll]) => poll?.id,
  });
  // The order matters: the session changes while the lookup waits, and then a matching poll
  // arrives. The result must be dropped although it fits.
  account.noteSessionChange();
  answer([{ id: 2, title: 'Bus?' }]);
  expect(await lookup).toBeUndefined();
});

test('finds the result when the member comes back, if they signed out before the reply', async () => {
  // The server adds the poll, but the session ends before the reply is handled. `AccountChanged`
  // tells nothing about the result, so the request has to stay stored for the next page that
  // opens.
  send.mockImplementationOnce(async (title) => {
    const sessionNumber = account.sessionNumber();
    await pause(ANSWER_MS);
    server.polls.push({ id: 2, title });
    account.noteSessionChange();
    account.noteRequestEnd(sessionNumber);
    throw new AccountChanged();
  });
  const page = openPage();
  await page.press('Bus?');
  page.leave();
  await passTime(ANSWER_MS);
  openPage();
  await passTime(0);
  expect(messages).toEqual(['Your poll “Bus?” was posted.']);
});

test('after a restart, waits for the earlier request instead of sending it again', async () => {
  const request = { asked: ['Bus?'], key: 'k', before: [1], at: Date.now() };
  await unfinishedWork.keep(unfinishedWork.requestName('poll'), request);
  const page = openPage();
  await page.press('Bus?');
  await passTime(ANSWER_MS);
  // The poll appears a second after the press, while the action is still looking. The press then
  // ends through `onDone` with id 2, and nothing was sent.
  server.polls.push({ id: 2, title: 'Bus?' });
  await passTime(3_000);
  expect(page.done).toHaveBeenCalledWith(2, ['Bus?']);
  expect(send).not.toHaveBeenCalled();
});

test('finds out whether an action that works only once was done, and does not store its photo', async () => {
  // A million characters, against a limit of a thousand for the whole store below. Both `answer`
  // and `onDone` must still get the full photo.
  const photo = 'x'.repeat(1_000_000);
  const dare = { isAnswered: false };
  const answer = jest.fn(async (_photo: string): Promise<string> => {
    dare.isAnswered = true;
    throw new Unconfirmed('Connection lost.');
  });
  const done = jest.fn();
  const { result } = renderHook(() =>
    useAction(answer, {
      onDone: done,
      once: {
        name: 'dare 7',
        describe: () => ['your answer', 'sent'],
        check: async () => (dare.isAnswered ? 'answered' : undefined),
      },
    }),
  );
  await act(async () => void result.current.run(photo));
  expect(JSON.stringify(unfinishedWork.store.get()).length).toBeLessThan(1_000);
  await passTime(5_000);
  expect(answer).toHaveBeenCalledWith(photo);
  expect(done).toHaveBeenCalledWith('answered', [photo]);
});

test('says that nothing was done if the server says so, and still finds a late result', async () => {
  const gate = { isOpen: false, isOffline: true };
  const keys: string[] = [];
  const unlock = async (): Promise<string> => {
    keys.push(currentIdempotencyKey());
    throw new Unconfirmed('Connection lost.');
  };
  const ask = async () => {
    // The check goes through three states: it fails, then says that nothing was done, then finds
    // the gate open. The page's problem text follows the first two.
    if (gate.isOffline) throw new Unconfirmed('Connection lost.');
    return gate.isOpen ? 'open' : NOTHING_DONE;
  };
  const done = jest.fn();
  const once = { name: 'gate', describe: () => ['the gate', 'unlocked'] as const, check: ask };
  const { result } = renderHook(() => useAction(unlock, { onDone: done, once }));
  const press = async () => {
    await act(async () => void result.current.run());
    await passTime(5_000);
  };
  await press();
  expect(result.current.problem).toMatch(/can’t tell yet whether the gate was unlocked/);
  gate.isOffline = false;
  await passTime(10_000);
  expect(result.current.problem).toBe('The gate wasn’t unlocked.');
  await press();
  expect(result.current.problem).toBe('The gate wasn’t unlocked.');
  // The second press sends again, but with the first key, because the first request could still
  // arrive late. The third press finds the gate open and sends nothing.
  expect(keys).toEqual([keys[0], keys[0]]);
  gate.isOpen = true;
  await press();
  expect(keys).toHaveLength(2);
  expect(done).toHaveBeenCalledWith('open', []);
});

test('does not say that nothing was done while the server may still be working on it', async () => {
  // The request was made just now, so a reply that nothing was done may come too early. The same
  // reply is believed ten seconds later.
  const request = { asked: [], key: 'k', before: [], at: Date.now() };
  await unfinishedWork.keep(unfinishedWork.requestName('gate'), request);
  const ask = async () => NOTHING_DONE;
  const once = { name: 'gate', describe: () => ['the gate', 'unlocked'] as const, check: ask };
  const { result } = renderHook(() => useAction(async () => 'open', { once }));
  await passTime(0);
  expect(result.current.problem).toMatch(/can’t tell yet/);
  await passTime(10_000);
  expect(result.current.problem).toBe('The gate wasn’t unlocked.');
});

test('does not say that a reward was not claimed yesterday because it can be claimed today', async () => {
  // Twenty hours old. `NOTHING_DONE` may by now describe a new day's reward, so the page drops the
  // request without a word, and `lostArgs` is empty too.
  const request = { asked: [], key: 'k', before: [], at: Date.now() - 20 * 3_600_000 };
  await unfinishedWork.keep(unfinishedWork.requestName('reward'), request);
  const ask = async () => NOTHING_DONE;
  const once = { name: 'reward', describe: () => ['your reward', 'claimed'] as const, check: ask };
  const { result } = renderHook(() => useAction(async () => 'open', { once }));
  await passTime(10_000);
  expect(result.current).toMatchObject({ problem: undefined, lostArgs: undefined });
  expect(messages).toEqual([]);
});

const returnNothing = (): undefined => undefined;
const refuse = async () => {
  throw new Refused('', 'You may not see this.');
};

// Each row gives the words for the title, the number of presses after the first that must not
// send, and the options that make a lookup impossible or doubtful.
test.each([
  ['can’t be looked up', 1, {}],
  [
    'may be missing from the list',
    1,
    { list: async () => [], match: returnNothing, mayMiss: true },
  ],
  ['is in a list that the server refuses to send', 1, { list: refuse, match: returnNothing }],
  // The second request may work, as the server may only have been busy.
  ['the server refuses to look up', 2, { check: refuse }],
])(
  'a request that %s is only sent again after a question, with the same key',
  async (_, tries, options) => {
    const keys: string[] = [];
    const write = async (_text: string): Promise<string> => {
      keys.push(currentIdempotencyKey());
      throw new Unconfirmed('Connection lost.');
    };
    const questions: AlertRequest[] = [];
    const stop = onAlert((question) => questions.push(question));
    const { result } = renderHook(() =>
      useAction(write, {
        once: { name: 'note', describe: () => ['your note', 'sent'], ...options },
      }),
    );
    // Presses the page's button by default. The same helper later presses a button of the
    // question, with the same wait.
    const press = async (work = () => void result.current.run('Habari')) => {
      await act(async () => work());
      await passTime(10_000);
    };
    // Runs once more than `tries`: with 1, the first press sends and the second ends in the
    // question. The count of keys therefore stays at one.
    for (let index = 0; index <= tries; index++) await press();
    expect(keys).toHaveLength(1);
    expect(questions.at(-1)?.message).toMatch(/can’t tell yet whether your note was sent/);
    // The last button of the latest question sends again. The next line shows that it reuses the
    // first key.
    await press(() => void questions.at(-1)?.buttons.at(-1)?.onPress?.());
    expect(keys).toEqual([keys[0], keys[0]]);
    // After 25 hours, the page can clear the problem.
    await passTime(25 * 3600_000);
    act(() => result.current.clear());
    expect(result.current.problem).toBeUndefined();
    stop();
  },
);

const DAY = 24 * 3600_000;

// The offsets are added to the time at the start of the test: one for the first press, the other
// for the second. In the second row they are equal, and the clock is corrected just before the
// third press.
test.each([
  ['is corrected by two days', 0, 2 * DAY],
  ['is two days behind when the app starts', -2 * DAY, -2 * DAY],
])(
  'a phone whose clock %s still asks before it pays again',
  async (_, startOffset, laterOffset) => {
    const pay = jest.fn(async (_stake: number): Promise<string> => {
      throw new Unconfirmed('Connection lost.');
    });
    const questions: AlertRequest[] = [];
    const stop = onAlert((question) => questions.push(question));
    const once = { name: 'stake', describe: () => ['your stake', 'paid'] as const };
    const { result } = renderHook(() => useAction(pay, { once }));
    const press = async () => {
      await act(async () => void result.current.run(50));
      // By then, the page has tried to look up the lost request.
      await passTime(11_000);
    };
    const realTime = Date.now();
    // Changes the date without running any timers, as when a phone's clock is set. The age of the
    // stored payment seems to jump, yet it must not be forgotten.
    jest.setSystemTime(realTime + startOffset);
    await press();
    jest.setSystemTime(realTime + laterOffset);
    await passTime(11_000);
    await press();
    setServerTime(new Date(realTime).toUTCString(), 0);
    await passTime(11_000);
    await press();
    expect(pay).toHaveBeenCalledTimes(1);
    // The second and third presses each ask, and neither pays.
    expect(questions).toHaveLength(2);
    stop();
    await act(() => unfinishedWork.keep(unfinishedWork.requestName('stake'), undefined));
  },
);

test('sends a harmless request again at the next press', async () => {
  const save = jest.fn(async (_hours: string): Promise<string> => {
    throw new Unconfirmed('Connection lost.');
  });
  const once = {
    name: 'hours',
    describe: () => ['your hours', 'saved'] as const,
    isHarmless: true,
  };
  const { result } = renderHook(() => useAction(save, { once }));
  // Unlike the stake above, `isHarmless` lets the second press send without a question, as saving
  // the same hours twice changes nothing.
  for (const _ of [1, 2]) {
    await act(async () => void result.current.run('8 to 5'));
    await passTime(10_000);
  }
  expect(save).toHaveBeenCalledTimes(2);
});

test('saves the value that was chosen last, even if the reply for the one before was lost', async () => {
  let saved = '';
  const save = jest.fn(async (answer: string): Promise<string> => {
    saved = answer;
    if (answer === 'yes') throw new Unconfirmed('Connection lost.');
    return answer;
  });
  // The first lookup fails, so the result of "yes" is unknown when "no" is pressed. A lookup alone
  // would not do: "no" must still be sent, and `onDone` must report it and not "yes".
  const read = jest
    .fn(async () => saved)
    .mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
  const once = {
    name: 'answer',
    describe: () => ['your answer', 'saved'] as const,
    check: read,
    isHarmless: true,
  };
  const done = jest.fn();
  const { result } = renderHook(() => useAction(save, { once, onDone: done }));
  for (const answer of ['yes', 'no']) {
    await act(async () => void result.current.run(answer));
    await passTime(10_000);
  }
  expect(saved).toBe('no');
  expect(done.mock.calls).toEqual([['no', ['no']]]);
});

test('two tabs that send the same request at the same moment do it once', async () => {
  const once: Once<[title: string], number, Poll> = {
    name: 'poll',
    describe: () => ['your poll', 'posted'],
    list: async () => [...server.polls],
    match: (newEntries, title) => newEntries.find((poll) => poll.title === title)?.id,
  };
  // All three start in the same tick. The first "Bus?" gets id 2, the second is told that it was
  // posted, and "Tea?" gets id 3, although an older poll has that title.
  const titles = ['Bus?', 'Bus?', 'Tea?'];
  const results = Promise.allSettled(titles.map((title) => sendOnce(once, send, [title])));
  await passTime(5_000);
  const message = expect.stringMatching(/^Your poll was posted\. Your new request was not sent\./);
  const reason = expect.objectContaining({ message });
  expect(await results).toMatchObject([{ value: 2 }, { reason }, { value: 3 }]);
});

test('a press does not pay if another tab has lost the reply to a payment and the member was not asked', async () => {
  const pay = jest.fn(async (): Promise<string> => {
    throw new Unconfirmed('Connection lost.');
  });
  const once: Once<[], string> = { name: 'stake', describe: () => ['your stake', 'paid'] };
  const press = () =>
    expect(sendOnce(once, pay, [])).rejects.toThrow(/whether your stake was paid/);
  await press();
  // This tab only finds the lost payment on the phone now.
  const entries = unfinishedWork.store.get();
  // Empties the store in memory and puts the entries back at the next `read`. This press therefore
  // starts without knowing of the lost payment and finds it on the way. It must stop there, and
  // the press after it may pay.
  unfinishedWork.store.set({});
  jest
    .spyOn(unfinishedWork, 'read')
    .mockImplementationOnce(async () => unfinishedWork.store.set(entries));
  await press();
  expect(pay).toHaveBeenCalledTimes(1);
  await press();
  expect(pay).toHaveBeenCalledTimes(2);
  await unfinishedWork.keep(unfinishedWork.requestName('stake'), undefined);
});

test('does not show a sent video among the recordings that the member may discard', async () => {
  const once: Once<[link: string], string> = {
    name: 'video 7',
    describe: () => ['your video', 'sent for review'],
    check: async () => undefined,
  };
  // The link is among the arguments of the request. Once the request has succeeded, it must not be
  // listed as a kept recording.
  await sendOnce(once, async () => 'sent', ['https://video.test/7']);
  expect(keptVideos()).toEqual([]);
});

const look = jest.fn(async () => [...server.polls]);

/**
 * A small form whose text is the draft. `args` holds what the field says now, so it can be
 * compared with what was sent, and `forget` empties the field.
 */
function useForm() {
  const [text, type] = useState('Bus?');
  const sending = useAction(send, {
    draft: { args: [text], forget: () => type('') },
    once: {
      name: 'poll',
      describe: () => ['your poll', 'posted'],
      before: [],
      list: look,
      match: (newEntries, title) => newEntries.find((poll) => poll.title === title)?.id,
    },
  });
  return { text, type, run: sending.run };
}

test.each([
  ['while the request is running', false],
  ['after the reply was lost', true],
])('keeps text that was changed %s, and clears text that was sent', async (_, isLost) => {
  for (const edited of ['Bus?', 'Bus or train?']) {
    // The polls are emptied for each round. As `before` is empty too, the last round's "Bus?"
    // would otherwise count as a new result.
    Object.assign(server, { polls: [], isLost });
    if (isLost) look.mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
    const { result, unmount } = renderHook(useForm);
    await act(async () => void result.current.run('Bus?'));
    // With a lost reply, the edit comes after the request has failed. Otherwise no time passes,
    // and the edit falls within the second that the server takes.
    await passTime(isLost ? ANSWER_MS : 0);
    act(() => result.current.type(edited));
    await passTime(12_000);
    // Typing "Bus?" again leaves the text as it was sent, so it is cleared. "Bus or train?" is new
    // work and must stay.
    expect(result.current.text).toBe(edited === 'Bus?' ? '' : edited);
    unmount();
  }
});
