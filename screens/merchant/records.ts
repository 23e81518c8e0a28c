import { mediaUrl } from '../../api/media';
import {
  count,
  flag,
  listOf,
  maybeCount,
  maybeWords,
  media,
  part,
  recordOf,
  words,
} from '../../member-frame/data/fields';
import { Unanswered } from '../../utils/failure';
import { isRecord, list, number, record, text, type Wire } from '../../utils/json';

export type WorkspaceMerchant = ReturnType<typeof toMerchant>;
export type Listing = ReturnType<typeof toListing>;
export type ListingDetail = ReturnType<typeof toListingDetail>;
export type MerchantOrderRow = ReturnType<typeof toOrderRow>;
export type MerchantOrderRecord = ReturnType<typeof toOrderDetail>;
export type MerchantOffer = ReturnType<typeof toOffer>;
export type OfferQuote = ReturnType<typeof toQuote>;
export type OfferBalance = ReturnType<typeof toBalance>;
export type OfferTopUp = ReturnType<typeof toTopUp>;
export type MerchantPayout = ReturnType<typeof toPayout>;
export type StoreProfile = ReturnType<typeof toStore>;
export type StaffMember = ReturnType<typeof toStaff>;
export type StaffInvite = ReturnType<typeof toInvite>;
export type StoreInsights = ReturnType<typeof toInsights>;

/** A record inside the record that has to be there: nothing stands in for a missing figure. */
export function needed<T>(name: string, read: (sent: Wire) => T) {
  return ({ [name]: sent }: Wire): T => {
    // The work that it was to tell of may have been done.
    if (!isRecord(sent)) throw new Unanswered('The answer was incomplete. Please try again.');
    return read(sent);
  };
}

const texts =
  (name: string) =>
  ({ [name]: sent }: Wire): string[] =>
    list(sent).map((entry) => text(entry));

/** How many there are under each filter, by the filter's name. */
export const toCounts = (sent: unknown): Record<string, number> =>
  Object.fromEntries(Object.entries(record(sent)).map(([name, value]) => [name, number(value)]));

/** Whatever isn't said to be a member of the team is the owner. */
export const toRole = (sent: unknown): 'owner' | 'staff' => (sent === 'staff' ? 'staff' : 'owner');

const toRecentOrder = recordOf({
  id: count('id'),
  number: words('number'),
  state: words('state'),
  total: count('total'),
  items: count('items'),
  at: words('at'),
});

/** The terms that a new listing starts with. */
const toTerms = recordOf({
  fulfilPickup: flag('fulfil_pickup'),
  fulfilDelivery: flag('fulfil_delivery'),
  prepMinutes: maybeCount('prep_minutes'),
  deliveryAreaMode: maybeWords('delivery_area_mode'),
  deliveryRadiusKm: maybeCount('delivery_radius_km'),
  deliveryAreas: words('delivery_areas'),
});

/** The member's shop; money in shillings. */
export const toMerchant = recordOf({
  id: count('id'),
  code: words('code'),
  name: words('name'),
  /** "approved" or "suspended" */
  state: words('state'),
  /** Members can find it. */
  isListed: flag('is_listed'),
  /** Why they can't yet. */
  listedReason: words('listed_reason'),
  photoUrl: media('photo_url'),
  today: needed(
    'today',
    recordOf({ orders: count('orders'), salesKes: count('sales_kes'), visits: count('visits') }),
  ),
  week: needed(
    'week',
    recordOf({
      orders: count('orders'),
      salesKes: count('sales_kes'),
      views: count('views'),
      itemViews: count('item_views'),
    }),
  ),
  /** By status. */
  listings: ({ listings }) => toCounts(listings),
  role: ({ role }) => toRole(role),
  /** None for those who have no say over the money. */
  walletKes: maybeCount('wallet_kes'),
  recentOrders: listOf('recent_orders', toRecentOrder),
  itemCategories: texts('item_categories'),
  itemUnits: texts('item_units'),
  store: ({ store }) => toTerms(store),
});

