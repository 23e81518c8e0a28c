/*
 * Lets members spend diamonds on shop discounts, at a counter or through the exported functions.
 * At a counter, a scan yields a short-lived token, and the redeem call checks the offer and that
 * token, takes the diamonds, records the redemption and pays the shop. Making a redemption and
 * paying for it are separate steps, so a caller can put the customer's own payment between them. A
 * reversal undoes both, using what the redemption recorded about itself. Redemptions, reports and
 * scans share one branch of the world state, while diamonds, money and offer balances are changed
 * through their own modules.
 */
import { area, type Past } from '@/local-server/kernel/area';
import { newId } from '@/local-server/kernel/ids';
import { limitTries } from '@/local-server/kernel/limits';
import {
  choiceParam,
  idParam,
  pageParams,
  requiredText,
  textParam,
} from '@/local-server/kernel/params';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { digest, newToken } from '@/local-server/kernel/secrets';
import type { Account, World } from '@/local-server/kernel/world';
import { toServerTime } from '@/utils/time';
import { sampleAccount } from './accounts';
import { isBot } from './accounts/seeds';
import { addDiamonds, balanceOf, type Parts, returnDiamonds, takeDiamonds } from './diamonds';
import { balance, moveMoney, shillings } from './money';
import { notify, quoted } from './notifications';
import type { Order } from './orders/state';
import {
  bestOfferFor,
  coverOf,
  isLive,
  itemById,
  listedMerchant,
  merchantById,
  merchantPage,
  offerById,
  whenOpen,
} from './shops';
import { notifyOwner, notifyTeam } from './shops/merchants';
import { DIAMOND_KES, offersOf } from './shops/offers';
import { changePool, poolOf } from './shops/pool';
import type { Merchant, Offer } from './shops/state';

/**
 * Five minutes in milliseconds, added to the time of the scan.
 */
const SCAN_MS = 5 * 60_000;

interface Redemption {
  id: number;
  userId: number;
  /** The member's idempotency key, so that one confirmation makes only one redemption. */
  key: string;
  /**
   * Copied from the buyer, so that `offerProblem` can refuse the same offer to a second account
   * with the same phone number.
   */
  phone: string;
  offerId: number;
  merchantId: number;
  /**
   * The names and the photo are copies, so the member's history doesn't depend on the shop or the
   * item staying as they were.
   */
  merchantName: string;
  itemName: string;
  photo: string;
  diamonds: number;
  /**
   * In shillings, and never more than the item's price: a discount of 300 on an item that costs
   * 250 saves 250.
   */
  saved: number;
  at: number;
  state: 'confirmed' | 'reversed';
  /** The member's diamonds after the redemption, for the reply to a repeated call. */
  balance: number;
  /**
   * What `takeDiamonds` returned. A reversal hands it to `returnDiamonds`, so it has to be kept
   * unchanged.
   */
  parts: Parts;
  /** What the shop was paid for it, in cents of a shilling. */
  paid?: number;
}

interface Report {
  id: number;
  redemptionId: number;
  userId: number;
  reason: 'not_honoured' | 'wrong_amount';
  notes: string;
  at: number;
  /**
   * Only an open report is updated by a further call. Once it has another state, the next call
   * adds a new report.
   */
  state: 'open' | 'actioned' | 'dismissed';
}

interface Scan {
  /** The digest of its token. */
  token: string;
  userId: number;
  merchantId: number;
  /**
   * The last moment at which the token still works, in milliseconds. Both the check and the
   * clean-up treat this exact moment as valid.
   */
  until: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    redemptions: {
      made: Redemption[];
      reports: Report[];
      scans: Scan[];
    };
  }
}

/**
 * Throws unless the member has scanned the code at this merchant's counter in the last few minutes.
 */
