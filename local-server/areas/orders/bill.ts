/*
 * Works out what an order costs and lists what stands in the way of paying for it. Both checks
 * start from `billOf`, which prefers the bill stored on the order and otherwise prices the lines
 * from the current items, offers and offer balance. `checkoutIssues` builds on `cartIssues` and
 * adds what matters only at the last step, such as the time slot and the terms. Problems are
 * collected in a list rather than thrown, so the member can see several at once.
 */
import { accountById } from '@/local-server/areas/accounts';
import { balanceOf } from '@/local-server/areas/diamonds';
import { offerProblem } from '@/local-server/areas/redemptions';
import { coverOf, itemById, liveOfferOn, merchantById } from '@/local-server/areas/shops';
import { isOnSale, orderableStock } from '@/local-server/areas/shops/listings';
import { isListed } from '@/local-server/areas/shops/merchants';
import { poolOf } from '@/local-server/areas/shops/pool';
import type { Item, Merchant } from '@/local-server/areas/shops/state';
import type { Account, World } from '@/local-server/kernel/world';
import { deliveryFeeOf, fulfilmentIssue, hasOpenSlot, SLOT_GONE } from './fulfilment';
import type { Bill, BilledLine, Line, Order } from './state';

const VAT = 0.16;

/** Returns the price that a customer pays, with VAT if it is added on top. */
export const withVat = (item: Item, price: number): number =>
  item.vatOnTop ? price + Math.round(price * VAT) : price;

/**
 * Returns what an order costs: the bill that the member was asked to pay, or else today's prices.
 */
export function billOf(world: World, order: Order): Bill {
  // A stored bill wins even if prices have changed since. `backToCart` deletes it, so that a cart
  // is priced afresh.
  return order.bill ?? calculateBill(world, order);
}

function calculateBill(world: World, order: Order): Bill {
  const merchant = merchantById(world, order.merchantId) as Merchant;
  // The shop's offer balance may cover each member price alone, but not all of them together.
  let funds = poolOf(world, merchant.id);
  // Lines are priced in cart order, since each one leaves less for the next. With 30 diamonds in
  // the balance and two offers of 25, the first line gets its member price, 5 remain, and the
  // second pays the regular price.
  const soldItems = order.lines.flatMap((orderLine) => {
    const item = itemById(world, orderLine.itemId);
    // A line whose item no longer exists drops out of the bill, so an order with lines can still
    // have an empty bill.
    if (!item) return [];
    const line = billLine(world, order, item, orderLine, funds);
    funds -= line.diamonds;
    return { item, line };
  });
  const lines = soldItems.map(({ line }) => line);
  const sum = (amountOf: (line: BilledLine) => number) =>
    lines.reduce((total, line) => total + amountOf(line), 0);
  const taxedItems = soldItems.filter(({ item }) => item.vatOnTop);
  // VAT is rounded once, over all taxed lines after their discounts. Three units at 103 give
  // 49.44, so 49; rounding per unit would give 3 × 16 = 48.
  const vat = Math.round(taxedItems.reduce((total, { line }) => total + line.total, 0) * VAT);
  const fee = deliveryFeeOf(merchant, order.fulfilment);
  return {
    lines,
    regular: sum(({ regular, qty }) => regular * qty),
    saving: sum(({ discount }) => discount),
    vat,
    fee,
    // M-Pesa can't charge cents, but a price can have them.
    total: Math.round(sum(({ total }) => total)) + vat + fee,
    diamonds: sum(({ diamonds }) => diamonds),
  };
}

