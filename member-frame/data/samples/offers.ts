import barber from '@/assets/offers/barber.webp';
import laundry from '@/assets/offers/laundry.webp';
import pharmacy from '@/assets/offers/pharmacy.webp';
import restaurant from '@/assets/offers/restaurant.webp';
import salon from '@/assets/offers/salon.webp';
import supermarket from '@/assets/offers/supermarket.webp';

/**
 * The repository tests expect 100 after a refused reply, but the server's own amount, even 0, once
 * an accepted reply has one.
 */
export const DEMO_STARTER_DIAMONDS = 100;

/** Sample offers, shown while the server has none. The shops don't exist. */
export const DEMO_OFFERS = [
  {
    merchantName: 'Shani Hair Studio',
    category: 'Salon & Beauty',
    itemName: 'any hair treatment',
    discountKes: 300,
    diamondCost: 30,
    photo: salon,
  },
  {
    merchantName: 'Kilele Mart',
    category: 'Supermarket',
    itemName: 'on a KSh 1,000 spend',
    discountKes: 200,
    discountLabel: 'Save KSh 200',
    diamondCost: 20,
    photo: supermarket,
  },
  {
    merchantName: 'Jiko la Mama',
    category: 'Restaurant',
    itemName: 'on all meals',
    discountKes: 0,
    discountLabel: '15% OFF',
    diamondCost: 25,
    photo: restaurant,
  },
  {
    merchantName: 'Fundi Cuts',
    category: 'Barber Shop',
    itemName: 'any haircut',
    discountKes: 250,
    diamondCost: 20,
    photo: barber,
  },
  {
    merchantName: 'Maji Safi Laundry',
    category: 'Laundry Service',
    itemName: 'on wash & fold',
    discountKes: 180,
    diamondCost: 15,
    photo: laundry,
  },
  {
    merchantName: 'Afya Bora Chemist',
    category: 'Pharmacy',
    itemName: 'wellness essentials',
    discountKes: 100,
    diamondCost: 10,
    photo: pharmacy,
  },
].map((offer, row) => ({ ...offer, id: -1 - row, merchantId: -1 - row, isDemo: true }));