function checkScan(world: World, userId: number, merchantId: number, token: string): void {
  if (!token) throw new Refusal('scan_token_missing');
  // The state holds only digests, so the token has to be hashed before the search.
  const hash = digest(token);
  const scan = world.state.redemptions.scans.find((entry) => entry.token === hash);
  // An unknown token, another member's token and an old one all give the same error. A successful
  // check doesn't remove the scan, so the same token also works for another offer of this merchant
  // until it expires.
  if (!scan || scan.userId !== userId || scan.until < world.now()) {
    throw new Refusal('scan_token_expired');
  }
  if (scan.merchantId !== merchantId) throw new Refusal('scan_token_wrong_merchant');
}

/**
 * Returns whether staff are still checking an order in which the member used this offer. Only
 * orders paid before `laterOrder` count.
 */
const isOrdered = (world: World, buyer: Account, offer: Offer, laterOrder?: Order): boolean =>
  world.state.orders.some(
    ({ userId, state, bill, steps }) =>
      userId === buyer.id &&
      state === 'review' &&
      (steps.paid ?? 0) < (laterOrder?.steps.paid ?? Number.POSITIVE_INFINITY) &&
      bill?.lines.some(({ offerId, discount }) => offerId === offer.id && discount > 0),
  );

/**
 * Returns an error code if the member can't have this discount, at a counter or in an order.
 * Returns undefined if they only need enough diamonds.
 */
export function offerProblem(
  world: World,
  buyer: Account,
  offer: Offer,
  order?: Order,
): string | undefined {
  // The first problem found decides the code, so the order of these checks matters to whoever
  // shows the message.
  if (!isLive(world, offer)) return 'offer_not_live';
  // Otherwise, owners could pay themselves from their shop's offer balance.
  if (merchantById(world, offer.merchantId)?.ownerId === buyer.id) return 'own_shop';
  // Reversed redemptions are left out, so a member can use an offer again after a reversal.
  const redemptions = world.state.redemptions.made.filter(
    (one) => one.offerId === offer.id && one.state === 'confirmed',
  );
  const hasRedeemed = redemptions.some((one) => one.userId === buyer.id);
  if (hasRedeemed || isOrdered(world, buyer, offer, order)) return 'already_redeemed';
  // Members without a phone number skip this check, because otherwise their empty numbers would
  // match each other.
  if (buyer.phone && redemptions.some((one) => one.phone === buyer.phone)) {
    return 'phone_already_redeemed';
  }
  // A balance that exactly equals the cost is enough: 50 diamonds in the pool still cover an offer
  // of 50.
  return poolOf(world, offer.merchantId) < offer.diamonds ? 'pool_exhausted' : undefined;
}

function redeemReply(world: World, redemption: Redemption) {
  // Worked out anew for each reply, while `new_balance` is the stored figure. A repeated call can
  // therefore show a different hint beside the same balance.
  const nextOffer = bestOfferFor(world, redemption.userId, redemption.merchantId);
  return {
    success: true,
    redemption_id: redemption.id,
    merchant_name: redemption.merchantName,
    item_name: redemption.itemName,
    diamonds_spent: redemption.diamonds,
    shillings_saved: redemption.saved,
    redeemed_at: toServerTime(redemption.at),
    new_balance: redemption.balance,
    next_offer_hint: nextOffer ? itemById(world, nextOffer.itemId)?.name : null,
  };
}

