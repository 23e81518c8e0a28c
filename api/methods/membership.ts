import { type Id, post, read } from './row';

/** Membership plans, bought by M-Pesa. */
export const membership = {
  membershipTiers: read('/api/v1/membership/tiers'),
  membershipPurchase: post<[tierCode: string, phone: string]>(
    '/api/v1/membership/purchase',
    'tier_code',
    'phone',
  ),
  membershipPurchaseStatus: read<[membershipId: Id]>(
    '/api/v1/membership/purchase/status',
    'membership_id',
  ),
};
