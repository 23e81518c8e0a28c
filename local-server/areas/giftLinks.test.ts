/** @jest-environment node */

import { DAY } from '@/local-server/kernel/days';
import { quietWorld } from '@/local-server/testWorld';
import { records } from '@/utils/json';
import { openAccount } from './accounts';
import { joinByGift } from './giftLinks';

test('a member has one gift link, which counts how often others open it', () => {
  const server = quietWorld();
  const [anne, ben] = [11, 12];
  const make = (note: string) => server.ask(anne, '/gift/send', { note });
  const open = (userId: number, token = '') => server.ask(userId, '/api/gift/landing', { token });
  expect(server.ask(anne, '/api/share-gift/status')).toEqual({ success: false });

  const { url } = make('Try this');
  // Sending again returns the same link with its first note; the new note is dropped.
  expect(make('Another note')).toMatchObject({ url, note: 'Try this', opened: false });
  const token = String(url).split('/').at(-1);
  // The sender's own visit isn't counted, so the total after both visits is 1.
  open(anne, token);
  expect(open(ben, token)).toMatchObject({ note: 'Try this', gift_amount: 50 });
  expect(server.ask(anne, '/api/share-gift/status')).toMatchObject({ url, times_opened: 1 });
  expect(open(ben, 'other').error).toMatch(/not found/);
});

test('the first newcomer who joins in time and plays gets the gift, and so does the sender', () => {
  const { world, ask, pass } = quietWorld();
  const anne = 11;
  const token = String(ask(anne, '/gift/send').url).split('/').at(-1) ?? '';
  // Opens the account directly and then ties it to the link, without going through a sign-up
  // route.
  const join = (name: string) => {
    const { id } = openAccount(world, { name });
    expect(joinByGift(world, token, id)).toBe(true);
    return id;
  };
  const play = (id: number) => {
    const { attempt_id } = ask(id, '/api/quiz/practice/start');
    const answers = [{ question_id: 1, answer_id: 1 }];
    ask(id, '/api/mobile/quiz/submit', { attempt_id, answers });
  };
  // Reduces the coin history to the gifts, as pairs of amount and promo flag, so that a missing or
  // doubled gift shows up.
  const fromGifts = (id: number) =>
    records(ask(id, '/api/coin/transactions', { limit: 50 }).transactions)
      .filter(({ type }) => type === 'earn_gift')
      .map(({ amount, is_promo }) => [amount, is_promo]);
  const landing = (id: number) => ask(id, '/api/gift/landing', { token });
  const isTheirs = (id: number) => landing(id).is_yours;

  // The order matters. Idle joins first but never plays, and Zuri plays before Musa, so the test
  // shows that the first to play gets the gift, not the first to join.
  const [idle, zuri, musa] = [join('Idle'), join('Zuri'), join('Musa')];
  // Until somebody has played, the gift is still open to a newcomer who joined by the link.
  expect(isTheirs(zuri)).toBe(true);
  expect(landing(12)).toMatchObject({ gift_amount: 50 });
  for (const id of [zuri, musa]) play(id);
  expect([idle, zuri, musa, anne].map(fromGifts)).toEqual([[], [[50, true]], [], [[50, true]]]);
  // After both have played, only Zuri keeps the claim; Musa loses it despite having joined in
  // time.
  expect([idle, zuri, musa].map(isTheirs)).toEqual([false, true, false]);

  // The page offers no gift that was already claimed or has expired.
  expect([zuri, musa, 12].map((id) => landing(id).gift_amount)).toEqual([50, 0, 0]);
  expect(ask(anne, '/api/share-gift/status')).toMatchObject({ is_over: true });

  // A second link, from member 12, is needed because the first gift is already claimed.
  const late = String(ask(12, '/gift/send').url).split('/').at(-1) ?? '';
  // Eight days are enough for the link to expire. Joining and playing after that earns nothing for
  // either side.
  pass(8 * DAY);
  const { id } = openAccount(world, { name: 'Late' });
  joinByGift(world, late, id);
  play(id);
  expect([fromGifts(id), fromGifts(12)]).toEqual([[], []]);
  expect(ask(id, '/api/gift/landing', { token: late })).toMatchObject({ gift_amount: 0 });
  // The new member still counts as invited by the sender.
  expect(ask(12, '/affiliate/stats')).toMatchObject({ signup_count: 1, tested_count: 1 });
});
