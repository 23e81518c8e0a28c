/*
 * Holds the sample offers and the starter amount that `publicRepository.featured` falls back on.
 * The `map` at the end gives the rows their ids and marks them as samples. Ids count down from -1,
 * so the first row gets -1 and the sixth -6, for the offer and its merchant alike. A row inserted
 * higher up shifts the ids of those below it.
 */
import type { FeaturedOffer } from '../../records/previews';

export const DEMO_STARTER_DIAMONDS = 100;

/** What offers look like, for as long as the server has none. No shop stands behind them. */
export const DEMO_OFFERS: readonly FeaturedOffer[] = [
  {
    merchantName: 'Shani Hair Studio',
    category: 'Salon & Beauty',
    itemName: 'any hair treatment',
    discountKes: 300,
    diamondCost: 30,
  },
  {
    merchantName: 'Kilele Mart',
    category: 'Supermarket',
    itemName: 'on a KSh 1,000 spend',
    discountKes: 200,
    discountLabel: 'Save KSh 200',
    diamondCost: 20,
  },
  {
    merchantName: 'Jiko la Mama',
    category: 'Restaurant',
    itemName: 'on all meals',
    discountKes: 0,
    discountLabel: '15% OFF',
    diamondCost: 25,
  },
  {
    merchantName: 'Fundi Cuts',
    category: 'Barber Shop',
    itemName: 'any haircut',
    discountKes: 250,
    diamondCost: 20,
  },
  {
    merchantName: 'Maji Safi Laundry',
    category: 'Laundry Service',
    itemName: 'on wash & fold',
    discountKes: 180,
    diamondCost: 15,
  },
  {
    merchantName: 'Afya Bora Chemist',
    category: 'Pharmacy',
    itemName: 'wellness essentials',
    discountKes: 100,
    diamondCost: 10,
  },
].map((offer, row) => ({ ...offer, id: -1 - row, merchantId: -1 - row, isDemo: true }));