/** Takes the member's diamonds and gives the discount, which the shop's offer balance pays for. */
export function redeemOffer(
  world: World,
  buyer: Account,
  merchant: Merchant,
  offer: Offer,
  key: string,
): Redemption {
  const item = itemById(world, offer.itemId);
  const itemName = item?.name ?? '';
  // Comes before the other changes, so if the diamonds can't be taken and this throws, the offer's
  // count, the pool and the list stay as they were.
  const parts = takeDiamonds(world, buyer.id, offer.diamonds, `${itemName}, ${merchant.name}`);
  offer.redeemed += 1;
  const change = { kind: 'redemption', diamonds: -offer.diamonds, offerId: offer.id } as const;
  // Called before and after the pool changes. Only a rise in the number of paused offers notifies
  // the owner, so offers that were already paused cause no further message: 2 before and 2 after
  // is silent, 2 before and 3 after is not.
  const countPaused = () =>
    offersOf(world, merchant.id).filter(({ outOfFunds }) => outOfFunds).length;
  const pausedBefore = countPaused();
  changePool(world, merchant.id, change);
  if (countPaused() > pausedBefore) {
    const words = 'Offers that it no longer covers are paused until you top it up.';
    notifyOwner(world, merchant, 'merchant-offer-topup', 'Your offer balance ran out', words);
  }
  // Built after the diamonds are taken, because `balance` has to show what is left.
  const redemption: Redemption = {
    id: newId(world),
    userId: buyer.id,
    key,
    phone: buyer.phone,
    offerId: offer.id,
    merchantId: merchant.id,
    merchantName: merchant.name,
    itemName,
    photo: item ? coverOf(item) : '',
    diamonds: offer.diamonds,
    saved: Math.min(offer.discount, item?.price ?? offer.discount),
    at: world.now(),
    state: 'confirmed',
    balance: balanceOf(world, buyer.id).total,
    parts,
  };
  world.state.redemptions.made.push(redemption);
  const body = `${shillings(redemption.saved)} off ${quoted(itemName)} at ${merchant.name}.`;
  notify(world, buyer.id, 'redemption', 'Discount confirmed', body);
  return redemption;
}

/**
 * Returns the part of the price that the offer balance pays, in cents of a shilling. That is never
 * more than the shop paid for these diamonds.
 */
export const discountOf = ({ saved, diamonds }: Redemption): number =>
  Math.round(Math.min(saved, diamonds * DIAMOND_KES) * 100);

/** Pays the shop for the diamonds from its offer balance, after the customer has paid the rest. */
export function payDiscount(world: World, redemption: Redemption): void {
  // Makes a second call harmless and keeps a reversed redemption from being paid. `paid` is
  // compared with undefined because 0 is also a finished payment.
  if (redemption.state === 'reversed' || redemption.paid !== undefined) return;
  // The smaller of two amounts, in cents: if the member saves 100 shillings but the diamonds are
  // worth 80, this is 8000. It is stored so that a reversal takes back exactly this sum.
  redemption.paid = discountOf(redemption);
  const why = `Discount on ${redemption.itemName}`;
  moveMoney(world, 'outside kes', `shop ${redemption.merchantId}`, redemption.paid, why);
}

/** Reverses a discount. The diamonds go back to the member and to the shop's offer balance. */
export function reverseRedemption(world: World, redemption: Redemption): void {
  // Without this, a second call would return the diamonds twice and lower the offer's count again.
  if (redemption.state === 'reversed') return;
  redemption.state = 'reversed';
  // `paid` is missing when the shop was never paid. It then counts as 0, and no money is moved
  // back.
  const { merchantId, offerId, itemName, merchantName, paid = 0 } = redemption;
  // A shop that has already withdrawn the money keeps it, and doesn't get its diamonds back.
  const isWithdrawn = balance(world, `shop ${merchantId}`) < paid;
  // With 8000 cents paid and 5000 left in the shop's account, the money counts as withdrawn and
  // nothing is moved, not even the 5000.
  if (paid > 0 && !isWithdrawn) {
    moveMoney(world, `shop ${merchantId}`, 'outside kes', paid, `Discount taken back: ${itemName}`);
  }
  // This amount is only for the shop's pool. The member gets the diamonds back in either case,
  // through `parts`.
  const diamonds = isWithdrawn ? 0 : redemption.diamonds;
  const why = `Given back: ${itemName}, ${merchantName}`;
  returnDiamonds(world, redemption.userId, redemption.parts, why, redemption.at);
  const offer = offerById(world, offerId);
  // Undoes the increase in `redeemOffer`. The offer may no longer be found, and the rest of the
  // reversal goes ahead without it.
  if (offer) offer.redeemed -= 1;
  changePool(world, merchantId, { kind: 'reversal', diamonds, offerId });
  const body = `${redemption.diamonds} diamonds are back in your wallet.`;
  notify(world, redemption.userId, 'redemption', 'Redemption reversed', body);
}

