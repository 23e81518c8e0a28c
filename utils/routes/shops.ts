import type { Id, None } from './params';

export interface ShopsParams {
  community: None;
  'community-merchants': None;
  'community-merchant': { merchantId: Id; tab?: string };
  'community-offer': { offerId: Id; merchantId: Id };
  'community-item': { itemId: Id; merchantId: Id };
  'community-saved': None;
}
