import type { MemberLookup, TransferPolicy } from '@/member-frame/data/diamonds';
import { formatCount } from '@/utils/currency';

/** What the member entered, as they typed it. */
export interface GiftForm {
  amount: string;
  note: string;
  /** How many days the recipient has to claim it. Undefined for the default. */
  days: number | undefined;
}

export const EMPTY_GIFT_FORM: GiftForm = { amount: '', note: '', days: undefined };

export interface Gift {
  member: MemberLookup;
  /** The amount that is taken from the sender. */
  amount: number;
  fee: number;
  /** The amount that the recipient gets. */
  net: number;
  /** How many days the recipient has to claim it. */
  days: number;
  note: string;
}

export function giftOf(member: MemberLookup, form: GiftForm, policy: TransferPolicy): Gift {
  const amount = Number(form.amount);
  const fee = Math.round((policy.feePct / 100) * amount);
  return {
    member,
    amount,
    fee,
    net: amount - fee,
    days: form.days ?? policy.defaultExpiryDays,
    note: form.note.trim(),
  };
}

/** Returns the known reasons why the server would refuse the amount. */
export function faultsOf(amount: number, policy: TransferPolicy): string[] {
  const { minAmount, maxAmount, sendableBalance, remainingToday } = policy;
  return [
    amount > 0 && amount < minAmount && `The smallest transfer is ${minAmount} diamonds.`,
    maxAmount > 0 &&
      amount > maxAmount &&
      `The largest single transfer is ${formatCount(maxAmount)} diamonds.`,
    amount > sendableBalance &&
      `You have ${formatCount(sendableBalance)} earned diamonds to send. Bonus diamonds cannot be sent.`,
    remainingToday !== undefined &&
      amount > remainingToday &&
      `You can still send ${formatCount(remainingToday)} diamonds today.`,
  ].filter((fault) => fault !== false);
}

export const firstName = (name: string): string => name.split(' ')[0] ?? name;
