import type { Navigate, RouteKey, RouteParams } from '../../utils/routes';
import type { MerchantParams } from '../../utils/routes/merchant';
import { type Frame, type Screens, screen, standard, withForward, withParams } from './row';

/**
 * Who hands an application in, or puts it aside, is done with its steps: the way back leads past
 * them.
 */
const applying = (frame: Frame) => {
  const onNavigate = ((target: RouteKey, params: RouteParams = {}) => {
    if (LEAVES_STEPS.has(target)) frame.forward(target, params, STEPS);
    else frame.go(target, params);
  }) as Navigate;
  return { ...withParams(frame), onNavigate };
};

const STEPS: RouteKey[] = ['merchant-apply', 'merchant-apply-changes'];

const LEAVES_STEPS = new Set<RouteKey>([
  'merchant-apply-intro',
  'merchant-apply-changes',
  'merchant-application-status',
]);

const form = (step: number) => (frame: Frame) => ({ ...withParams(frame), step });

/** Each step of a form is a page of its own, though one screen draws them all. */
const at = (step: number) => ({
  identity: (params: RouteParams) => `${step} ${JSON.stringify(params)}`,
});

const listingForm = () => import('../../screens/merchant/listings/ListingForm');

const offerForm = () => import('../../screens/merchant/offers/OfferForm');

/**
 * The first step of a form whose first save makes the thing: from then on the way back leads to what
 * was saved, not to an empty form that would make a second one.
 */
const newForm = (key: keyof MerchantParams, id: string) => (frame: Frame) => {
  const onNavigate = ((target: RouteKey, params: RouteParams = {}) => {
    const made = frame.params[id] === undefined ? params[id] : undefined;
    if (made !== undefined) frame.forward(key, { [id]: made });
    if (made === undefined || target !== key) frame.go(target, params);
  }) as Navigate;
  return { ...form(1)(frame), onNavigate };
};

export const merchantScreens: Screens<MerchantParams> = {
  'merchant-apply-intro': screen(() => import('../../screens/merchant/apply/Intro'), standard),
  'merchant-apply': screen(() => import('../../screens/merchant/apply/Steps'), applying, {
    identity: ({ step }) => String(step ?? 1),
  }),
  'merchant-application-status': screen(
    () => import('../../screens/merchant/apply/Status'),
    withParams,
  ),
  'merchant-apply-changes': screen(() => import('../../screens/merchant/apply/Changes'), applying),
  'merchant-dashboard': screen(() => import('../../screens/merchant/home/Dashboard'), standard),
  'merchant-listings': screen(() => import('../../screens/merchant/listings/Listings'), standard),
  'merchant-listing': screen(() => import('../../screens/merchant/listings/Listing'), withParams),
  'merchant-listing-new': screen(listingForm, newForm('merchant-listing-new', 'itemId'), at(1)),
  'merchant-listing-pricing': screen(listingForm, form(2), at(2)),
  'merchant-listing-review': screen(listingForm, form(3), at(3)),
  'merchant-listing-published': screen(
    () => import('../../screens/merchant/listings/ListingPublished'),
    withParams,
  ),
  'merchant-listing-edit': screen(
    () => import('../../screens/merchant/listings/ListingEdit'),
    withForward,
    // `tab` only says where to begin.
    { identity: ({ itemId }) => String(itemId) },
  ),
  'merchant-listing-pause': screen(
    () => import('../../screens/merchant/listings/ListingPause'),
    withParams,
  ),
  'merchant-orders': screen(() => import('../../screens/merchant/orders/Orders'), standard),
  'merchant-order': screen(() => import('../../screens/merchant/orders/Order'), withParams),
  'merchant-order-update': screen(
    () => import('../../screens/merchant/orders/OrderUpdate'),
    withForward,
  ),
  'merchant-offers': screen(() => import('../../screens/merchant/offers/Offers'), standard),
  'merchant-offer-new': screen(offerForm, newForm('merchant-offer-new', 'offerId'), at(1)),
  'merchant-offer-review': screen(offerForm, form(2), at(2)),
  'merchant-offer-topup': screen(
    () => import('../../screens/merchant/offers/OfferTopup'),
    standard,
  ),
  'merchant-more': screen(
    () => import('../../screens/merchant/shop/More'),
    (frame) => ({
      ...standard(frame),
      onLogout: frame.logout,
    }),
  ),
  'merchant-earnings': screen(() => import('../../screens/merchant/money/Earnings'), standard),
  'merchant-insights': screen(() => import('../../screens/merchant/insights/Insights'), standard),
  'merchant-store-details': screen(
    () => import('../../screens/merchant/shop/StoreDetails'),
    standard,
  ),
  'merchant-store-hours': screen(() => import('../../screens/merchant/shop/StoreHours'), standard),
  'merchant-store-delivery': screen(
    () => import('../../screens/merchant/shop/StoreDelivery'),
    standard,
  ),
  'merchant-payout-number': screen(
    () => import('../../screens/merchant/money/PayoutNumber'),
    standard,
  ),
  'merchant-staff': screen(() => import('../../screens/merchant/shop/Staff'), standard),
  'merchant-staff-invite': screen(
    () => import('../../screens/merchant/shop/StaffInvite'),
    standard,
  ),
};
