/*
 * Supplies the starting values of new shops and listings, to be filled in later. A blank shop
 * takes its week from usualHours and its delivery settings from DEFAULT_DELIVERY, while a blank
 * listing needs neither. Both start as drafts, and nothing is stored here: the caller chooses the
 * id and time and adds the result to the state.
 */
import type { Delivery, Hours, Item, Merchant } from './state';

export const DEFAULT_DELIVERY: Delivery = {
  areaMode: 'radius',
  areas: [],
  radiusKm: 5,
  feeMode: 'flat',
  flatFee: 0,
  baseFee: 0,
  perKm: 0,
  minOrder: 0,
};

/**
 * A function, so that each weekday gets its own object and editing Monday's times can't change
 * Tuesday's.
 */
const usualDay = () => ({ open: '08:00', close: '19:00', closed: false });

/**
 * Sunday keeps its 08:00 and 19:00, so clearing `closed` is enough to open it.
 */
export const usualHours = (): Hours => ({
  mon: usualDay(),
  tue: usualDay(),
  wed: usualDay(),
  thu: usualDay(),
  fri: usualDay(),
  sat: usualDay(),
  sun: { ...usualDay(), closed: true },
});

/** Returns a shop without any details yet. */
export const blankMerchant = (id: number, createdAt: number): Merchant => ({
  id,
  ownerId: 0,
  state: 'draft',
  name: '',
  categoryId: 0,
  city: '',
  address: '',
  lat: 0,
  lng: 0,
  about: '',
  phone: '',
  email: '',
  photos: [],
  hours: usualHours(),
  isOnlineOnly: false,
  owner: { name: '', phone: '', role: '', idNumber: '' },
  documents: {},
  vetting: {
    checks: { business: false, owner: false, registration: false, kra: false },
    note: '',
    reasons: [],
  },
  createdAt,
  counterCode: '',
  pickup: true,
  delivers: false,
  delivery: { ...DEFAULT_DELIVERY },
});

/** Returns a listing without any details yet. */
export const blankItem = (id: number, merchantId: number, at: number): Item => ({
  id,
  merchantId,
  state: 'draft',
  type: 'product',
  name: '',
  category: '',
  description: '',
  price: 0,
  photos: [],
  lowStock: 5,
  pickup: true,
  delivery: false,
  createdAt: at,
  updatedAt: at,
  history: [{ action: 'Created', at }],
});
