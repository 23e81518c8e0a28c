/*
 * Reads and moves a member's diamonds: the wallet, redemptions at merchants and transfers between
 * members. A method typically makes one call, passes the reply through `unwrap` and converts it
 * into a record. Redeeming and sending take a key from the caller, which has to stay the same when
 * one confirmation is tried again. Redeeming, sending, claiming and cancelling all return the new
 * balance beside their record.
 */
import { api } from '../../api/backend';
import { number, record } from '../../utils/json';
import {
  toDiamondBalance,
  toDiamondRate,
  toMemberLookup,
  toRedemption,
  toRedemptionTotals,
  toTransfer,
  toTransferPolicy,
} from '../records/diamonds';
import { count, listOf, maybeWords, recordOf } from '../records/fields';
import { unwrap } from './unwrap';

const redemptionsOf = listOf('redemptions', toRedemption);
const transfersOf = listOf('transfers', toTransfer);

export type RedeemResult = ReturnType<typeof toRedeemResult>;
export type SendResult = ReturnType<typeof toSendResult>;
export type TransferDirection = 'all' | 'received' | 'sent';

/** The reply is the redemption itself, under an id of its own name. */
const toRedeemResult = recordOf({
  // `toRedemption` expects the id under `id`, so the reply's keys are put into that form first.
  // Without a time in the reply, the device's present time is used.
  redemption: ({ redemption_id, redeemed_at, merchant_name, item_name, ...spent }) =>
    toRedemption({
      id: redemption_id,
      redeemed_at: redeemed_at || new Date().toISOString(),
      merchant_name,
      item_name,
      diamonds_spent: spent.diamonds_spent,
      shillings_saved: spent.shillings_saved,
    }),
  newBalance: count('new_balance'),
  nextOfferHint: maybeWords('next_offer_hint'),
});

const toSendResult = recordOf({
  transfer: ({ transfer }) => toTransfer(transfer),
  newBalance: count('new_balance'),
});

export const diamondRepository = {
  async wallet() {
    const wallet = unwrap(await api.getCoinWallet());
    // The expiry is an extra: if its call fails, it is left undefined and the balance is still
    // returned. A failed wallet call, in contrast, fails the whole method.
    const expiry = await api.communityGoldExpiry().catch(() => undefined);
    return toDiamondBalance(wallet, expiry);
  },

  rate: async () => toDiamondRate(unwrap(await api.communityRate())),

  redemptions: async () => redemptionsOf(unwrap(await api.communityRedemptions(20, 0))),

  // Makes the same call as `redemptions`, but reads only the totals that come beside the list.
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

  /** The server carries out one confirmation once, however often its key arrives. */
  async redeem(order: { offerId: number; idempotencyKey: string; scanToken?: string }) {
    const { offerId, idempotencyKey, scanToken } = order;
    // An empty scan token is sent as null, the same as a missing one.
    return toRedeemResult(
      unwrap(await api.communityRedeem(offerId, idempotencyKey, scanToken || null)),
    );
  },

  transferPolicy: async () => toTransferPolicy(unwrap(await api.diamondTransferPolicy())),

  /** The member with this whole e-mail address or phone number, or none. */
  async lookupMember(query: string) {
    const reply = await api.diamondLookup(query);
    // This looks at the reply before `unwrap` does, so that an unknown member is an answer and not
    // an error. Other replies go on to `unwrap` as usual.
    if (record(reply).error === 'member_not_found') return undefined;
    return toMemberLookup(unwrap(reply).member);
  },

  /** The server carries out one confirmation once, however often its key arrives. */
  async sendDiamonds(order: {
    recipientId: number;
    amount: number;
    idempotencyKey: string;
    note?: string;
    expiryDays?: number;
  }) {
    return toSendResult(unwrap(await api.diamondSend(order)));
  },

  async transfers(direction: TransferDirection = 'all') {
    return transfersOf(unwrap(await api.diamondTransfers(direction, 50, 0)));
  },

  // The reply has the form of a send result plus one number of its own: `claimed` here, `returned`
  // in `cancelTransfer`.
  async claimTransfer(id: number) {
    const reply = unwrap(await api.diamondClaim(id));
    return { ...toSendResult(reply), claimed: number(reply.claimed) };
  },

  async cancelTransfer(id: number) {
    const reply = unwrap(await api.diamondCancel(id));
    return { ...toSendResult(reply), returned: number(reply.returned) };
  },
};
