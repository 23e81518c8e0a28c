/*
 * Turns failures into sentences a member can read. `failureText` takes whatever was thrown and
 * picks a code or message from it, `toMemberText` decides between our text, the server's own
 * sentence and the caller's fallback, and `errorText` does the lookup in the table. The order of
 * the checks matters, because a request that may have gone through must not be reported as a plain
 * failure. When the reason comes out equal to the caller's fallback, `withReason` prints it only
 * once.
 */
import { CONNECTION_LOST } from '@/api/request';
import { isAppCodeMissing, mayBeDone, messageOf } from '@/utils/failure';
import { isCode, Refused } from '@/utils/reply';

/** What members read for the server's error codes. */
export const ERROR_TEXT = {
  scan_token_missing: 'Scan the merchant’s QR code at the counter to redeem this offer.',
  scan_token_expired: 'That scan has expired. Please scan the QR code again.',
  scan_token_wrong_merchant: 'That scan was for a different merchant.',
  insufficient_diamonds: 'You do not have enough diamonds for this offer yet.',
  offer_not_found: 'This offer is no longer available.',
  item_not_found: 'This item is no longer available.',
  merchant_not_found: 'We could not find that merchant.',
  unknown_code: 'That QR code was not recognised.',
  merchant_not_listed: 'This merchant is not currently listed.',
  course_not_found: 'We could not find that course.',
  merchant_suspended: 'This merchant has been suspended.',
  insufficient_balance: 'You do not have enough diamonds yet. Play a quiz to earn more.',
  already_redeemed: 'You have already redeemed this offer.',
  phone_already_redeemed: 'This phone number has already been used for this offer.',
  pool_exhausted: 'The discount pool for this offer is used up. Check back later.',
  offer_not_live: 'This offer is no longer available.',
  own_shop: 'You cannot redeem offers from your own shop.',
  transfers_disabled: 'Sending diamonds is turned off right now. Please try again later.',
  member_not_found: 'No Brivano member uses that email address or phone number.',
  self_transfer: 'You cannot send diamonds to yourself.',
  recipient_not_eligible: 'That account cannot receive diamonds.',
  below_minimum: 'That is below the smallest amount you can send.',
  above_maximum: 'That is more than you can send in one transfer.',
  daily_cap_reached: 'You have reached today’s sending limit. Try again tomorrow.',
  invalid_expiry: 'Choose a valid claim window.',
  transfer_not_found: 'We could not find that transfer.',
  not_your_transfer: 'That transfer is not yours.',
  transfer_not_pending: 'That transfer has already been claimed or returned.',
  transfer_expired: 'That transfer expired and the diamonds went back to the sender.',
  transfer_failed: 'We could not complete that transfer. Please try again.',
  rate_limit_exceeded: 'Too many attempts. Please wait a minute and try again.',
  maybe_judged: 'We may already have your answers. Check your diamonds to see what you earned.',
  price_changed: 'The price has changed since you opened this page.',
  request_failed: 'Something went wrong. Please try again.',
} as const;

/**
 * Replaces the caller's fallback when the outcome is unknown, since a text that says it failed
 * could be untrue.
 */
const MAY_HAVE_WORKED = 'We can’t tell whether this worked. If you see no change, try again.';

/**
 * The same table with a wider type, so that any string can be looked up and the result may be
 * undefined.
 */
const texts: Readonly<Record<string, string | undefined>> = ERROR_TEXT;

/**
 * Gives the general text for null, undefined, an empty code and codes that aren't in the table.
 */
export function errorText(code?: string | null): string {
  // The own-property check keeps a code such as `constructor` from finding something inherited
  // from the object's prototype.
  return (code && Object.hasOwn(ERROR_TEXT, code) && texts[code]) || ERROR_TEXT.request_failed;
}

/**
 * Returns what the member reads. Some routes refuse with a sentence, others with a code. Returns
 * `failure` for codes without a text.
 */
export function toMemberText(refusal = '', failure: string = ERROR_TEXT.request_failed): string {
  // Has to come before the lookup: `request_failed` is in the table too, and its general text
  // would hide the caller's more precise `failure`.
  if (refusal === '' || refusal === 'request_failed') return failure;
  if (Object.hasOwn(ERROR_TEXT, refusal)) return errorText(refusal);
  // A code without a text means nothing to a member, so it gives way to `failure`. Anything else
  // is taken for a sentence and shown unchanged.
  return isCode(refusal) ? failure : refusal;
}

/**
 * Returns why something failed: our text for the server's code if there is one, or else the
 * server's own.
 */
export function failureText(error: unknown, failure?: string): string {
  // The caller's `failure` is left out here on purpose. A code with its own text, such as
  // `maybe_judged`, still wins over the uncertain wording.
  if (mayBeDone(error)) return toMemberText(messageOf(error), MAY_HAVE_WORKED);
  if (isAppCodeMissing(error)) return CONNECTION_LOST;
  // The code of a refusal goes first only if the table knows it. Otherwise the message is used,
  // which may be a readable sentence.
  const hasText = error instanceof Refused && Object.hasOwn(ERROR_TEXT, error.code);
  return toMemberText(hasText ? error.code : messageOf(error), failure);
}

/** Joins what failed and why, unless both say the same. */
export const withReason = (failure: string, reason: string) =>
  reason === failure ? failure : `${failure} ${reason}`;

/** Returns a param of the route. It may come from a link, so its type is unknown. */
export function requireParam(
  params: { readonly [key: string]: unknown } | null | undefined,
  key: string,
): unknown {
  // Turns null into undefined, so callers test for one kind of absence. Values such as 0 or an
  // empty text are kept.
  return params?.[key] ?? undefined;
}
