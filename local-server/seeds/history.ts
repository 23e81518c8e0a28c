import { accountById } from '../areas/accounts';
import { addDiamonds } from '../areas/diamonds';
import { merchantById, offerById } from '../areas/market';
import { notify } from '../areas/notifications';
import { judge, startQuiz } from '../areas/quizzes';
import { redeem, reverse } from '../areas/redemptions';
import { sendDiamonds } from '../areas/transfers';
import { addCash } from '../areas/wallet';
import type { World } from '../kernel/world';
import type { State } from '../state';

const DAY = 24 * 3600_000;

const MEMBER = 11;
const FRIEND = 12;

/**
 * Lets the seeded members live through their last weeks by the server's own rules, so that
 * balances, histories and notices fit together.
 */
export function seedHistory(state: State, now: number): void {
  let at = now;
  const world: World = {
    state,
    now: () => at,
    saved: async () => {},
    say() {},
    push() {},
    online: () => false,
  };
  const redeemed = (offerId: number) => {
    const offer = offerById(world, offerId);
    const merchant = offer && merchantById(world, offer.merchantId);
    const account = accountById(world, MEMBER);
    return (
      offer && merchant && account && redeem(world, account, merchant, offer, `seed ${offerId}`)
    );
  };
  /** Finishes a quiz with some of its questions right. */
  const played = (userId: number, quizId: number, right: number) => {
    const attempt = startQuiz(world, userId, quizId);
    const known = attempt.orders.slice(0, right);
    judge(
      world,
      attempt,
      new Map(known.map(({ questionId, order }) => [questionId, order.indexOf(0) + 1])),
    );
  };
  const days: [ago: number, run: () => unknown][] = [
    [60, () => addDiamonds(world, MEMBER, 100, 'Welcome to Brivano')],
    [45, () => [FRIEND, 14, 15, 17].map((id) => addDiamonds(world, id, 100, 'Welcome to Brivano'))],
    [40, () => addDiamonds(world, MEMBER, 150, 'Three friends joined with your link')],
    [
      40,
      () => state.earn.invites.push(...[101, 103, 104].map((userId) => ({ by: MEMBER, userId }))),
    ],
    [33, () => redeemed(6101)],
    [31, () => state.memberships.push({ userId: MEMBER, tier: 'plus', endsAt: now + 20 * DAY })],
    [25, () => addCash(world, 15, 'deposit', 25_000, 'M-Pesa top-up')],
    [21, () => addCash(world, 14, 'deposit', 12_000, 'M-Pesa top-up')],
    [14, () => addCash(world, MEMBER, 'deposit', 1_500, 'M-Pesa top-up')],
    ...Array.from({ length: 19 }, (_, i): [number, () => unknown] => [
      18.9 - i,
      () => played(MEMBER, (i % 4) + 1, 4 + (i % 3)),
    ]),
    ...[12, 11, 9, 6].map((ago): [number, () => unknown] => [ago, () => played(FRIEND, 6, 5)]),
    [10, () => addCash(world, FRIEND, 'deposit', 800, 'M-Pesa top-up')],
    [9, () => redeemed(5701)],
    [8, () => addCash(world, MEMBER, 'pool', 420, 'Quiz pool prize')],
    [
      7,
      () =>
        state.redemptions.made
          .filter((made) => made.offerId === 5701)
          .map((made) => reverse(world, made)),
    ],
    [
      6,
      () =>
        addDiamonds(world, MEMBER, 60, 'Season bonus', { bucket: 'promo', endsAt: now + 18 * DAY }),
    ],
    [5, () => addCash(world, MEMBER, 'task', 1_250, 'Task: shelf photos')],
    [4, () => redeemed(5301)],
    [
      3,
      () =>
        notify(world, MEMBER, 'system', 'New sign-in', {
          body: 'Your account was opened on another phone.',
        }),
    ],
    [
      2.5,
      () =>
        notify(world, MEMBER, 'quiz', 'New quiz: Counties of Kenya', {
          body: 'One diamond for every right answer.',
        }),
    ],
    [
      2,
      () =>
        notify(world, MEMBER, 'course', 'Your next lesson is waiting', {
          body: 'Money basics: keeping a simple book.',
        }),
    ],
    [1.2, () => redeemed(5103)],
    [
      1.1,
      () => {
        for (const notice of state.notifications.list) notice.read = true;
      },
    ],
    [
      0.8,
      () =>
        notify(world, MEMBER, 'offer', 'KSh 400 off at Nyota Hair & Beauty', {
          body: 'Knotless braids, for 60 diamonds.',
        }),
    ],
    [
      0.3,
      () => {
        const from = accountById(world, FRIEND);
        const to = accountById(world, MEMBER);
        const sending = { amount: 20, key: 'seed', note: 'For the tickets. Asante!', days: 7 };
        if (from && to) sendDiamonds(world, from, to, sending);
      },
    ],
  ];
  for (const [ago, run] of days.sort(([a], [b]) => b - a)) {
    at = now - ago * DAY;
    run();
  }
}
