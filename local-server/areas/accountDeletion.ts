/*
 * Lets members delete their own account. The delete routes refuse with the first thing found
 * unsettled, such as an open order, a payout under way or money held in a game. The member then
 * confirms with the password or, if there is none, with a code. After that, other areas drop or
 * detach what belongs to the member, the personal fields are overwritten in place and the sessions
 * end. The order matters, because the checks and the confirmation read fields that the erasure
 * blanks.
 */
import { area } from '@/local-server/kernel/area';
import { requiredText, secretParam } from '@/local-server/kernel/params';
import { dropPicture } from '@/local-server/kernel/pictures';
import { extraFields } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { isRunning } from '@/utils/orderStates';
import { maskedPhone } from '@/utils/phone';
import { endSessionsOf, requirePassword } from './accounts';
import { leaveGroups } from './chat/conversations';
import { sendCode, spendCode } from './codes';
import { removeLinksOf } from './consent/linking';
import { dropScreenshots } from './earn/claims';
import { dropEmailLinks } from './emailLinks';
import { leaveEvents } from './events';
import { rememberFormer } from './former';
import { balance, type Purse, shillings } from './money';
import { earningsOf, MIN_PAYOUT, payoutsOf } from './payouts';
import { unfinishedTaskOf } from './peerTasks';
import { leaveShops } from './shops/merchants';
import { dropPapers } from './shops/papers';
import { deleteClipsOf } from './studio/clips';
import { dropTickets } from './support';
import { leaveTasks } from './tasks/life';
import { leaveTeams } from './teams/team';
import { cashOf, usd } from './wallet';
import { mayWithdraw, withdrawableOf, withdrawalsOf } from './withdrawals';

const UNPAID_WORK = ['submitted', 'revision'];

/** Returns the game or task that still holds money from this member. */
function holderOf(world: World, userId: number): string | undefined {
  // The space before the id matters: without it, a purse ending in 112 would also count as that of
  // member 12.
  const isOwn = (purse: Purse) => purse.startsWith('cash ') && purse.endsWith(` ${userId}`);
  const isPotOrEscrow = (purse: Purse) => /^(pot|escrow) /.test(purse);
  // Holds the net amount that the member has put into each pot or escrow: payments in add, money
  // back subtracts. With 50 paid in and 20 returned, the total is 30.
  const totals = new Map<Purse, number>();
  for (const { from, to, amount } of world.state.money) {
    if (isOwn(from) && isPotOrEscrow(to)) totals.set(to, (totals.get(to) ?? 0) + amount);
    if (isOwn(to) && isPotOrEscrow(from)) totals.set(from, (totals.get(from) ?? 0) - amount);
  }
  // Both conditions are needed. A member who lost a game still has a positive total, but once the
  // pot is paid out its balance is 0 and nothing is held any more. The `why` of the first matching
  // entry ends up in the message to the member.
  return world.state.money.find(
    ({ from, to }) => isOwn(from) && (totals.get(to) ?? 0) > 0 && balance(world, to) > 0,
  )?.why;
}

const shopsOf = ({ state }: World, id: number) =>
  state.market.merchants.filter(({ ownerId }) => ownerId === id);

/**
 * Returns what has to be settled before the account can be deleted, or undefined if there is
 * nothing.
 */
