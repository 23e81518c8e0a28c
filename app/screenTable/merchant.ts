/*
 * Ties the merchant pages to their screens, and controls what Back finds after a form. Some rows
 * wrap `onNavigate`: the screen calls it as usual, and the wrapper decides whether to call
 * `onForward` instead, which drops finished pages from the history. Forms whose steps are separate
 * pages share one import function, while `identity` tells the steps apart.
 */
import type { Navigate, RouteKey, RouteParams, ScreenProps } from '@/utils/routes';
import type { MerchantParams } from '@/utils/routes/merchant';
import { type Screens, screen } from './row';

/** After the member has submitted an application or saved it for later, Back skips its steps. */
const applicationOptions = {
  // Swaps the function by target. From step 3, going to step 4 is a plain `onNavigate`, but going
  // to 'merchant-application-status' is an `onForward`, which also removes the pages in
  // `finishedKeys`.
  props: ({ onNavigate, onForward }: ScreenProps) => ({
    onNavigate: ((target: RouteKey, params?: RouteParams) =>
      (PAGES_AFTER_STEPS.has(target) ? onForward : onNavigate)(
        target,
        params as never,
      )) as Navigate,
  }),
  finishedKeys: ['merchant-apply', 'merchant-apply-changes'],
} as const;

/**
 * The pages that end a run of steps. The callback above reads this set when the member navigates,
 * by which time the constant has been set.
 */
const PAGES_AFTER_STEPS = new Set<RouteKey>([
  'merchant-apply-intro',
  'merchant-apply-changes',
  'merchant-application-status',
]);

/** One step of a form. Each step is a page of its own, although one screen renders them all. */
const formStep = (step: number) => ({
  // The step comes from the row, not from the params, so a link can't open a key at another step.
  props: () => ({ step }),
  // The step is part of the identity because the keys share a screen, which would otherwise keep
  // its state between steps with equal params. Step 2 with `itemId` '7' gives `2 {"itemId":"7"}`.
  identity: (params: RouteParams) => `${step} ${JSON.stringify(params)}`,
});

/**
 * Shared by the three listing steps, so that `screen` gives them the same component.
 */
const listingForm = () => import('@/screens/merchant/listings/ListingForm');

const offerForm = () => import('@/screens/merchant/offers/OfferForm');

const order = () => import('@/screens/merchant/orders/Order');

/**
 * Takes a second screen out of the order module and hands it over as `default`, the shape that
 * `screen` expects. As a function of its own, it gets its own component.
 */
const orderUpdate = async () => ({ default: (await order()).OrderUpdate });

/**
 * The first step of a form that creates something when it is first saved. After that, going back
 * opens what was saved, not an empty form that would create a second one.
 */
const firstStep = (key: keyof MerchantParams, id: string) => ({
  ...formStep(1),
  // Replaces the `props` of `formStep(1)` but keeps its `identity`.
  props: ({ params: currentParams, onNavigate, onForward }: ScreenProps) => ({
    step: 1,
    onNavigate: ((target: RouteKey, params: RouteParams = {}) => {
      // Set if the page was opened without an id and the form now navigates with one, which means
      // that the first save has just happened.
      const newId = currentParams[id] === undefined ? params[id] : undefined;
      // This must come before the next line: it swaps the empty form for the saved one, and the
      // target then opens on top. With `itemId` '7' on the way to pricing, Back leads to
      // 'merchant-listing-new' with '7'. If the target is the form itself, this call is enough.
      if (newId !== undefined) onForward(key, { [id]: newId });
      if (newId === undefined || target !== key) onNavigate(target, params as never);
    }) as Navigate,
  }),
});

export const merchantScreens: Screens<MerchantParams> = {
  'merchant-apply-intro': screen(() => import('@/screens/merchant/apply/Intro')),
  'merchant-apply': screen(() => import('@/screens/merchant/apply/Steps'), {
    ...applicationOptions,
    // A missing step counts as step 1, so both ways of opening it are the same page. Changes to
    // other params don't restart it.
    identity: ({ step }) => String(step ?? 1),
  }),
  'merchant-application-status': screen(() => import('@/screens/merchant/apply/Status')),
  'merchant-apply-changes': screen(
    () => import('@/screens/merchant/apply/Changes'),
    applicationOptions,
  ),
  'merchant-dashboard': screen(() => import('@/screens/merchant/home/Dashboard')),
  'merchant-listings': screen(() => import('@/screens/merchant/listings/Listings')),
  'merchant-listing': screen(() => import('@/screens/merchant/listings/Listing')),
  'merchant-listing-new': screen(listingForm, firstStep('merchant-listing-new', 'itemId')),
  'merchant-listing-pricing': screen(listingForm, formStep(2)),
  'merchant-listing-review': screen(listingForm, formStep(3)),
  'merchant-listing-published': screen(
    () => import('@/screens/merchant/listings/ListingPublished'),
  ),
  'merchant-listing-edit': screen(() => import('@/screens/merchant/listings/ListingEdit'), {
    // `tab` only says which tab opens first.
    identity: ({ itemId }) => String(itemId),
  }),
  'merchant-listing-pause': screen(() => import('@/screens/merchant/listings/ListingPause')),
  'merchant-orders': screen(() => import('@/screens/merchant/orders/Orders')),
  'merchant-order': screen(order),
  'merchant-order-update': screen(orderUpdate),
  'merchant-offers': screen(() => import('@/screens/merchant/offers/Offers')),
  'merchant-offer-new': screen(offerForm, firstStep('merchant-offer-new', 'offerId')),
  'merchant-offer-review': screen(offerForm, formStep(2)),
  'merchant-offer-topup': screen(() => import('@/screens/merchant/offers/OfferTopup')),
  'merchant-more': screen(() => import('@/screens/merchant/shop/More'), {
    props: ({ onNavigate }) => ({ onLogout: () => onNavigate('logout') }),
  }),
  'merchant-earnings': screen(() => import('@/screens/merchant/money/Earnings')),
  'merchant-insights': screen(() => import('@/screens/merchant/insights/Insights')),
  'merchant-store-details': screen(() => import('@/screens/merchant/shop/StoreDetails')),
  'merchant-store-hours': screen(() => import('@/screens/merchant/shop/StoreHours')),
  'merchant-store-delivery': screen(() => import('@/screens/merchant/shop/StoreDelivery')),
  'merchant-payout-number': screen(() => import('@/screens/merchant/money/PayoutNumber')),
  'merchant-staff': screen(() => import('@/screens/merchant/shop/Staff')),
  'merchant-staff-invite': screen(() => import('@/screens/merchant/shop/StaffInvite')),
};
