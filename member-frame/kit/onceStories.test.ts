import { AccountChanged } from '../../api/account';
import { currentIdempotencyKey } from '../../api/request';
import { dice } from '../../local-server/testWorld';
import { onAlert } from '../../services/alert';
import { unfinishedWork } from '../../services/unfinishedWork';
import { ReadFailed, Unconfirmed } from '../../utils/failure';
import { Refused } from '../../utils/reply';
import { hearServerTime } from '../../utils/time';
import { DoneBefore, doubtOf, lookUpQuietly, type Once, sendOnce } from './once';

/**
 * Random stories of a member who sends money to two friends on a bad connection, sometimes from two
 * tabs. If one goes wrong, the test prints it.
 */

const mockPhone = new Map<string, string>();
jest.mock('../../platform/storage', () => ({
  storage: {
    get: async (key: string) => mockPhone.get(key) ?? null,
    set: async (key: string, value: string) => void mockPhone.set(key, value),
  },
}));

/** A friend's id, and dollars. */
type Payment = [to: number, amount: number];

const PAYMENTS: readonly Payment[] = [
  [7, 1],
  [7, 2],
  [8, 1],
];

const wordsFor = (to: number, amount: number) => `$${amount} to friend ${to}`;

interface Request {
  id: number;
  key: string;
  what: string;
  isSent?: boolean;
  /** The member was told about it, or was asked about it and went on. */
  isKnown?: boolean;
  /** Earlier requests for the same that the member didn't know about. */
  unknown: readonly Request[];
}

const ENDS = [
  'sent',
  'sent, but no reply',
  'sent after two seconds, but no reply',
  'never arrived',
  'refused',
  'sent, but the app ended',
  'sent after two seconds, but the app ended',
  'never arrived, and the app ended',
] as const;

/** Tells a story. Returns it if something goes wrong. */
async function tell(seed: number): Promise<string | undefined> {
  const roll = dice(seed);
  const oneOf = <T>(all: readonly T[]) => all[roll(all.length)] as T;
  const story = [`Story ${seed}`];
  const faults: string[] = [];

  // Some servers do a request only once if its key is repeated, and some actions have a list in
  // which the app can look.
  const [knowsKeys, hasList] = [oneOf([true, false]), oneOf([true, false])];
  const requests: Request[] = [];
  const sent = () => requests.filter((one) => one.isSent);
  let end: (typeof ENDS)[number] = 'sent';
  let isOffline = false;
  let question: string | undefined;

  async function pay(...payment: Payment): Promise<Request> {
    const [key, what, now] = [currentIdempotencyKey(), wordsFor(...payment), end];
    // Only the first of two requests goes wrong.
    end = 'sent';
    const earlier = requests.find((one) => one.key === key);
    if (question?.includes(what) && !earlier) faults.push(`a new key for ${what}`);
    const request = (knowsKeys && earlier) || { id: requests.length, key, what, unknown: [] };
    if (now === 'refused') throw new Refused('', 'Wait a minute.');
    for (const one of requests) one.isKnown ||= question?.includes(one.what);
    question = undefined;
    if (request !== earlier) {
      request.unknown = requests.filter((one) => one.what === what && !one.isKnown);
      requests.push(request);
    }
    const arrive = () => {
      request.isSent = true;
    };
    if (now.includes('after two seconds')) setTimeout(arrive, 2_000);
    else if (now.startsWith('sent')) arrive();
    // This leaves the same on the phone.
    if (now.endsWith('the app ended')) throw new AccountChanged();
    if (!request.isSent || now.endsWith('no reply')) throw new Unconfirmed();
    return request;
  }
  const steps: Once<Payment, Request, Request> = {
    name: `story ${seed}`,
    describe: (...payment) => [wordsFor(...payment), 'sent'],
    ...(hasList && {
      list: async () => {
        if (isOffline) throw new ReadFailed();
        return sent();
      },
      match: (fresh, ...payment) => fresh.find(({ what }) => what === wordsFor(...payment)),
    }),
  };

  /** The member reads "$1 to friend 7 was sent." */
  function read(words: string): void {
    const meant = sent().filter(({ what }) => words.startsWith(`${what} was sent`));
    if (meant.length === 0) faults.push(`“${words}”`);
    for (const one of meant) one.isKnown = true;
  }
  const succeeded = new Set<Request>();
  function succeed(request: Request, what: string): void {
    if (request.what !== what || succeeded.has(request)) faults.push(`never sent ${what}`);
    succeeded.add(request);
    request.isKnown = true;
  }
  const stop = onAlert(({ message }) => read(message));

  for (let press = 0; press < 6 && faults.length === 0; press += 1) {
    end = oneOf(ENDS);
    isOffline = oneOf([true, false, false]);
    question = doubtOf(steps);
    const hasEnded = end.endsWith('the app ended');
    const tabs = Array.from({ length: oneOf([1, 1, 1, 2]) }, () => oneOf(PAYMENTS));
    const whats = tabs.map((payment) => wordsFor(...payment));
    story.push(`${whats.join(' and ')}: ${end}${isOffline ? ', no list' : ''}`);
    if (question) story.push(`(after “${question}”)`);
    const made = Promise.all(
      tabs.map((payment) =>
        sendOnce(steps, pay, payment).catch((error) => {
          if (error instanceof DoneBefore) read(error.message);
        }),
      ),
    );
    let isOver = false;
    void made.then(() => {
      isOver = true;
    });
    while (!isOver) await jest.advanceTimersByTimeAsync(500);
    for (const [tab, request] of (await made).entries()) {
      if (request) succeed(request, whats[tab] ?? '');
    }
    if (hasEnded) unfinishedWork.store.set({});
    await unfinishedWork.read();

    const waited = oneOf([0, 0, 10, 6 * 60, 8 * 3600]);
    await jest.advanceTimersByTimeAsync(waited * 1000);
    if (waited) story.push(`${waited} seconds later`);
    const found = waited ? await lookUpQuietly(steps) : undefined;
    if (found?.made) succeed(found.made, wordsFor(...found.asked));
    for (const { what, unknown } of sent())
      if (unknown.some((one) => one.isSent)) faults.push(`sent ${what} twice`);
  }
  stop();
  await unfinishedWork.keep(unfinishedWork.requestName(steps.name), undefined);
  return faults.length > 0 ? [...story, ...faults].join('\n') : undefined;
}

beforeEach(() => {
  jest.useFakeTimers();
  hearServerTime(new Date().toUTCString(), 0);
});
afterEach(() => jest.useRealTimers());

test('members never pay twice without being asked, and only read what is true', async () => {
  for (let seed = 1; seed <= 1_000; seed += 1) expect(await tell(seed)).toBeUndefined();
});
