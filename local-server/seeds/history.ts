/*
 * Gives the seeded members a past by calling the areas' own functions on a temporary world around
 * the given state. Its clock is a variable: `ago` sets it, and the functions called next see that
 * moment as the present. The order of the steps therefore matters, for instance where a redemption
 * is reversed or notices are marked as read. A few records, such as invites and the membership,
 * are written to the state directly.
 */
import { type Account, accountById } from '../areas/accounts';
import { DAY } from '../areas/days';
import { addDiamonds } from '../areas/diamonds';
import { type Merchant, merchantById, type Offer, offerById } from '../areas/market';
import { type NotificationKind, notify } from '../areas/notifications';
import { judge, startQuiz } from '../areas/quizzes';
import { type Redemption, redeem, reverse } from '../areas/redemptions';
import { sendDiamonds } from '../areas/transfers';
import { addCash } from '../areas/wallet';
import type { World } from '../kernel/world';
import type { State } from '../state';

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
    folder: '',
    // Reads `at` anew on each call, so moving it changes the time for every later step.
    now: () => at,
    saved: async () => {},
    say() {},
    push() {},
    online: () => false,
  };
  // The cast hides a missing account, so the accounts must be in the state before this runs.
  const member = accountById(world, MEMBER) as Account;
  const friend = accountById(world, FRIEND) as Account;
  const ago = (days: number) => {
    at = now - days * DAY;
  };
  const tell = (kind: NotificationKind, title: string, body: string) =>
    notify(world, MEMBER, kind, title, body);
  const redeemed = (offerId: number): Redemption => {
    const offer = offerById(world, offerId) as Offer;
    const merchant = merchantById(world, offer.merchantId) as Merchant;
    // The key is built from the offer's id, so it differs only as long as each offer is redeemed
    // once here.
    return redeem(world, member, merchant, offer, `seed ${offerId}`);
  };
  // Answers the first `right` questions and leaves the others out of the map.
  const played = (userId: number, quizId: number, right: number) => {
    const attempt = startQuiz(world, userId, quizId);
    const known = attempt.orders.slice(0, right).map(({ questionId, order }) => {
      // Gives the position of choice 0 in the shuffled order, counted from 1: in [2, 0, 1] it is
      // 2.
      return [questionId, order.indexOf(0) + 1] as const;
    });
    judge(world, attempt, new Map(known));
  };

  ago(60);
  for (const id of [MEMBER, FRIEND, 14, 15, 17]) addDiamonds(world, id, 100, 'Welcome to Brivano');
  ago(40);
  for (const userId of [101, 103, 104]) {
    state.earn.invites.push({ by: MEMBER, userId });
    addDiamonds(world, MEMBER, 50, 'A friend joined with your link');
  }
  ago(33);
  redeemed(6101);
  // Counts from the real `now`, not from the moved clock, so the membership still has 20 days
  // left.
  state.memberships.push({ userId: MEMBER, tier: 'plus', endsAt: now + 20 * DAY });
  ago(25);
  addCash(world, 15, 'deposit', 25_000, 'M-Pesa top-up');
  addCash(world, 14, 'deposit', 12_000, 'M-Pesa top-up');
  // Plays 19 rounds, from 18.9 to 0.9 days ago. On day 17 that is quiz 2 with 6 right answers. The
  // clock then goes back to 14 days ago, so the calls are not in order of time.
  for (let day = 18; day >= 0; day -= 1) {
    ago(day + 0.9);
    played(MEMBER, (day % 4) + 1, 4 + (day % 3));
    if (day % 4 === 0) played(FRIEND, 6, 5);
  }
  ago(14);
  addCash(world, MEMBER, 'deposit', 1_500, 'M-Pesa top-up');
  addCash(world, FRIEND, 'deposit', 800, 'M-Pesa top-up');
  ago(9);
  const laundry = redeemed(5701);
  ago(8);
  addCash(world, MEMBER, 'pool', 420, 'Quiz pool prize');
  ago(7);
  reverse(world, laundry);
  ago(6);
  addDiamonds(world, MEMBER, 60, 'Season bonus', { bucket: 'promo', endsAt: now + 18 * DAY });
  ago(5);
  addCash(world, MEMBER, 'task', 1_250, 'Task: shelf photos');
  ago(4);
  redeemed(5301);
  ago(3);
  tell('system', 'New sign-in', 'Your account was opened on another phone.');
  ago(2.5);
  tell('quiz', 'New quiz: Counties of Kenya', 'One diamond for every right answer.');
  ago(2);
  tell('course', 'Your next lesson is waiting', 'Setting a fair price');
  ago(1.2);
  redeemed(5103);
  // Must come before the last two steps, so that the offer's notice below stays unread.
  for (const notice of state.notifications.list) notice.read = true;
  ago(0.8);
  tell('offer', 'KSh 400 off at Nyota Hair & Beauty', 'Knotless braids, for 60 diamonds.');
  ago(0.3);
  const note = 'For the tickets. Asante!';
  sendDiamonds(world, friend, member, { amount: 20, key: 'seed', note, days: 7 });
}
