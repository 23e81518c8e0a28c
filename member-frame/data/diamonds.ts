import { api } from '@/api/backend';
import {
  flag,
  listOf,
  maybeNumberFrom,
  maybeTextFrom,
  media,
  numberFrom,
  oneOf,
  recordOf,
  textFrom,
  unlessFalse,
} from '@/api/fields';
import { Unconfirmed } from '@/utils/failure';
import { list, number, record } from '@/utils/json';
import { serverNow } from '@/utils/time';
import { unwrap } from './unwrap';

export type DiamondBalance = Awaited<ReturnType<typeof diamondRepository.wallet>>;
export type DiamondRate = ReturnType<typeof toDiamondRate>;
export type Redemption = ReturnType<typeof toRedemption>;
export type RedemptionTotals = ReturnType<typeof toRedemptionTotals>;
export type DiamondTransfer = ReturnType<typeof toTransfer>;
export type TransferPolicy = ReturnType<typeof toTransferPolicy>;
export type MemberLookup = ReturnType<typeof toMemberLookup>;

const toCoinWallet = recordOf({
  /** The only diamonds that can be sent to other members. */
  earned: numberFrom('balance_earned'),
  /** Diamonds that expire. */
  promo: numberFrom('balance_promo'),
  /** Diamonds that are still shown, but can't be spent any more. */
  archived: numberFrom('balance_archived'),
});

const toExpiry = recordOf({ promoExpiresAt: maybeTextFrom('expiry_date') });

const toDiamondRate = recordOf({
  diamondsPerCorrectAnswer: numberFrom('diamonds_per_correct_answer', 1),
});

export const toRedemption = recordOf({
  id: numberFrom('id'),
  merchantName: textFrom('merchant_name'),
  itemName: textFrom('item_name'),
  itemPhotoUrl: media('item_photo_url'),
  diamondsSpent: numberFrom('diamonds_spent'),
  shillingsSaved: numberFrom('shillings_saved'),
  redeemedAt: textFrom(['date', 'redeemed_at']),
  /** "confirmed" or "reversed". */
  state: textFrom('state', 'confirmed'),
});

const toRedemptionTotals = recordOf({
  confirmedCount: numberFrom('confirmed_count'),
  shillingsSaved: numberFrom('shillings_saved'),
  diamondsSpent: numberFrom('diamonds_spent'),
});

export const toTransfer = recordOf({
  id: numberFrom('id'),
  reference: textFrom('reference'),
  direction: oneOf('direction', 'received', 'sent'),
  counterpartyName: textFrom('counterparty_name'),
  /** What the sender pays. */
  amount: numberFrom('amount'),
  fee: numberFrom('fee'),
  /** What the recipient gets. */
  netAmount: numberFrom(['net_amount', 'amount']),
  note: textFrom('note'),
  /**
   * "pending", "claimed", "archived" (claimed, not used in time), "expired" (not claimed in time,
   * returned) or "cancelled" (taken back by the sender).
   */
  state: textFrom('state', 'pending'),
  createdAt: textFrom('created_at'),
  expiresAt: textFrom('expires_at'),
  claimedAt: textFrom('claimed_at'),
  returnedAt: textFrom('returned_at'),
  /** Whole hours left to claim. */
  hoursLeft: numberFrom('hours_left'),
  canClaim: flag('can_claim'),
  canCancel: flag('can_cancel'),
  archiveAt: textFrom('archive_at'),
  archivedAt: textFrom('archived_at'),
  archivedAmount: numberFrom('archived_amount'),
  archiveHoursLeft: numberFrom('archive_hours_left'),
});

export const toTransferPolicy = recordOf({
  enabled: unlessFalse('enabled'),
  minAmount: numberFrom('min_amount'),
  /** 0 means no maximum. */
  maxAmount: numberFrom('max_amount'),
  feePct: numberFrom('fee_pct'),
  defaultExpiryDays: numberFrom('default_expiry_days', 7),
  maxExpiryDays: numberFrom('max_expiry_days', 30),
  expiryOptions: ({ expiry_options }) =>
    list(expiry_options ?? [1, 3, 7, 14, 30])
      .map((days) => number(days))
      .filter((days) => days > 0),
  /** How many days the recipient has to use claimed diamonds. 0 means no limit. */
  archiveDays: numberFrom('archive_days'),
  sendableBalance: numberFrom('sendable_balance'),
  /** Undefined without a daily limit. */
  remainingToday: maybeNumberFrom('remaining_today'),
  pendingIncoming: numberFrom('pending_incoming'),
});