const LISTING = {
  id: count('id'),
  merchantId: count('merchant_id'),
  code: words('code'),
  /** "product" or "service" */
  type: words('type'),
  name: words('name'),
  description: words('description'),
  category: words('category'),
  unit: words('unit'),
  /** None until it is set. */
  price: maybeCount('price'),
  /** What it cost before. */
  compareAtPrice: maybeCount('compare_at_price'),
  /** Else VAT is added to the price. */
  vatInclusive: flag('vat_inclusive'),
  sku: words('sku'),
  trackStock: flag('track_stock'),
  stockQty: count('stock_qty'),
  lowStockThreshold: count('low_stock_threshold'),
  /** "ok", "low", "out" or "untracked" */
  stockState: words('stock_state'),
  prepMinutes: maybeCount('prep_minutes'),
  fulfilPickup: flag('fulfil_pickup'),
  fulfilDelivery: flag('fulfil_delivery'),
  /** "draft", "active", "paused" or "archived" */
  status: words('status'),
  photoUrl: media('photo_url'),
  photoCount: count('photo_count'),
  publishedAt: words('published_at'),
  updatedAt: words('updated_at'),
  views: count('views'),
  orders: count('orders'),
};

export const toListing = recordOf(LISTING);

const OFFER = {
  id: count('id'),
  /** "draft", "scheduled", "active", "paused" or "ended" */
  status: words('status'),
  funding: words('funding'),
  /** "funding" when the offer balance ran out. */
  pausedReason: words('paused_reason'),
  item: needed(
    'item',
    recordOf({
      id: count('id'),
      name: words('name'),
      category: words('category'),
      price: maybeCount('price'),
      photoUrl: media('photo_url'),
    }),
  ),
  /** "kes" or "pct" */
  discountType: words('discount_type'),
  /** As the merchant entered it. */
  discountValue: count('discount_value'),
  discountKes: count('discount_kes'),
  customerPrice: maybeCount('customer_price'),
  /** What a member spends on it. */
  diamonds: count('diamonds'),
  maxRedemptions: count('max_redemptions'),
  claims: count('claims'),
  savedKes: count('saved_kes'),
  /** Empty when it starts as it is published. */
  startsAt: words('starts_at'),
  endsAt: words('ends_at'),
  maxSavingsKes: count('max_savings_kes'),
  /** The listing costs another price since the offer was made. */
  priceChanged: flag('price_changed'),
};

export const toOffer = recordOf(OFFER);

export const toListingDetail = recordOf({
  ...LISTING,
  sales: count('sales'),
  /** How far back the figures go. */
  windowDays: count('window_days'),
  offer: part('offer', toOffer),
  /** When it comes back by itself. */
  resumeAt: words('resume_at'),
  /** "unavailable", "restocking", "seasonal" or "other" */
  pauseReason: words('pause_reason'),
  openOrders: count('open_orders'),
  activity: listOf('activity', recordOf({ action: words('action'), at: words('at') })),
});

const ORDER = {
  id: count('id'),
  number: words('number'),
  state: words('state'),
  label: words('label'),
  customer: words('customer'),
  items: listOf('items', recordOf({ qty: count('qty'), name: words('name') })),
  itemCount: count('item_count'),
  total: count('total'),
  /** "delivery", or the customer comes for it. */
  mode: words('mode'),
  /** The server's own words on the time. */
  when: words('when'),
  readyEta: words('ready_eta'),
  at: words('at'),
  /** What may be done now: "accept", "cant_fulfil", "preparing", "ready", "handover". */
  actions: texts('actions'),
};

export const toOrderRow = recordOf(ORDER);

const toOrderLine = recordOf({
  id: count('id'),
  name: words('name'),
  qty: count('qty'),
  unitRegular: count('unit_regular'),
  unitDiscount: count('unit_discount'),
  diamonds: count('diamonds'),
  total: count('total'),
  photoUrl: media('photo_url'),
});