function reasonToStay(world: World, { id }: Account): string | undefined {
  const { orders, tasks, missions, crash, prompts } = world.state;
  const shops = shopsOf(world, id);
  const holder =
    holderOf(world, id) ??
    unfinishedTaskOf(world, id) ??
    (crash.some(({ userId, phase }) => userId === id && isBeingPlayed(phase)) && 'Crash quiz');
  const isOwnShop = (merchantId: number) => shops.some((shop) => shop.id === merchantId);
  const openOrders = orders.filter(({ state }) => isRunning(state));
  const reasons: [applies: boolean, reason: string][] = [
    [
      openOrders.some(({ userId }) => userId === id),
      'You have an order that is not finished. Collect or cancel it first.',
    ],
    [
      openOrders.some(({ merchantId }) => isOwnShop(merchantId)),
      'Your shop has orders that are not finished. Hand them over or cancel them first.',
    ],
    [
      orders.some((order) => order.userId === id && balance(world, `order ${order.id}`) > 0),
      'The refund for a cancelled order is on its way to you. Wait until it has arrived.',
    ],
    [
      shops.some((shop) => payoutsOf(world, shop.id).some(({ state }) => state === 'pending')) ||
        withdrawalsOf(world, id).some(({ sent }) => !sent),
      'A payout to you is on its way. Wait until it has arrived.',
    ],
    [
      shops.some((shop) => earningsOf(world, shop.id) >= MIN_PAYOUT),
      'Your shop has earnings. Withdraw them first.',
    ],
    [
      prompts.some(({ userId, state }) => userId === id && state === 'pending'),
      'An M-Pesa request to your phone is still open. Approve or cancel it, then try again.',
    ],
    [withdrawableOf(world, id) > 0, `You have money in your wallet. ${payoutHint(world, id)}`],
    [
      Boolean(holder),
      `Your money is held for a task or a game that is not over (${holder}). Wait until it ends, or cancel it.`,
    ],
    [
      tasks.activities.some(({ userId, state }) => userId === id && UNPAID_WORK.includes(state)),
      'Work that you submitted has not been paid yet. Wait for the review first.',
    ],
    [
      missions.some((one) => one.organiserId === id && balance(world, `mission ${one.id}`) > 0),
      'Your mission still holds money from members. Pay it out first.',
    ],
  ];
  // The order of the list decides. With an open order and money in the wallet, both entries apply,
  // but the member sees just the one about the order and meets the other on a later attempt.
  return reasons.find(([applies]) => applies)?.[1];
}

const isBeingPlayed = (phase: string): boolean => phase === 'question' || phase === 'deciding';

/**
 * Having a withdrawable amount doesn't mean that the member may withdraw it yet, so the advice
 * depends on `mayWithdraw`.
 */
const payoutHint = (world: World, userId: number): string =>
  mayWithdraw(world, userId)
    ? 'Withdraw it first.'
    : 'To withdraw it without playing first, turn on Self-Exclusion in the Danger Zone.';

/**
 * Used before a code is sent and again before the deletion itself, as an order or a payout may
 * have begun in between.
 */
function refuseUnsettled(world: World, caller: Account): void {
  const reason = reasonToStay(world, caller);
  if (reason) throw new Refusal(reason);
}

/**
 * Deletes what the member shared with links. The links stop working, because nobody would read the
 * replies.
 */
function forgetGames(world: World, id: number): void {
  const { state } = world;
  state.spills = state.spills.filter(({ makerId }) => makerId !== id);
  // The pictures go first: once the list below is filtered, the proofs of the removed dares can't
  // be found through it.
  for (const { senderId, answer } of state.dares) {
    if (senderId === id) dropPicture(world, answer?.proof ?? '');
  }
  state.dares = state.dares.filter(({ senderId }) => senderId !== id);
  state.recaps = state.recaps.filter(({ userId }) => userId !== id);
  // Keep quizzes that were played for money: having paid for one lets friends withdraw their
  // winnings.
  state.friendQuizzes = state.friendQuizzes.filter(
    ({ makerId, duel }) => makerId !== id || duel?.paidBy.length,
  );
  // Each play carries its own copy of the player's name, so blanking the account wouldn't change
  // it. This covers plays in other members' quizzes as well as in the kept ones.
  for (const play of state.friendQuizzes.flatMap(({ plays }) => plays)) {
    if (play.userId === id) play.name = NOBODY;
  }
}

const NOBODY = 'Deleted member';

/** Returns the amounts that are too small to be paid out, or an empty text. */
function lostAmounts(world: World, { id }: Account): string {
  // The part of the cash that can't be withdrawn. With 5 in cash and 4 withdrawable, 1 would be
  // lost; the 4 must be withdrawn before `reasonToStay` lets the deletion through.
  const cash = cashOf(world, id) - withdrawableOf(world, id);
  // The minimum applies to each shop, not to the sum. If it were 100, two shops with 60 each would
  // lose 120. Shops that reach the minimum are left out, because they block the deletion instead.
  const earnings = shopsOf(world, id)
    .map((shop) => earningsOf(world, shop.id))
    .filter((amount) => amount < MIN_PAYOUT)
    .reduce((sum, amount) => sum + amount, 0);
  return [cash > 0 && usd(cash), earnings > 0 && shillings(earnings)].filter(Boolean).join(' and ');
}

