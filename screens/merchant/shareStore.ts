import { storeUrl } from '@/member-frame/data/merchants';
import { offerToShare } from '@/member-frame/kit/share';

/** Opens the phone's share sheet with the public page of a shop. */
export const shareStore = (merchantId: number, title: string, message: string) =>
  offerToShare({ title, message, url: storeUrl(merchantId) });
