import { type Id, post, readRoute } from './route';

/** Membership plans, bought by M-Pesa. */
export const membership = {
  membershipTiers: readRoute('/api/v1/membership/tiers'),
  membershipPurchase: post<[tierCode: string, phone: string]>(
    '/api/v1/membership/purchase',
    'tier_code',
    'phone',
  ),
  membershipPurchaseStatus: readRoute<[membershipId: Id]>(
    '/api/v1/membership/purchase/status',
    'membership_id',
  ),
};