const toMemberLookup = recordOf({
  userId: numberFrom('user_id'),
  name: textFrom('name'),
  matchedBy: oneOf('matched_by', 'email', 'phone'),
  maskedContact: textFrom('masked_contact'),
});

const redemptionsOf = listOf('redemptions', toRedemption);
const transfersOf = listOf('transfers', toTransfer);

export type RedeemResult = ReturnType<typeof toRedeemResult>;
export type SendResult = ReturnType<typeof toSendResult>;
/** How many transfers are loaded at once. */
export const TRANSFERS_PER_PAGE = 50;
export type TransferDirection = 'all' | 'received' | 'sent';

/** The reply is the redemption itself, but its id is called `redemption_id`. */
const toRedeemResult = recordOf({
  redemption: ({ redemption_id, redeemed_at, merchant_name, item_name, ...data }) =>
    toRedemption({
      id: redemption_id,
      redeemed_at: redeemed_at || new Date(serverNow()).toISOString(),
      merchant_name,
      item_name,
      diamonds_spent: data.diamonds_spent,
      shillings_saved: data.shillings_saved,
    }),
  newBalance: numberFrom('new_balance'),
  nextOfferHint: maybeTextFrom('next_offer_hint'),
});

const toSendResult = recordOf({
  transfer: ({ transfer }) => toTransfer(transfer),
  newBalance: numberFrom('new_balance'),
});

/** Throws if the reply has no id, as only an id confirms that diamonds were moved. */
function requireId<T>(result: T, { id }: { id: number }): T {
  if (!id) throw new Unconfirmed('request_failed');
  return result;
}

function requireTransfer(reply: unknown): SendResult {
  const result = toSendResult(unwrap(reply));
  return requireId(result, result.transfer);
}

export const diamondRepository = {
  /** Returns only the balance, which is all that the frame and the shops need. */
  async coins() {
    const wallet = unwrap(await api.getCoinWallet());
    // A reply without a balance doesn't mean that the wallet is empty.
    if (!('balance_earned' in wallet)) throw new Unconfirmed();
    const coins = toCoinWallet(wallet);
    return { ...coins, total: coins.earned + coins.promo };
  },

  /** Returns the balance and the day on which some of the diamonds expire. */
  async wallet() {
    const expiry = api.communityGoldExpiry().catch(() => undefined);
    return { ...(await diamondRepository.coins()), ...toExpiry(await expiry) };
  },

  rate: async () => toDiamondRate(unwrap(await api.communityRate())),

  redemptions: async () => redemptionsOf(unwrap(await api.communityRedemptions(20, 0))),

  async redemptionTotals() {
    return toRedemptionTotals(unwrap(await api.communityRedemptions(1, 0)).totals);
  },

  async reportRedemption(report: {
    redemptionId: number;
    reason: 'not_honoured' | 'wrong_amount';
    notes?: string;
  }) {
    const { redemptionId, reason, notes } = report;
    const reply = unwrap(await api.communityReportRedemption(redemptionId, reason, notes));
    return { reportId: number(reply.report_id) };
  },

  /** The server does this only once for each `idempotencyKey`. */
  async redeem(order: { offerId: number; idempotencyKey: string; scanToken?: string }) {
    const { offerId, idempotencyKey, scanToken } = order;
    const reply = await api.communityRedeem(offerId, idempotencyKey, scanToken || null);
    const result = toRedeemResult(unwrap(reply));
    return requireId(result, result.redemption);
  },

  transferPolicy: async () => toTransferPolicy(unwrap(await api.diamondTransferPolicy())),

  /** Returns the member with exactly this email address or phone number, or `undefined`. */
  async lookupMember(query: string) {
    const reply = await api.diamondLookup(query);
    if (record(reply).error === 'member_not_found') return undefined;
    return toMemberLookup(unwrap(reply).member);
  },

  /** The server does this only once for each `idempotencyKey`. */
  async sendDiamonds(order: {
    recipientId: number;
    amount: number;
    idempotencyKey: string;
    note?: string;
    expiryDays?: number;
  }) {
    return requireTransfer(await api.diamondSend(order));
  },

  async transfers(direction: TransferDirection = 'all', offset = 0) {
    return transfersOf(unwrap(await api.diamondTransfers(direction, TRANSFERS_PER_PAGE, offset)));
  },

  async claimTransfer(id: number) {
    const reply = await api.diamondClaim(id);
    return { ...requireTransfer(reply), claimed: number(record(reply).claimed) };
  },

  async cancelTransfer(id: number) {
    const reply = await api.diamondCancel(id);
    return { ...requireTransfer(reply), returned: number(record(reply).returned) };
  },
};