/**
 * Removes everything personal from the record. Its id stays, because other members' orders, chats
 * and ledgers refer to it.
 */
function eraseAccount(world: World, account: Account): void {
  const { id } = account;
  // Runs while the record still has its name and contact details, which the end of this function
  // overwrites.
  rememberFormer(world, account);
  dropEmailLinks(world, id);
  dropTickets(world, id);
  dropScreenshots(world, id);
  forgetGames(world, id);
  void deleteClipsOf(world, id);
  const { state } = world;
  const { people, notifications, switches, talentPool, earn, orders } = state;
  const isOthers = ({ userId }: { userId: number }) => userId !== id;
  earn.handles = earn.handles.filter(isOthers);
  // The loop finds the papers through the applications, so it must come before the filter.
  for (const { userId, papers } of state.applications) {
    if (userId === id) dropPapers(world, papers);
  }
  state.applications = state.applications.filter(isOthers);
  state.employerApplications = state.employerApplications.filter(isOthers);
  for (const { userId, fulfilment } of orders) {
    if (userId !== id) continue;
    const nobody = { contactName: NOBODY, contactPhone: '', address: '', note: '' };
    Object.assign(fulfilment, nobody);
    delete fulfilment.at;
  }
  // Needs the profile, so it comes before the `delete` below. Without a profile or photos there is
  // nothing to loop over.
  for (const { url } of people.profiles[id]?.photos ?? []) dropPicture(world, url);
  dropPicture(world, account.avatar);
  delete people.profiles[id];
  delete switches[id];
  delete talentPool[id];
  removeLinksOf(world, id);
  leaveTeams(world, id);
  leaveGroups(world, account);
  leaveTasks(world, id);
  leaveEvents(world, id);
  people.follows = people.follows.filter(({ by, who }) => by !== id && who !== id);
  notifications.list = notifications.list.filter(isOthers);
  leaveShops(world, id);
  delete account.temporary;
  // Changes the existing object, so that lookups by id still find it. `hasLeft` and `members` go
  // by `deletedAt`; without it, the member would still be listed.
  Object.assign(account, {
    name: NOBODY,
    email: '',
    username: '',
    phone: '',
    password: '',
    city: '',
    avatar: '',
    referralCode: '',
    verified: false,
    emailVerified: false,
    isAdmin: false,
    isSystem: false,
    profile: {},
    deletedAt: world.now(),
  });
  endSessionsOf(world, id);
}

/**
 * Sending and spending a code both use this, so they agree on the address: the phone if there is
 * one, otherwise the email.
 */
const addressOf = ({ phone, email }: Account): string => phone || email;

/**
 * Refuses codes for accounts that have a password: a thief with an unlocked phone can read the
 * codes too.
 */
function refuseCode({ password }: Account): void {
  if (password) throw new Refusal('Confirm with your password.');
}

const rpcRoutes: RpcRoutes = {
  // Members with a password confirm with it. Others are sent a code.
  '/api/account/can-delete': member(({ world, caller }) => ({
    success: true,
    otp: !caller.password,
    phone_hint: maskedPhone(caller.phone) || caller.email,
    ...extraFields({ lost: lostAmounts(world, caller) }),
  })),

  '/api/account/delete-otp': member(({ world, caller }) => {
    refuseUnsettled(world, caller);
    refuseCode(caller);
    sendCode(world, 'delete-account', addressOf(caller));
    return { success: true };
  }),

  '/api/account/delete': member((call, params) => {
    const { world, caller } = call;
    refuseUnsettled(world, caller);
    if (params.otp === undefined) requirePassword(world, caller, secretParam(params, 'password'));
    else {
      // Checked here too, because a client can send `otp` without having called `delete-otp`.
      // Otherwise, a code could stand in for the password.
      refuseCode(caller);
      spendCode(world, 'delete-account', addressOf(caller), requiredText(params, 'otp', 20));
    }
    // Comes after the confirmation, which still needs the phone, email and password hash.
    eraseAccount(world, caller);
    call.setSession(undefined);
    return { success: true };
  }),
};

export default area({ rpcRoutes });