const rpcRoutes: RpcRoutes = {
  '/api/v1/community/scan': member(({ world, caller }, params) => {
    const code = requiredText(params, 'qr_payload');
    // Counted before the code is looked up, so wrong codes use up tries too.
    limitTries(world, `scan ${caller.id}`, 30);
    const shop = world.state.market.merchants.find((one) => one.counterCode === code);
    if (!shop) throw new Refusal('unknown_code');
    const merchant = listedMerchant(world, shop.id);
    const { redemptions } = world.state;
    const now = world.now();
    // The plain token leaves only in this reply, and the state keeps its digest.
    const token = newToken();
    // Each scan also clears out expired ones, so the list doesn't keep growing with old tokens.
    redemptions.scans = redemptions.scans.filter((scan) => scan.until >= now);
    redemptions.scans.push({
      token: digest(token),
      userId: caller.id,
      merchantId: merchant.id,
      until: now + SCAN_MS,
    });
    const page = merchantPage(world, caller.id, merchant);
    return {
      success: true,
      merchant: page,
      offers: page.offers,
      scan_token: token,
      member_balance: balanceOf(world, caller.id).earned,
    };
  }),

  '/api/v1/community/redeem': member(({ world, caller }, params) => {
    const offerId = idParam(params, 'offer_id');
    const key = requiredText(params, 'idempotency_key', 200);
    const token = textParam(params, 'scan_token', 200);
    // Has to come before `offerProblem`, which would answer a repeated call with
    // `already_redeemed` instead of the first result.
    const existing = world.state.redemptions.made.find(
      (one) => one.userId === caller.id && one.key === key,
    );
    // A key belongs to one offer. Reusing it for another is refused, because the stored reply
    // would describe the wrong discount.
    if (existing && existing.offerId !== offerId) throw new Refusal('invalid_params');
    if (existing) return redeemReply(world, existing);

    const offer = offerById(world, offerId);
    if (!offer) throw new Refusal('offer_not_found');
    // No order is passed, so any order in review that used this offer blocks the redemption,
    // whenever it was paid.
    const problem = offerProblem(world, caller, offer);
    if (problem) throw new Refusal(problem);
    const merchant = listedMerchant(world, offer.merchantId);
    // Online-only shops need no scan. For the others, a call without a token ends in
    // `scan_token_missing`.
    if (!merchant.isOnlineOnly) checkScan(world, caller.id, merchant.id, token);
    const redemption = redeemOffer(world, caller, merchant, offer, key);
    payDiscount(world, redemption);
    // From cents to shillings with two decimals: 8050 becomes 80.50. It can be lower than the
    // saving named in the same message, because `discountOf` caps it.
    const paidText = (discountOf(redemption) / 100).toFixed(2);
    const words = `Take ${shillings(redemption.saved)} off ${redemption.itemName} for ${caller.name}. KSh ${paidText} of it has moved from the shop’s offer balance to its earnings.`;
    notifyTeam(world, merchant, 'system', 'Discount to give', words);
    return redeemReply(world, redemption);
  }),

  '/api/v1/community/redemptions': member(({ world, caller }, params) => {
    const { offset, limit } = pageParams(params, 20);
    // Newest first, with the higher id first when times are equal, so pages keep a stable order.
    // `filter` has already made a new array, so sorting leaves the shared list alone.
    const ownRedemptions = world.state.redemptions.made
      .filter((one) => one.userId === caller.id)
      .sort((a, b) => b.at - a.at || b.id - a.id);
    // The totals cover all confirmed redemptions, not just the requested page. Reversed ones are
    // listed but not added up.
    const confirmedRedemptions = ownRedemptions.filter((one) => one.state === 'confirmed');
    return {
      success: true,
      redemptions: ownRedemptions.slice(offset, offset + limit).map((redemption) => ({
        id: redemption.id,
        merchant_name: redemption.merchantName,
        item_name: redemption.itemName,
        item_photo_url: redemption.photo,
        diamonds_spent: redemption.diamonds,
        shillings_saved: redemption.saved,
        date: toServerTime(redemption.at),
        state: redemption.state,
      })),
      totals: {
        confirmed_count: confirmedRedemptions.length,
        shillings_saved: confirmedRedemptions.reduce((sum, one) => sum + one.saved, 0),
        diamonds_spent: confirmedRedemptions.reduce((sum, one) => sum + one.diamonds, 0),
      },
    };
  }),

  '/api/v1/community/redemption/report': member(({ world, caller }, params) => {
    const redemptionId = idParam(params, 'redemption_id');
    const reason = choiceParam(params, 'reason', ['not_honoured', 'wrong_amount'] as const);
    const notes = textParam(params, 'notes', 1_000);
    const { made, reports } = world.state.redemptions;
    // Another member's redemption gives the same answer as one that doesn't exist.
    if (!made.some((one) => one.id === redemptionId && one.userId === caller.id)) {
      throw new Refusal('not_found', 'We could not find that redemption.');
    }
    let report = reports.find((one) => one.redemptionId === redemptionId && one.state === 'open');
    // Sending a report again replaces the reason, but empty notes keep the earlier ones. The id
    // and the time stay the same.
    if (report) Object.assign(report, { reason, notes: notes || report.notes });
    else {
      report = {
        id: newId(world),
        redemptionId,
        userId: caller.id,
        reason,
        notes,
        at: world.now(),
        state: 'open',
      };
      reports.push(report);
    }
    return { success: true, report_id: report.id };
  }),
};

