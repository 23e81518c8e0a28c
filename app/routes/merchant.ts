/*
 * Lists the merchant keys, naming each screen by a string instead of an import. One form screen
 * serves several keys, with the step number fixed by the row. Those rows also build an identity
 * from step and record, so that moving between them is seen as a change.
 */
import type { MerchantKey } from '../../utils/routes';
import { type Frame, type Routes, screen, standard, withParams } from './row';

/**
 * Called once per row with its step, it returns the props function. The step comes last, so a step
 * among the params can't override the row's own.
 */
const form = (step: number) => (frame: Frame) => ({ ...withParams(frame), step });

export const merchantRoutes: Routes<MerchantKey> = {
  'merchant-apply-intro': screen('MerchantApplyIntro', standard),
  'merchant-apply': screen('MerchantApplySteps', withParams, {
    // Opening without a step counts as step 1, so both give '1'.
    identity: ({ step }) => String(step ?? 1),
  }),
  'merchant-application-status': screen('MerchantApplicationStatus', withParams),
  'merchant-apply-changes': screen('MerchantApplyChanges', standard),
  'merchant-dashboard': screen('MerchantDashboard', standard),
  'merchant-listings': screen('MerchantListings', standard),
  'merchant-listing': screen('MerchantListing', withParams),
  'merchant-listing-new': screen('MerchantListingForm', form(1), {
    // Three rows share MerchantListingForm, and the prefix keeps them apart: item 42 is '1/42',
    // '2/42' and '3/42' in turn. A listing without an id yet is '1/new'.
    identity: ({ itemId }) => `1/${itemId ?? 'new'}`,
  }),
  'merchant-listing-pricing': screen('MerchantListingForm', form(2), {
    // There is no 'new' here, so this step expects an itemId.
    identity: ({ itemId }) => `2/${itemId}`,
  }),
  'merchant-listing-review': screen('MerchantListingForm', form(3), {
    identity: ({ itemId }) => `3/${itemId}`,
  }),
  'merchant-listing-published': screen('MerchantListingPublished', withParams),
  'merchant-listing-edit': screen('MerchantListingEdit', withParams, {
    identity: ({ itemId }) => String(itemId),
  }),
  'merchant-listing-pause': screen('MerchantListingPause', withParams),
  'merchant-orders': screen('MerchantOrders', standard),
  'merchant-order': screen('MerchantOrder', withParams),
  'merchant-order-update': screen('MerchantOrderUpdate', withParams),
  'merchant-offers': screen('MerchantOffers', standard),
  'merchant-offer-new': screen('MerchantOfferForm', form(1), {
    // The offer form follows the same scheme with two steps: '1/new' before there is an offerId,
    // '1/8' for offer 8.
    identity: ({ offerId }) => `1/${offerId ?? 'new'}`,
  }),
  'merchant-offer-review': screen('MerchantOfferForm', form(2), {
    // Offer 8 becomes '2/8', distinct from its first step.
    identity: ({ offerId }) => `2/${offerId}`,
  }),
  'merchant-offer-topup': screen('MerchantOfferTopup', standard),
  'merchant-more': screen('MerchantMore', (frame) => ({
    ...standard(frame),
    onLogout: frame.logout,
  })),
  'merchant-earnings': screen('MerchantEarnings', standard),
  'merchant-insights': screen('MerchantInsights', standard),
  'merchant-store-details': screen('MerchantStoreDetails', standard),
  'merchant-store-hours': screen('MerchantStoreHours', standard),
  'merchant-store-delivery': screen('MerchantStoreDelivery', standard),
  'merchant-payout-number': screen('MerchantPayoutNumber', standard),
  'merchant-staff': screen('MerchantStaff', standard),
  'merchant-staff-invite': screen('MerchantStaffInvite', standard),
};
