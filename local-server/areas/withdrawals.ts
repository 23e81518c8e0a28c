import { area } from '@/local-server/kernel/area';
import { DAY } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { choiceParam, numberParam, requiredText, textParam } from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { type MemberCall, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';
import { localPhone, maskedPhone } from '@/utils/phone';
import { isEmail } from '@/utils/typed';
import { paidBattles } from './battles/battle';
import { sendText } from './codes';
import { finishedCrashGames } from './crash';
import { takeDiamonds } from './diamonds';
import { isExcluded } from './exclusion';
import { paidDuels } from './friendQuizzes/challenge';
import { moveMoney } from './money';
import { notify } from './notifications';
import { payingPhone } from './payments';
import { paidPools } from './pools/contest';
import { paidRounds } from './rounds/attempts';
import { paidTournaments } from './tournaments/tournament';
import {
  addCash,
  cashOf,
  FLOORS,
  FLOORS_REPLY,
  POTS,
  type Pot,
  payFromPots,
  potOf,
  potsReply,
  splitAmount,
  usd,
} from './wallet';

const MANUAL_DAYS = 5;
const METHODS = ['mobile', 'bank', 'paypal'] as const;

/** In cents. */
interface Part {
  pot: Pot;
  amount: number;
  fee: number;
  tax: number;
}

/** Cash that a member withdraws. */
export interface Withdrawal {
  id: number;
  userId: number;
  method: (typeof METHODS)[number];
  /** "254" and nine digits, or all details that staff need to send the money by hand. */
  to: string;
  /** What members see as the destination, such as "KCB •••• 1234". */
  destination: string;
  parts: Part[];
  at: number;
  sent: boolean;
}

declare module '@/local-server/kernel/world' {
  interface State {
    withdrawals: Withdrawal[];
  }
}

const sum = (parts: Part[], field: 'amount' | 'fee' | 'tax') =>
  parts.reduce((total, part) => total + part[field], 0);

/** Sends what is due: M-Pesa payouts at once, all others within the promised days. */
function sendWithdrawals(world: World): void {
  for (const withdrawal of world.state.withdrawals) {
    const dueAt = withdrawal.at + (withdrawal.method === 'mobile' ? 0 : MANUAL_DAYS * DAY);
    if (withdrawal.sent || world.now() < dueAt) continue;
    const { id, userId, parts } = withdrawal;
    const fees = sum(parts, 'fee') + sum(parts, 'tax');
    moveMoney(world, `withdrawal ${id}`, 'fees usd', fees, `Fee of withdrawal ${id}`);
    moveMoney(
      world,
      `withdrawal ${id}`,
      'outside usd',
      sum(parts, 'amount') - fees,
      `Withdrawal ${id}`,
    );
    withdrawal.sent = true;
    if (withdrawal.method === 'mobile') continue;
    const words = `${usd(netOf(withdrawal))} to ${withdrawal.destination}.`;
    notify(world, userId, 'money', 'Your payout was sent', words);
  }
}

export const withdrawalsOf = ({ state }: World, userId: number): Withdrawal[] =>
  state.withdrawals.filter((one) => one.userId === userId);

/**
 * Returns the only number that a member's payouts can go to, once they have made an M-Pesa payout.
 * A thief with an unlocked phone can't send the money to another number.
 */
const lockedPhoneOf = (world: World, userId: number): string | undefined =>
  withdrawalsOf(world, userId).find(({ method }) => method === 'mobile')?.to;

/** Counts the games that a member has paid for. */
const countPaidPlays = (world: World, userId: number): number =>
  paidRounds(world, userId).length +
  paidPools(world, userId).length +
  paidBattles(world, userId).length +
  paidDuels(world, userId).length +
  paidTournaments(world, userId).length +
  finishedCrashGames(world, userId).filter(({ fromPrizes }) => !fromPrizes).length;

/**
 * Members must pay for a game before their first withdrawal, unless they turned on Self-Exclusion.
 */
export const mayWithdraw = (world: World, userId: number): boolean =>
  countPaidPlays(world, userId) > 0 ||
  isExcluded(world, userId) ||
  withdrawalsOf(world, userId).length > 0;

/**
 * Returns how much of a pot can be withdrawn. Prizes need a paid game first, even after
 * Self-Exclusion.
 */
function availableIn(world: World, userId: number, pot: Pot): number {
  const cash = potOf(world, userId, pot);
  const isHeld = pot === 'pool' && countPaidPlays(world, userId) === 0;
  return isHeld || cash < FLOORS[pot] ? 0 : cash;
}

/** Returns how much a member can withdraw, in cents, once `mayWithdraw` allows it. */
export const withdrawableOf = (world: World, userId: number): number =>
  POTS.reduce((total, pot) => total + availableIn(world, userId, pot), 0);

const partOf = (pot: Pot, amount: number): Part => ({
  pot,
  amount,
  fee: Math.max(1, Math.round(amount / 100)),
  // Winnings are taxed when they are withdrawn.
  tax: pot === 'pool' ? Math.round(amount / 20) : 0,
});

/**
 * Splits an amount into parts, one for each pot. Without a `source`, it is taken from all open
 * pots, in the order of `POTS`.
 */
function splitPayout(world: World, userId: number, source: Pot | undefined, cents: number): Part[] {
  if (source && potOf(world, userId, source) < FLOORS[source]) {
    throw new Refusal(`This wallet unlocks at ${usd(FLOORS[source])}.`);
  }
  const withdrawable = (pot: Pot) => availableIn(world, userId, pot);
  const parts = splitAmount(source ? [source] : POTS, cents, withdrawable).map(({ pot, amount }) =>
    partOf(pot, amount),
  );
  const max = sum(parts, 'amount');
  if (max < cents) {
    const hasHeldPrizes = withdrawable('pool') < potOf(world, userId, 'pool');
    const why = hasHeldPrizes ? ' To withdraw prizes, play a paid quiz first.' : '';
    throw new Refusal(`You can withdraw up to ${usd(max)}.${why}`);
  }
  if (cents <= sum(parts, 'fee') + sum(parts, 'tax')) {
    throw new Refusal('The fee would take the whole amount. Withdraw more.');
  }
  return parts;
}

function requestedParts({ world, caller }: MemberCall, params: Wire): Part[] {
  const amount = (numberParam(params, 'amount') ?? 0) * 100;
  const cents = Math.round(amount);
  if (cents < 1 || Math.abs(amount - cents) > 1e-6) throw new Refusal('Enter a valid amount.');
  const source = params.wallet_source ? choiceParam(params, 'wallet_source', POTS) : undefined;
  return splitPayout(world, caller.id, source, cents);
}

function checkPayoutPhone(world: World, userId: number, input: string): string {
  const phone = payingPhone(input);
  const lockedPhone = lockedPhoneOf(world, userId);
  if (lockedPhone && lockedPhone !== phone) {
    throw new Refusal(
      `We can only send your payouts to ${maskedPhone(lockedPhone)}. To change this number, contact Brivano support.`,
    );
  }
  return phone;
}

/** Returns the reference that members see, and can give to Brivano support. */
export const referenceOf = ({ id }: Pick<Withdrawal, 'id'>): string => `W${id}`;

function withdraw(world: World, request: Omit<Withdrawal, 'id' | 'at' | 'sent'>): Withdrawal {
  const { userId, destination, parts } = request;
  const id = newId(world);
  payFromPots(world, userId, parts, `withdrawal ${id}`, `Withdrawal to ${destination}`);
  const withdrawal = { ...request, id, at: world.now(), sent: false };
  world.state.withdrawals.push(withdrawal);
  sendWithdrawals(world);
  return withdrawal;
}

/** Sends all winnings of a seeded member to their phone. */
export function withdrawWinnings(world: World, userId: number, to: string): void {
  const cents = potOf(world, userId, 'pool');
  const destination = maskedPhone(to);
  withdraw(world, { userId, method: 'mobile', to, destination, parts: [partOf('pool', cents)] });
}

/** Every withdrawal that has reached a member. */
export const sentWithdrawals = ({ state }: World): Withdrawal[] =>
  state.withdrawals.filter(({ sent }) => sent);

/** Returns how much arrives, after the fee and the tax. */
export const netOf = ({ parts }: Pick<Withdrawal, 'parts'>): number =>
  sum(parts, 'amount') - sum(parts, 'fee') - sum(parts, 'tax');

export const amountOf = ({ parts }: Pick<Withdrawal, 'parts'>): number => sum(parts, 'amount');

const maskAccount = (account: string) => `•••• ${account.slice(-4)}`;

const isKnownDestination = (
  world: World,
  { userId, method, to }: Pick<Withdrawal, 'userId' | 'method' | 'to'>,
) => withdrawalsOf(world, userId).some((one) => one.method === method && one.to === to);

/** Tells a member about every payout, also by text message and email, in case it was not theirs. */
function notifyOfPayout(
  world: World,
  { id, phone, email }: Account,
  cents: number,
  destination: string,
  isNew: boolean,
) {
  const title = isNew ? 'Payout to a new destination' : 'Payout from your wallet';
  const words = `${usd(cents)} from your wallet is being sent to ${destination}. If you didn’t ask for this, contact Brivano support at once.`;
  notify(world, id, 'money', title, words, { url: '/support-tickets' });
  for (const address of [phone, email]) if (address) sendText(world, address, words);
}

const rpcRoutes: RpcRoutes = {
  '/api/wallet/info': member(({ world, caller }) => {
    const lockedPhone = lockedPhoneOf(world, caller.id);
    const phone = lockedPhone ?? caller.phone;
    return {
      success: true,
      balance: cashOf(world, caller.id) / 100,
      ...potsReply(world, caller.id),
      ...extraFields(FLOORS_REPLY),
      can_withdraw: mayWithdraw(world, caller.id),
      paid_plays: countPaidPlays(world, caller.id),
      phone_locked: lockedPhone !== undefined,
      locked_phone: localPhone(lockedPhone ?? ''),
      default_phone: localPhone(phone),
      masked_phone: maskedPhone(phone),
      manual_payout_days: MANUAL_DAYS,
    };
  }),

  '/api/wallet/withdraw/estimate': member((call, params) => {
    const parts = requestedParts(call, params);
    const [fee, tax] = [sum(parts, 'fee'), sum(parts, 'tax')];
    return {
      success: true,
      fee: fee / 100,
      tax_amount: tax / 100,
      net_amount: netOf({ parts }) / 100,
    };
  }),

  '/api/wallet/withdraw': member((call, params) => {
    const { world, caller } = call;
    if (!mayWithdraw(world, caller.id)) {
      const words = 'Play a paid quiz before your first withdrawal.';
      throw new Refusal(words, '', { paywall: true });
    }
    const method = choiceParam(params, 'method', METHODS);
    const parts = requestedParts(call, params);
    let to: string;
    let destination: string;
    if (method === 'mobile') {
      to = checkPayoutPhone(world, caller.id, textParam(params, 'phone', 40));
      destination = maskedPhone(to);
    } else if (method === 'bank') {
      const bank = requiredText(params, 'bank_name', 100);
      const account = requiredText(params, 'bank_account', 40);
      to = `${bank}, ${account}, ${requiredText(params, 'bank_holder', 100)}`;
      destination = `${bank} ${maskAccount(account)}`;
    } else {
      to = requiredText(params, 'paypal_email', 200);
      if (!isEmail(to)) throw new Refusal('Enter valid PayPal email');
      destination = to;
    }
    const request = { userId: caller.id, method, to, destination, parts };
    const isNew = !isKnownDestination(world, request);
    const withdrawal = withdraw(world, request);
    notifyOfPayout(world, caller, amountOf(request), destination, isNew);
    const isManual = method !== 'mobile';
    return {
      success: true,
      amount: amountOf(request) / 100,
      ...extraFields({ net_amount: netOf(request) / 100, reference: referenceOf(withdrawal) }),
      masked_phone: isManual ? '' : destination,
      manual: isManual,
      ...(isManual && { business_days: MANUAL_DAYS, destination }),
    };
  }),

  '/api/wallet/redeem-diamonds': member(({ world, caller }) => {
    // Otherwise, members could turn on Self-Exclusion and withdraw the diamonds that everybody gets
    // for free.
    if (countPaidPlays(world, caller.id) === 0) {
      throw new Refusal('Play a paid quiz before you redeem diamonds for cash.');
    }
    try {
      takeDiamonds(world, caller.id, 1_000, 'Redeemed for cash', 'earned', 'redeem_cash');
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      throw new Refusal('You need 1,000 diamonds to redeem.');
    }
    addCash(world, caller.id, 'deposit', 1_000, 'Diamonds redeemed');
    return { success: true, message: '1,000 diamonds redeemed: $10.00 is in My Deposits.' };
  }),
};

export default area({ seed: () => ({ withdrawals: [] }), rpcRoutes, catchUp: sendWithdrawals });
