import { AccountChanged } from '@/api/account';
import { currentIdempotencyKey } from '@/api/request';
import { dice } from '@/local-server/testWorld';
import { unfinishedWork } from '@/services/unfinishedWork';
import { ReadFailed, Unconfirmed } from '@/utils/failure';
import { Refused } from '@/utils/reply';
import { setServerTime } from '@/utils/time';
import { DoneBefore, doubtOf, lookUpQuietly, type Once, sendOnce } from './once';

/**
 * Random stories of a member who pays $1 or $2 several times on a bad connection, sometimes from
 * two tabs at once. If one goes wrong, the test prints it.
 */

const mockPhone = new Map<string, string>();
jest.mock('@/platform/storage', () => ({
  storage: {
    get: async (key: string) => mockPhone.get(key) ?? null,
    set: async (key: string, value: string) => void mockPhone.set(key, value),
  },
}));

interface Payment {
  id: number;
  key: string;
  amount: number;
  isPaid?: boolean;
  /** The member has read that it was paid, or was asked about it and went on. */
  isKnown?: boolean;
  /** Earlier payments of this amount that the member didn't know about. */
  unknown: readonly Payment[];
}

const ENDS = [
  'paid',
  'paid, but no reply',
  'paid after two seconds, but no reply',
  'never arrived',
  'refused',
  'paid, but the app ended',
  'paid after two seconds, but the app ended',
  'never arrived, and the app ended',
] as const;

/** Tells a story. Returns it if something goes wrong. */
async function tellStory(seed: number): Promise<string | undefined> {
  mockPhone.clear();
  unfinishedWork.store.set({});
  const roll = dice(seed);
  const oneOf = <T>(all: readonly T[]) => all[roll(all.length)] as T;
  const story = [`Story ${seed}`];
  const faults: string[] = [];

  // Some servers do a request only once if its key is repeated, and some actions have a list in
  // which the app can look.
  const [knowsKeys, hasList] = [oneOf([true, false]), oneOf([true, false])];
  const payments: Payment[] = [];
  const paid = () => payments.filter(({ isPaid }) => isPaid);
  let end: (typeof ENDS)[number] = 'paid';
  let isOffline = false;
  let question = '';

  async function pay(amount: number): Promise<Payment> {
    const [key, outcome] = [currentIdempotencyKey(), end];
    // Only the first of two tabs has a bad connection.
    end = 'paid';
    if (outcome === 'refused') throw new Refused('', 'Wait a minute.');
    const earlier = payments.find((one) => one.key === key);
    if (question.includes(`$${amount}`) && !earlier) faults.push('a new key');
    for (const previous of payments) previous.isKnown ||= question.includes(`$${previous.amount}`);
    question = '';
    const unknown = payments.filter((one) => one.amount === amount && !one.isKnown);
    const payment = (knowsKeys && earlier) || { id: payments.length, key, amount, unknown };
    if (payment !== earlier) payments.push(payment);
    const arrive = () => {
      payment.isPaid = true;
    };
    if (outcome.startsWith('paid after')) setTimeout(arrive, 2_000);
    else if (outcome.startsWith('paid')) arrive();
    // After a sign-out, the phone has stored the same as after the end of the app.
    if (outcome.endsWith('the app ended')) throw new AccountChanged();
    if (outcome !== 'paid') throw new Unconfirmed();
    return payment;
  }
  const once: Once<[amount: number], Payment, Payment> = {
    name: `story ${seed}`,
    describe: (amount) => [`$${amount}`, 'paid'],
    ...(hasList && {
      list: async () => {
        if (isOffline) throw new ReadFailed();
        return paid();
      },
      match: (newEntries, amount) => newEntries.find((one) => one.amount === amount),
    }),
  };

  const confirmed = new Set<Payment>();
  /** The member reads what the app says about their request for `amount`. */
  function read(reply: unknown, amount: number): void {
    if (reply instanceof DoneBefore) {
      // "$1 was paid. Your new request was not sent."
      const namedPayments = paid().filter((one) =>
        reply.message.startsWith(`$${one.amount} was paid.`),
      );
      if (namedPayments.length === 0) faults.push(reply.message);
      for (const payment of namedPayments) payment.isKnown = true;
    } else if (!(reply instanceof Error)) {
      const payment = reply as Payment;
      const isTrue = payment.amount === amount && !confirmed.has(payment);
      if (!isTrue) faults.push(`$${amount} wasn’t paid`);
      confirmed.add(payment);
      payment.isKnown = true;
    }
  }

  for (let turn = 0; turn < 6 && faults.length === 0; turn += 1) {
    const tabs = oneOf([[1], [1], [2], [2], [1, 1], [1, 2]]);
    end = oneOf(ENDS);
    isOffline = oneOf([true, false, false]);
    const hasEnded = end.endsWith('the app ended');
    question = doubtOf(once) ?? '';
    story.push(`${question}\n$${tabs.join(' and $')}: ${end}${isOffline ? ', no list' : ''}`);

    const replies: unknown[] = [];
    const sending = tabs.map((amount) =>
      sendOnce(once, pay, [amount]).catch((error: unknown) => error),
    );
    void Promise.all(sending).then((all) => replies.push(...all));
    while (replies.length === 0) await jest.advanceTimersByTimeAsync(500);
    for (const [tab, reply] of replies.entries()) read(reply, tabs[tab] ?? 0);
    if (hasEnded) unfinishedWork.store.set({});
    await unfinishedWork.read();

    const seconds = oneOf([0, 0, 10, 6 * 60, 8 * 3600]);
    await jest.advanceTimersByTimeAsync(seconds * 1000);
    if (seconds) {
      story.push(`${seconds} seconds later`);
      const found = await lookUpQuietly(once);
      if (found?.result) read(found.result, ...found.args);
    }
    const isTwice = paid().some(({ unknown }) => unknown.some(({ isPaid }) => isPaid));
    if (isTwice) faults.push('paid twice');
  }
  return faults.length > 0 ? [...story, ...faults].join('\n') : undefined;
}

beforeEach(() => {
  jest.useFakeTimers();
  setServerTime(new Date().toUTCString(), 0);
});
afterEach(() => jest.useRealTimers());

test('members never pay twice without being asked, and only read what is true', async () => {
  for (let seed = 1; seed <= 1_000; seed += 1) expect(await tellStory(seed)).toBeUndefined();
});
