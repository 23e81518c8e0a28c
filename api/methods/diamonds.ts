/*
 * Describes the calls that look up a recipient and send, list, claim or cancel diamond transfers.
 * `diamondSend` takes a single object and renames its properties to the server's field names, so a
 * new property also has to be added to that mapping.
 */
import { type Id, mapped, orDefault, post, readRoute } from './route';

/**
 * Identifies the recipient by id, or by the email address or phone number that the member typed.
 */
interface DiamondGift {
  recipientId?: Id | null;
  query?: string | null;
  amount: number;
  /**
   * Repeat the same key when retrying a gift, and use a new one for another gift.
   */
  idempotencyKey: string;
  note?: string | null;
  /**
   * A 0 is sent as 0; only a missing value becomes null.
   */
  expiryDays?: number | null;
}

/** Diamonds sent from member to member. */
export const diamonds = {
  diamondTransferPolicy: readRoute('/api/v1/diamonds/policy'),
  diamondLookup: readRoute<[query: string]>('/api/v1/diamonds/lookup', 'query'),
  diamondSend: post<[gift: DiamondGift]>(
    '/api/v1/diamonds/send',
    mapped<DiamondGift>((gift) => ({
      recipient_id: gift.recipientId ?? null,
      query: gift.query ?? null,
      amount: gift.amount,
      idempotency_key: gift.idempotencyKey,
      note: gift.note || '',
      expiry_days: gift.expiryDays ?? null,
    })),
  ),
  diamondTransfers: readRoute<[direction?: string, limit?: number, offset?: number]>(
    '/api/v1/diamonds/transfers',
    orDefault('direction', 'all'),
    orDefault('limit', 50),
    orDefault('offset', 0),
  ),
  diamondClaim: post<[transferId: Id]>('/api/v1/diamonds/claim', 'transfer_id'),
  diamondCancel: post<[transferId: Id]>('/api/v1/diamonds/cancel', 'transfer_id'),
};
