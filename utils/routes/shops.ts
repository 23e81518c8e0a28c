/*
 * Types the shop params. An offer or an item requires the `merchantId` besides its own id.
 */
import type { Id, NoParams } from './params';

export interface ShopsParams {
  community: NoParams;
  'community-merchants': NoParams;
  'community-merchant': { merchantId: Id; tab?: string };
  'community-offer': { offerId: Id; merchantId: Id };
  'community-item': { itemId: Id; merchantId: Id };
  'community-saved': NoParams;
}
