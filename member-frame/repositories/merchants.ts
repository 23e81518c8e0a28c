/*
 * Finds merchants and loads one with its items and offers. Categories and lists are converted
 * directly. A merchant's page and a scan both go through `merchantPage`, which has to convert the
 * items before the offers, because `toOffer` looks up its item among them.
 */
import { api } from '../../api/backend';
import { number, record, text, type Wire } from '../../utils/json';
import { getCoords } from '../location';
import { listOf } from '../records/fields';
import { toCategory, toItem, toMerchant, toOffer } from '../records/marketplace';
import { unwrap } from './unwrap';

export interface MerchantFilter {
  mode: 'nearby' | 'browse';
  categoryId?: number;
  q?: string;
}

export type MerchantDetail = Awaited<ReturnType<typeof merchantRepository.get>>;
export type ScanResult = Awaited<ReturnType<typeof merchantRepository.scan>>;

const categoriesOf = listOf('categories', toCategory);
const merchantsOf = listOf('merchants', toMerchant);
const itemsOf = listOf('items', toItem);

/** Offers are priced by the merchant's items and the balance that came with them. */
function merchantPage(reply: Wire, ownOffers?: unknown) {
  const wire = record(reply.merchant);
  const balance = number(reply.member_balance);
  const items = itemsOf(wire);
  // A scan passes its own offers; without them, the ones inside the merchant are used. An empty
  // list from a scan stays empty, and doesn't bring the merchant's offers back.
  const offersOf = listOf('offers', (offer) => toOffer(offer, wire, items, balance));
  return {
    merchant: toMerchant(wire, balance),
    items,
    offers: offersOf({ offers: ownOffers || wire.offers }),
  };
}

export const merchantRepository = {
  categories: async () => categoriesOf(unwrap(await api.communityCategories())),

  /** Without a position the nearby list is the plain one. */
  async list({ mode, categoryId, q }: MerchantFilter) {
    // Only the nearby mode asks for the position, so browsing doesn't wait for it.
    const found = mode === 'nearby' ? await getCoords() : undefined;
    const near = found?.status === 'ok' ? found.coords : undefined;
    // The mode sent depends on the position found, not on the mode asked for, so `nearby` never
    // goes out without coordinates.
    const sent = near ? 'nearby' : 'browse';
    return merchantsOf(
      unwrap(await api.communityMerchants(sent, { ...near, category_id: categoryId, q })),
    );
  },

  get: async (id: number) => merchantPage(unwrap(await api.communityMerchant(id))),

  /** The token proves the scan at the counter; redeeming hands it back. */
  async scan(qrPayload: string) {
    const reply = unwrap(await api.communityScan(qrPayload));
    const { merchant, offers } = merchantPage(reply, reply.offers);
    return { merchant, offers, scanToken: text(reply.scan_token) };
  },
};