export const toOrderDetail = recordOf({
  ...ORDER,
  customerDetail: needed(
    'customer_detail',
    recordOf({
      name: words('name'),
      phone: words('phone'),
      memberId: count('member_id'),
      previousOrders: count('previous_orders'),
    }),
  ),
  lines: listOf('lines', toOrderLine),
  amounts: needed(
    'amounts',
    recordOf({
      regular: count('regular'),
      saving: count('saving'),
      fee: count('fee'),
      vat: count('vat'),
      total: count('total'),
      platformFee: count('platform_fee'),
      /** What the shop gets. */
      net: count('net'),
    }),
  ),
  payment: ({ payment }) => toPayment(payment),
  fulfilment: needed(
    'fulfilment',
    recordOf({
      mode: words('mode'),
      summary: words('summary'),
      address: words('address'),
      distanceKm: maybeCount('distance_km'),
    }),
  ),
  note: words('note'),
  timeline: listOf(
    'timeline',
    recordOf({ key: words('key'), label: words('label'), done: flag('done'), at: words('at') }),
  ),
  /** Only of one that was cancelled. */
  cancel: part('cancel', recordOf({ reason: words('reason') })),
  /** "none", "refunded", or on its way. */
  refundState: words('refund_state'),
  cantFulfilReasons: listOf(
    'cant_fulfil_reasons',
    recordOf({ key: words('key'), label: words('label') }),
  ),
});

const toPayment = recordOf({
  paid: flag('paid'),
  method: words('method'),
  receipt: words('receipt'),
});

export const toQuote = recordOf({
  price: count('price'),
  discount: count('discount'),
  customerPrice: count('customer_price'),
  diamonds: count('diamonds'),
  maxRedemptions: count('max_redemptions'),
  maxSavingsKes: count('max_savings_kes'),
  /** What all redemptions together take. */
  diamondsBudget: count('diamonds_budget'),
});

export interface OfferDraft {
  itemId: number;
  discountType: 'kes' | 'pct';
  discountValue: number;
  maxRedemptions: number;
  startMode: 'now' | 'schedule';
  /** East Africa Time, as typed: "2026-03-05T08:00". */
  startsAt?: string;
  endsAt: string;
}

/** The part of a draft that its price depends on. */
export const quoteParams = (draft: Omit<OfferDraft, 'startMode' | 'startsAt' | 'endsAt'>) => ({
  item_id: draft.itemId,
  discount_type: draft.discountType,
  discount_value: draft.discountValue,
  max_redemptions: draft.maxRedemptions,
});

export const offerParams = (draft: OfferDraft) => ({
  ...quoteParams(draft),
  start_mode: draft.startMode,
  starts_at: draft.startsAt ?? null,
  ends_at: draft.endsAt,
});

const toMovement = recordOf({
  id: count('id'),
  /** "gift", "topup", "redemption", "reversal" or "adjustment" */
  kind: words('kind'),
  /** Below 0 when they were taken. */
  diamonds: count('diamonds'),
  /** "done", "pending", or not paid. */
  state: words('state'),
  /** "mpesa" or "earnings" */
  method: words('method'),
  amountKes: count('amount_kes'),
  at: words('at'),
  /** Its name. */
  offer: words('offer'),
});

/** The diamonds with which a shop pays for its offers. */
export const toBalance = recordOf({
  diamonds: count('diamonds'),
  /** What one costs. */
  diamondKes: count('diamond_kes'),
  minTopupKes: count('min_topup_kes'),
  earningsKes: count('earnings_kes'),
  history: listOf('history', toMovement),
});

export const toTopUp = recordOf({
  id: count('id'),
  /** "pending", "done" or "failed" */
  state: words('state'),
  diamonds: count('diamonds'),
});

const toWithdrawal = recordOf({
  id: count('id'),
  amountKes: count('amount_kes'),
  /** "pending", "paid" or "failed" */
  state: words('state'),
  at: words('at'),
  receipt: words('receipt'),
});

export const toPayout = recordOf({
  availableKes: count('available_kes'),
  pendingKes: count('pending_kes'),
  withdrawnKes: count('withdrawn_kes'),
  payoutPhoneMasked: words('payout_phone_masked'),
  hasPayoutPhone: flag('has_payout_phone'),
  minKes: count('min_kes'),
  canWithdraw: flag('can_withdraw'),
  /** No money goes out until then, as the number is new. */
  holdUntil: maybeWords('hold_until'),
  pendingPhoneMasked: maybeWords('pending_phone_masked'),
  withdrawals: listOf('withdrawals', toWithdrawal),
});

export const WEEKDAYS = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'] as const;

export type Weekday = (typeof WEEKDAYS)[number];

/** "08:00" on the 24-hour clock. */
export type DayHours = ReturnType<typeof toDay>;

const toDay = recordOf({ open: words('open'), close: words('close'), closed: flag('closed') });