/** Prices one line. The member price applies to a single unit, once for each member. */
function billLine(world: World, order: Order, item: Item, line: Line, funds: number): BilledLine {
  const customer = accountById(world, order.userId) as Account;
  const offer = liveOfferOn(world, item);
  // The first reason found is kept: the member's own obstacles come before an exhausted offer
  // balance. Without an offer this is undefined too, so `problem` alone doesn't tell whether there
  // is one.
  const problem =
    offer &&
    (offerProblem(world, customer, offer, order) ??
      (offer.diamonds > funds ? 'pool_exhausted' : undefined));
  const isUsed = problem === 'already_redeemed' || problem === 'phone_already_redeemed';
  // An offer that the member turned off stays available, so the line still carries its id and the
  // note `declined`. Only the applied offer changes the price and takes diamonds.
  const availableOffer = problem ? undefined : offer;
  const appliedOffer = line.useOffer ? availableOffer : undefined;
  // The discount stops at the price of one unit, so the total can't fall below zero. An offer of
  // 100 on an item at 80 takes off 80, and two units then cost 80.
  const discount = appliedOffer ? Math.min(appliedOffer.discount, item.price) : 0;
  return {
    ...line,
    name: item.name,
    unit: item.unit ?? '',
    photo: coverOf(item),
    regular: item.price,
    discount,
    total: item.price * line.qty - discount,
    diamonds: appliedOffer?.diamonds ?? 0,
    offerId: availableOffer?.id,
    offerNote: isUsed ? 'used' : availableOffer && !appliedOffer ? 'declined' : undefined,
  };
}

export interface Issue {
  code: string;
  message: string;
}

/**
 * Returns why the cart can't be paid for: because of its items, its shop or the member's diamonds.
 */
export function cartIssues(world: World, order: Order): Issue[] {
  const { lines, diamonds } = billOf(world, order);
  const issues = lines.flatMap(({ itemId, name, qty }): Issue[] => {
    const item = itemById(world, itemId);
    // This looks at the item as it is now, because a stored bill can still list one that has since
    // been removed or taken off sale.
    if (!item || !isOnSale(world, item)) {
      return [{ code: 'gone', message: `${name} is not for sale right now.` }];
    }
    const stock = orderableStock(item);
    // Undefined means that there is no limit to check, while 0 means sold out.
    if (stock === undefined || stock >= qty) return [];
    const message = stock > 0 ? `${name}: only ${stock} left.` : `${name} is sold out.`;
    return [{ code: 'stock', message }];
  });
  const merchant = merchantById(world, order.merchantId);
  if (!merchant || !isListed(world, merchant)) {
    issues.push({ code: 'closed', message: 'This shop takes no orders right now.' });
  }
  const { earned, promo } = balanceOf(world, order.userId);
  // Only earned diamonds count. If the bill needs 25 and the member has 10, 15 are missing,
  // however much Gold there is; Gold only adds a sentence to the message.
  const missingCount = diamonds - earned;
  if (missingCount > 0) {
    const missingText = `${missingCount} more earned diamond${missingCount === 1 ? '' : 's'}`;
    const goldNote = promo > 0 ? ' You can’t use Gold (bonus diamonds) in shops.' : '';
    const message = `You need ${missingText} for the member prices.${goldNote} Turn off a member price to continue.`;
    issues.push({ code: 'diamonds', message });
  }
  return issues;
}

/** Returns all reasons why the order can't be paid for. */
export function checkoutIssues(world: World, order: Order): Issue[] {
  const issues = cartIssues(world, order);
  const { fulfilment, merchantId } = order;
  const { regular, saving, lines } = billOf(world, order);
  if (lines.length === 0) issues.push({ code: 'empty', message: 'Your cart is empty.' });
  const merchant = merchantById(world, merchantId) as Merchant;
  // The amount passed on is the goods after discounts, without VAT and delivery fee.
  const issue = fulfilmentIssue(merchant, fulfilment, regular - saving);
  if (issue) issues.push({ code: issue[0], message: issue[1] });
  for (const { itemId, name } of lines) {
    const item = itemById(world, itemId);
    const isByRider = fulfilment.mode === 'delivery';
    // A missing item is skipped, as `cartIssues` has already reported it as gone.
    if (!item || (isByRider ? item.delivery : item.pickup)) continue;
    const message = `${name} can only be ${isByRider ? 'collected' : 'delivered'}.`;
    issues.push({ code: 'item_way', message });
  }
  if (!hasOpenSlot(world, order)) {
    const message = fulfilment.slot ? SLOT_GONE : 'Choose a day and a time.';
    issues.push({ code: 'slot', message });
  }
  if (!order.termsAccepted) {
    issues.push({ code: 'terms', message: 'Accept the order terms first.' });
  }
  return issues;
}
