import { type Id, post } from './row';

/** Membership plans, bought by M-Pesa. */
export const membership = {
  membershipTiers: post('/api/v1/membership/tiers'),
  membershipPurchase: post<[tierCode: string, phone: string]>(
    '/api/v1/membership/purchase',
    'tier_code',
    'phone',
  ),
  membershipPurchaseStatus: post<[membershipId: Id]>(
    '/api/v1/membership/purchase/status',
    'membership_id',
  ),
};
