import { DEMO_OFFERS } from '@/member-frame/data/samples/offers';

const normalize = (name: string): string => name.toLowerCase().replace(/[^a-z0-9]/g, '');

/** The photos of the sample shops, which are part of the app. */
const PHOTOS = new Map(
  DEMO_OFFERS.map(({ merchantName, photo }) => [normalize(merchantName), photo]),
);

export function bundledMerchantPhoto(name = ''): number | undefined {
  return PHOTOS.get(normalize(name));
}
