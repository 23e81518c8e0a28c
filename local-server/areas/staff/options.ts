/*
 * Answers the request for staff form choices with fixed item categories, units and owner roles,
 * plus the merchant categories currently in the world's state, cut down to id and name.
 */
import { ITEM_CATEGORIES, ITEM_UNITS } from '@/local-server/areas/shops/listings';
import { type RpcRoutes, staff } from '@/local-server/kernel/routes';

const OWNER_ROLES = {
  owner: 'Owner',
  director: 'Director',
  authorised: 'Authorised person',
};

/** What staff choose from in their forms. */
export const optionRoutes: RpcRoutes = {
  '/api/v1/admin/community/options': staff(({ world }) => ({
    success: true,
    merchant_categories: world.state.market.categories.map(({ id, name }) => ({ id, name })),
    item_categories: ITEM_CATEGORIES,
    item_units: ITEM_UNITS,
    owner_roles: Object.entries(OWNER_ROLES).map(([key, label]) => ({ key, label })),
  })),
};