/**
 * Sample history, oldest first. Each offer has to exist when its entry runs, because the steps
 * below use it without a check.
 */
const REDEMPTIONS: [daysAgo: number, hour: number, offerId: number, by: string][] = [
  [40, 14, 5201, 'zainab_omar'],
  [36, 17, 5301, 'kevin_mutua'],
  [33, 13, 6101, 'member'],
  [30, 12, 5401, 'lucy_wangari'],
  [27, 17, 5501, 'kevin_mutua'],
  [22, 15, 5601, 'grace_chebet'],
  [18, 16, 5701, 'faith_njeri'],
  [16, 13, 5801, 'zainab_omar'],
  [13, 15, 5901, 'mary_atieno'],
  [10, 12, 6101, 'mary_atieno'],
  [9, 17, 5701, 'member'],
  [6, 13, 5101, 'faith_njeri'],
  [5, 14, 5101, 'grace_chebet'],
  [4, 16, 5301, 'member'],
  [3, 17, 5301, 'samuel_wekesa'],
  [1, 13, 5103, 'member'],
];

const past = REDEMPTIONS.map(
  ([daysAgo, hour, offerId, login]): Past => [
    (world) => whenOpen((offerById(world, offerId) as Offer).merchantId, 10, daysAgo, hour)(world),
    (world) => {
      const buyer = sampleAccount(world, login);
      const offer = offerById(world, offerId) as Offer;
      const merchant = merchantById(world, offer.merchantId) as Merchant;
      // Bots first receive exactly what the offer costs, so that `redeemOffer` has diamonds to
      // take.
      if (isBot(buyer.id)) {
        addDiamonds(world, buyer.id, offer.diamonds, 'Quizzes', { type: 'earn_quiz' });
      }
      // Several buyers share a key such as `seed 5301`. That works because a key is only looked up
      // together with its member.
      payDiscount(world, redeemOffer(world, buyer, merchant, offer, `seed ${offerId}`));
    },
  ],
);

export default area({
  // The last step of `past` reverses the newest redemption of that moment. Seven days ago, with
  // the steps run by date, that is the one from nine days ago, for offer 5701.
  seed: () => ({ redemptions: { made: [], reports: [], scans: [] } }),
  past: [
    ...past,
    [7, (world) => reverseRedemption(world, world.state.redemptions.made.at(-1) as Redemption)],
  ],
  rpcRoutes,
});
