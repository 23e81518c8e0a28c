/*
 * Turns wire data about diamonds, their redemption, transfers between members and quizzes into
 * typed records. Each reader maps the app's field names to wire names, and the exported types
 * follow from the readers. Values are mostly taken over as they come; the total balance and the
 * expiry options are worked out here.
 */
import { list, number } from '../../utils/json';
import {
  count,
  flag,
  maybeCount,
  maybeWords,
  media,
  oneOf,
  recordOf,
  unlessFalse,
  words,
} from './fields';

/**
 * Derived from the readers, so a field that is added, renamed or removed there changes the type at
 * once.
 */
export type DiamondBalance = ReturnType<typeof toDiamondBalance>;
export type DiamondRate = ReturnType<typeof toDiamondRate>;
export type Redemption = ReturnType<typeof toRedemption>;
export type RedemptionTotals = ReturnType<typeof toRedemptionTotals>;
export type DiamondTransfer = ReturnType<typeof toTransfer>;
export type TransferPolicy = ReturnType<typeof toTransferPolicy>;
export type MemberLookup = ReturnType<typeof toMemberLookup>;
export type DiamondQuiz = ReturnType<typeof toDiamondQuiz>;
export type DiamondQuizStats = ReturnType<typeof toDiamondQuizStats>;

const toCoinWallet = recordOf({
  /** Only these can be sent to other members. */
  earned: count('balance_earned'),
  /** These expire. */
  promo: count('balance_promo'),
  /** Shown, but no longer spendable. */
  archived: count('balance_archived'),
});

/**
 * Joins two wire objects, the wallet and the expiry of its promo part. `total` leaves out
 * `archived`, which can't be spent: 120 earned, 30 promo and 50 archived give 150.
 */
export function toDiamondBalance(wallet?: unknown, expiry?: unknown) {
  const balance = toCoinWallet(wallet);
  return { ...balance, ...toExpiry(expiry), total: balance.earned + balance.promo };
}

const toExpiry = recordOf({ promoExpiresAt: maybeWords('expiry_date') });

export const toDiamondRate = recordOf({
  diamondsPerCorrectAnswer: count('diamonds_per_correct_answer', 1),
});

/**
 * `redeemedAt` is given two wire names, since the date can come under either.
 */
export const toRedemption = recordOf({
  id: count('id'),
  merchantName: words('merchant_name'),
  itemName: words('item_name'),
  itemPhotoUrl: media('item_photo_url'),
  diamondsSpent: count('diamonds_spent'),
  shillingsSaved: count('shillings_saved'),
  redeemedAt: words(['date', 'redeemed_at']),
  /** "confirmed" or "reversed". */
  state: words('state', 'confirmed'),
});

export const toRedemptionTotals = recordOf({
  confirmedCount: count('confirmed_count'),
  shillingsSaved: count('shillings_saved'),
  diamondsSpent: count('diamonds_spent'),
});

/**
 * `amount`, `fee` and `netAmount` are read one by one, and nothing here works one out from the
 * others. There are two deadlines: `expiresAt` and `hoursLeft` are for claiming, `archiveAt` and
 * `archiveHoursLeft` for using what was claimed. `canClaim` and `canCancel` are read too, not
 * derived from `state`.
 */
export const toTransfer = recordOf({
  id: count('id'),
  reference: words('reference'),
  direction: oneOf('direction', 'received', 'sent'),
  counterpartyName: words('counterparty_name'),
  /** What the sender pays. */
  amount: count('amount'),
  fee: count('fee'),
  /** What the recipient gets. */
  netAmount: count(['net_amount', 'amount']),
  note: words('note'),
  /**
   * "pending", "claimed", "archived" (claimed, not used in time), "expired" (not claimed in time,
   * returned) or "cancelled" (taken back by the sender).
   */
  state: words('state', 'pending'),
  createdAt: words('created_at'),
  expiresAt: words('expires_at'),
  claimedAt: words('claimed_at'),
  returnedAt: words('returned_at'),
  /** Whole hours left to claim. */
  hoursLeft: count('hours_left'),
  canClaim: flag('can_claim'),
  canCancel: flag('can_cancel'),
  archiveAt: words('archive_at'),
  archivedAt: words('archived_at'),
  archivedAmount: count('archived_amount'),
  archiveHoursLeft: count('archive_hours_left'),
});

/**
 * Mind what 0 means: no limit in `maxAmount` and `archiveDays`, but nothing left to send today in
 * `remainingToday`. There a missing value means no limit, so test it for undefined, not for being
 * falsy.
 */
export const toTransferPolicy = recordOf({
  enabled: unlessFalse('enabled'),
  minAmount: count('min_amount'),
  /** 0 is no maximum. */
  maxAmount: count('max_amount'),
  feePct: count('fee_pct'),
  defaultExpiryDays: count('default_expiry_days', 7),
  maxExpiryDays: count('max_expiry_days', 30),
  // The standard choices stand in only for null or undefined; a list that is sent replaces them as
  // a whole. Whatever isn't above 0 is dropped, so [0, 3, 7] becomes [3, 7].
  expiryOptions: ({ expiry_options }) =>
    list(expiry_options ?? [1, 3, 7, 14, 30])
      .map((days) => number(days))
      .filter((days) => days > 0),
  /** Days to use claimed diamonds; 0 is for ever. */
  archiveDays: count('archive_days'),
  sendableBalance: count('sendable_balance'),
  /** None without a daily limit. */
  remainingToday: maybeCount('remaining_today'),
  pendingIncoming: count('pending_incoming'),
});

export const toMemberLookup = recordOf({
  userId: count('user_id'),
  name: words('name'),
  matchedBy: oneOf('matched_by', 'email', 'phone'),
  maskedContact: words('masked_contact'),
});

export const toDiamondQuiz = recordOf({
  id: count('id'),
  name: words('name'),
  category: words('category'),
  questionCount: count('question_count', 10),
  diamondsPerCorrect: count('diamonds_per_correct', 1),
  description: maybeWords('description'),
  icon: maybeWords('icon'),
  plays: count('plays'),
  played: flag('played'),
});

/**
 * `dailyCap` and `earnedToday` are handed on side by side; what is left for today isn't worked out
 * here.
 */
export const toDiamondQuizStats = recordOf({
  attempted: count('attempted'),
  correctAnswers: count('correct_answers'),
  diamondsEarned: count('diamonds_earned'),
  dailyCap: count('daily_cap'),
  earnedToday: count('earned_today'),
});
