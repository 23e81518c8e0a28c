import { storeUrl } from '../../member-frame/data/merchants';
import { offerToShare } from '../../member-frame/kit/share';

/** Hands the public page of a shop to the phone's share sheet; how that ends is the member's affair. */
export const shareStore = (merchantId: number, title: string, message: string) =>
  offerToShare({ title, message, url: storeUrl(merchantId) });