function toHours(sent: unknown): Partial<Record<Weekday, DayHours>> {
  const hours = record(sent);
  const given = WEEKDAYS.filter((day) => isRecord(hours[day]));
  return Object.fromEntries(given.map((day) => [day, toDay(hours[day])]));
}

const toPendingChange = recordOf({
  changes: listOf(
    'changes',
    recordOf({
      field: words('field'),
      label: words('label'),
      from: words('from'),
      to: words('to'),
    }),
  ),
  at: words('at'),
});

export const toStore = recordOf({
  id: count('id'),
  code: words('code'),
  name: words('name'),
  categoryId: count('category_id'),
  category: words('category'),
  about: words('about'),
  phone: words('phone'),
  address: words('address'),
  latitude: maybeCount('latitude'),
  longitude: maybeCount('longitude'),
  verifiedOn: words('verified_on'),
  state: words('state'),
  hours: ({ hours }) => toHours(hours),
  openLabel: words('open_label'),
  fulfilPickup: flag('fulfil_pickup'),
  fulfilDelivery: flag('fulfil_delivery'),
  prepMinutes: maybeCount('prep_minutes'),
  /** "radius" or "areas" */
  deliveryAreaMode: words('delivery_area_mode', 'radius'),
  deliveryRadiusKm: maybeCount('delivery_radius_km'),
  deliveryAreas: words('delivery_areas'),
  /** "flat", "free" or "distance" */
  deliveryFeeMode: words('delivery_fee_mode', 'flat'),
  deliveryFee: maybeCount('delivery_fee'),
  deliveryBaseFee: maybeCount('delivery_base_fee'),
  deliveryPerKm: maybeCount('delivery_per_km'),
  minOrder: maybeCount('min_order'),
  payoutPhoneMasked: words('payout_phone_masked'),
  payoutHoldUntil: maybeWords('payout_hold_until'),
  staffCount: count('staff_count'),
  /** Each address names the photo's id as "a". */
  photos: ({ photos }) => list(photos).flatMap((photo) => mediaUrl(text(photo)) ?? []),
  /** Waits for staff to look at it. */
  pendingChange: part('pending_change', toPendingChange),
  categories: listOf('categories', recordOf({ id: count('id'), name: words('name') })),
});

export const toStaff = recordOf({
  id: count('id'),
  name: words('name'),
  /** "owner", or on the team. */
  role: words('role'),
  /** "invited" until they accept. */
  state: words('state'),
  phoneMasked: words('phone_masked'),
});

export const toInvite = recordOf({
  id: count('id'),
  merchant: words('merchant'),
  category: words('category'),
  invitedBy: words('invited_by'),
});

/** The shop's figures over some days; changes are against the days before them. */
export const toInsights = recordOf({
  days: count('days'),
  start: words('start'),
  end: words('end'),
  paidSales: count('paid_sales'),
  paidSalesChangePct: maybeCount('paid_sales_change_pct'),
  completedOrders: count('completed_orders'),
  completedOrdersChange: count('completed_orders_change'),
  averageOrder: count('average_order'),
  averageOrderChangePct: maybeCount('average_order_change_pct'),
  returningCustomers: count('returning_customers'),
  customers: count('customers'),
  /** None when nobody bought anything. */
  returningPct: maybeCount('returning_pct'),
  buckets: listOf(
    'buckets',
    recordOf({
      label: words('label'),
      start: words('start'),
      sales: count('sales'),
      orders: count('orders'),
    }),
  ),
  topProducts: listOf(
    'top_products',
    recordOf({
      itemId: count('item_id'),
      name: words('name'),
      sales: count('sales'),
      orders: count('orders'),
    }),
  ),
  offerImpact: needed(
    'offer_impact',
    recordOf({
      claims: count('claims'),
      savedKes: count('saved_kes'),
      ordersWithOffer: count('orders_with_offer'),
      influencedPct: maybeCount('influenced_pct'),
    }),
  ),
  views: ({ views }) => toViews(views),
  opportunity: part(
    'opportunity',
    // "stock" when a listing's stock needs a look; else an offer would help.
    recordOf({ kind: words('kind'), itemId: count('item_id'), text: words('text') }),
  ),
});

const toViews = recordOf({ store: count('store'), items: count('items') });
