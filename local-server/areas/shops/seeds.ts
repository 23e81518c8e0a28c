/*
 * Builds the market that the local server starts with, and keeps some of its offers going
 * afterwards. `seedMarket` turns the shop table into merchants, items, offers and gifts of
 * diamonds, then adds extra listings, reviews and one member's saved things. Ids come from
 * positions in the table, and the other tables refer to those ids as plain numbers, so they must
 * change together. Times count back or forward from the `now` passed in. `renewOffers` works on
 * the live state later and replaces ended offers of shops that have no owner.
 */
import { DAY } from '@/local-server/kernel/days';
import { byId, newId } from '@/local-server/kernel/ids';
import type { State, World } from '@/local-server/kernel/world';
import { blankItem, blankMerchant, DEFAULT_DELIVERY } from './blank';
import { samplePaper } from './papers';
import { LAUNCH_GIFT } from './pool';
import type {
  Hours,
  Item,
  Merchant,
  MerchantState,
  Offer,
  OpenDay,
  PoolMove,
  Review,
} from './state';

/**
 * The ids are repeated as plain numbers in `SERVICES`, `LISTING_CATEGORIES`, `SHOPS`, `deliveryOf`
 * and the VAT rule in `seedMarket`, so renumbering one means changing them all.
 */
const CATEGORIES = [
  { id: 1, name: 'Salon & Beauty', icon: '💇' },
  { id: 2, name: 'Barber Shop', icon: '💈' },
  { id: 3, name: 'Restaurant', icon: '🍽️' },
  { id: 4, name: 'Nyama Choma', icon: '🔥' },
  { id: 5, name: 'Bakery', icon: '🥖' },
  { id: 6, name: 'Supermarket', icon: '🛒' },
  { id: 7, name: 'Laundry', icon: '🧺' },
  { id: 8, name: 'Fashion', icon: '👗' },
  { id: 9, name: 'Electronics', icon: '📱' },
  { id: 10, name: 'Hardware', icon: '🔨' },
  { id: 11, name: 'Pharmacy', icon: '💊' },
];

/** Categories of shops that sell services. */
const SERVICES = [1, 2, 7];

/** The listing category for each category of shop. */
const LISTING_CATEGORIES: Record<number, string> = {
  1: 'Beauty & care',
  2: 'Beauty & care',
  3: 'Food & drinks',
  4: 'Food & drinks',
  5: 'Food & drinks',
  6: 'Groceries',
  7: 'Home services',
  8: 'Fashion',
  9: 'Electronics',
  10: 'Home & hardware',
  11: 'Health',
};

/**
 * Matched to `SHOPS` by position: the first name belongs to the first shop. A shop beyond the end
 * of this list would get an empty owner name.
 */
const OWNERS = [
  'Hassan Ali',
  'Mercy Wairimu',
  'Abdi Hassan',
  'Agnes Muthoni',
  'Peter Kariuki',
  'Lucy Chebet',
  'Joyce Muthoni',
  'Fatuma Said',
  'George Ouma',
  'Joseph Kiptoo',
  'Esther Nduta',
  'Samuel Gitau',
  'Brian Otieno',
  'Njeri Mwangi',
  'Amina Yusuf',
  'Paul Mutiso',
];

/**
 * One row of the seed table. `seedMarket` adds everything else that a merchant needs, such as ids,
 * dates, phone numbers and delivery terms.
 */
interface Shop {
  name: string;
  category: number;
  city: string;
  address: string;
  /**
   * Latitude, then longitude, in degrees.
   */
  position: [number, number];
  about: string;
  /** Monday to Saturday, then Sunday if the shop is open. */
  hours: [string, string?];
  /**
   * A bare file name. `seedMarket` puts it into `/media/….webp`, as it does with the pictures of
   * items.
   */
  photo: string;
  /** Name, price, picture, and for an item on offer the discount and its diamonds. */
  items: [string, number, string, number?, number?][];
  /**
   * An online shop has no pickup, neither for the shop nor for its items.
   */
  online?: boolean;
  /**
   * The user who owns the shop. Without one the merchant gets owner 0 and no payout phone here,
   * and its offers are marked to return after they end.
   */
  ownerId?: number;
  /** Undefined if the shop is approved. */
  state?: MerchantState;
}

/**
 * The order matters, because a shop's id is its position counted from 1, and item and offer ids
 * build on that. A shop inserted in the middle would shift the ids after it and leave `REVIEWS`,
 * `DETAILS`, `OWNERS` and the saved things pointing at the wrong rows, so add new ones at the end.
 * The same goes for the items within a shop.
 */
const SHOPS: Shop[] = [
  {
    name: 'Mama Zawadi Kitchen',
    category: 3,
    city: 'Nairobi',
    address: 'Moi Avenue, opposite the bus stage',
    position: [-1.2841, 36.8233],
    about: 'Home cooking from the coast, served hot from eleven until late.',
    hours: ['07:00–21:00', '11:00–18:00'],
    photo: 'restaurant',
    items: [
      ['Pilau with kachumbari', 350, 'pilau', 100, 25],
      ['Chicken biryani', 480, 'pilau'],
      ['Two chapati and beans', 150, 'beans', 40, 10],
      ['Fresh passion juice', 120, 'juice'],
    ],
    ownerId: 14,
  },
  {
    name: 'Nyota Hair & Beauty',
    category: 1,
    city: 'Nairobi',
    address: 'Ngara Road, Shamba House, 2nd floor',
    position: [-1.2748, 36.8266],
    about: 'Braids, treatments and a good talk. Walk in or call ahead.',
    hours: ['08:00–19:30'],
    photo: 'salon',
    items: [
      ['Knotless braids', 2500, 'braids', 400, 60],
      ['Hair treatment', 1200, 'treatment', 300, 30],
      ['Manicure', 800, 'manicure'],
    ],
  },
  {
    name: 'Kinyozi Bora',
    category: 2,
    city: 'Nairobi',
    address: 'Thika Road, Roysambu roundabout',
    position: [-1.2184, 36.8869],
    about: 'Clean cuts, hot towels and football on the screen.',
    hours: ['08:00–21:00', '08:00–21:00'],
    photo: 'barber',
    items: [
      ['Haircut and beard', 500, 'haircut', 150, 20],
      ['Haircut for children', 250, 'child-cut', 50, 10],
      ['Scalp massage', 300, 'massage'],
    ],
  },
  {
    name: 'Mlima Fresh Market',
    category: 6,
    city: 'Nairobi',
    address: 'Outer Ring Road, Donholm',
    position: [-1.2956, 36.8892],
    about: 'Vegetables from Kinangop every morning, and everything else for the house.',
    hours: ['07:00–22:00', '07:00–22:00'],
    photo: 'supermarket',
    items: [
      ['Family vegetable basket', 900, 'basket', 200, 20],
      ['Cooking oil, 3 litres', 1050, 'oil', 120, 15],
      ['Maize flour, 2 kg', 190, 'flour'],
      ['Tray of eggs', 450, 'eggs'],
    ],
  },
  {
    name: 'Choma Corner',
    category: 4,
    city: 'Nairobi',
    address: 'Kiambu Road, next to the petrol station',
    position: [-1.2301, 36.8402],
    about: 'Goat and beef over charcoal, with ugali and greens.',
    hours: ['11:00–23:00', '11:00–23:00'],
    photo: 'choma',
    items: [
      ['Goat ribs, 1 kg', 1100, 'choma', 250, 35],
      ['Mutura plate', 200, 'mutura'],
      ['Ugali and sukuma', 150, 'ugali'],
    ],
  },
  {
    name: 'Mkate Moto Bakery',
    category: 5,
    city: 'Nakuru',
    address: 'Kenyatta Avenue, Nakuru',
    position: [-0.2871, 36.0672],
    about: 'Bread out of the oven at six, cakes made to order.',
    hours: ['06:00–20:00'],
    photo: 'bakery',
    items: [
      ['Birthday cake, 1 kg', 1800, 'cake', 350, 40],
      ['Sweet bread loaf', 120, 'bread', 30, 5],
      ['Half a dozen mandazi', 90, 'mandazi'],
    ],
  },
  {
    name: 'Safi Wash & Fold',
    category: 7,
    city: 'Nairobi',
    address: 'Argwings Kodhek Road, Kilimani',
    position: [-1.2921, 36.7856],
    about: 'Washed, ironed and folded by tomorrow.',
    hours: ['07:30–19:00'],
    photo: 'laundry',
    items: [
      ['Wash and fold, 5 kg', 600, 'clean-clothes', 180, 15],
      ['Duvet', 700, 'duvet', 150, 15],
      ['Two-piece suit', 450, 'suit'],
    ],
  },
  {
    name: 'Pwani Threads',
    category: 8,
    city: 'Mombasa',
    address: 'Biashara Street, Old Town',
    position: [-4.0617, 39.6763],
    about: 'Kitenge and kanga, cut and sewn in our own shop.',
    hours: ['09:00–18:30'],
    photo: 'fashion',
    items: [
      ['Kitenge dress', 2800, 'dress', 500, 70],
      ['Canvas shoes', 1500, 'shoes', 250, 30],
      ['Pair of kanga', 900, 'kanga'],
    ],
  },
  {
    name: 'Simu Point',
    category: 9,
    city: 'Kisumu',
    address: 'Oginga Odinga Street, Kisumu',
    position: [-0.1022, 34.7617],
    about: 'Phones, chargers and repairs while you wait.',
    hours: ['08:30–19:00'],
    photo: 'electronics',
    items: [
      ['Screen repair', 2500, 'phone', 400, 50],
      ['Fast charger', 950, 'charger', 150, 20],
      ['Wireless earphones', 1800, 'earphones'],
    ],
  },
  {
    name: 'Jenga Hardware',
    category: 10,
    city: 'Eldoret',
    address: 'Uganda Road, Eldoret',
    position: [0.5171, 35.2698],
    about: 'Paint, pipes, nails and advice.',
    hours: ['07:30–18:00'],
    photo: 'hardware',
    items: [
      ['White paint, 4 litres', 2200, 'paint', 300, 40],
      ['Claw hammer', 650, 'hammer'],
      ['Padlock', 480, 'padlock', 80, 10],
    ],
  },
  {
    name: 'Afya Yetu Pharmacy',
    category: 11,
    city: 'Nairobi',
    address: 'Tom Mboya Street, ground floor',
    position: [-1.2829, 36.8265],
    about: 'A pharmacist is always in. Blood pressure checks are free.',
    hours: ['07:00–22:00', '07:00–22:00'],
    photo: 'pharmacy',
    items: [
      ['Vitamin C, 30 tablets', 650, 'vitamins', 100, 10],
      ['First-aid kit', 1400, 'first-aid', 250, 25],
      ['Sunscreen', 1100, 'sunscreen'],
    ],
  },
  {
    name: 'Kahawa Yetu',
    category: 3,
    city: 'Nairobi',
    address: 'Delivered anywhere in Nairobi',
    position: [-1.3005, 36.8058],
    about: 'Coffee from Nyeri, roasted on Tuesdays and sent by rider.',
    hours: ['07:00–17:00', '07:00–17:00'],
    photo: 'cafe',
    items: [
      ['Ground coffee, 500 g', 950, 'coffee', 200, 25],
      ['Coffee beans, 1 kg', 1750, 'coffee'],
    ],
    online: true,
  },
  {
    name: 'Tamu Juice Bar',
    category: 3,
    city: 'Nairobi',
    address: 'Kenyatta Market, stall 14',
    position: [-1.3032, 36.8089],
    about: 'Mango, passion and sugar cane, pressed while you watch.',
    hours: ['08:00–18:00'],
    photo: 'cafe',
    items: [
      ['Sugar cane juice, 500 ml', 120, 'cane-juice', 30, 8],
      ['Fruit salad', 200, 'fruit'],
    ],
    ownerId: 12,
    state: 'pending_review',
  },
  {
    name: 'Haraka Phone Repairs and Accessories Limited',
    category: 9,
    city: 'Thika',
    address: 'Commercial Street, Thika',
    position: [-1.0388, 37.0834],
    about: 'Batteries and screens.',
    hours: ['09:00–18:00'],
    photo: 'phone',
    items: [['Battery change', 1500, 'battery']],
    ownerId: 15,
    state: 'rejected',
  },
  {
    name: 'Dada Designs',
    category: 8,
    city: 'Nairobi',
    address: 'River Road',
    position: [-1.2826, 36.8287],
    about: '',
    hours: ['09:00–18:00'],
    photo: 'fashion',
    items: [],
    state: 'draft',
  },
  {
    name: 'Usiku Pharmacy',
    category: 11,
    city: 'Nairobi',
    address: 'Luthuli Avenue',
    position: [-1.2838, 36.8291],
    about: 'Open when others sleep.',
    hours: ['18:00–23:00', '18:00–23:00'],
    photo: 'pharmacy',
    items: [['Plasters, pack of 20', 150, 'plasters', 40, 10]],
    state: 'suspended',
  },
];

/**
 * `merchant` is a position in `SHOPS` counted from 1, and `days` is how long ago the review was
 * written. The first row is the one that gets a reply from the shop.
 */
const REVIEWS: [merchant: number, by: number, stars: number, body: string, days: number][] = [
  [
    1,
    101,
    5,
    'The pilau tastes like my grandmother’s. They took the discount without a question.',
    2,
  ],
  [1, 104, 4, 'Good portions. Lunch hour is busy, come early.', 6],
  [1, 12, 5, 'Best biryani in town.', 11],
  [1, 107, 3, 'Nice food, but we waited half an hour.', 20],
  [2, 102, 5, 'Neat braids and they finished in four hours.', 3],
  [2, 105, 4, 'Friendly people. Bring your own extensions.', 9],
  [3, 103, 5, 'The fade was perfect.', 1],
  [3, 106, 4, 'Clean place, fair price.', 15],
  [4, 108, 4, 'Vegetables are fresh in the morning.', 4],
  [5, 103, 5, 'Worth the drive. Ask for the ribs.', 8],
  [6, 104, 5, 'The cake was gone in ten minutes.', 12],
  [7, 101, 4, 'Clothes came back the next day, smelling good.', 5],
  [8, 102, 5, 'My dress fits as if it grew on me.', 7],
  [9, 12, 4, 'Screen replaced in forty minutes.', 10],
  [11, 106, 5, 'The pharmacist took time to explain.', 3],
];

/**
 * Longer descriptions by item id, which is the shop's id times 100 plus the item's position. So
 * 1001 is the first item of shop 10, the white paint. Items without an entry get an empty
 * description.
 */
const DETAILS: Record<number, string> = {
  101: 'Rice cooked in coconut and spices with beef, and fresh kachumbari beside it.',
  201: 'Medium length, to the shoulder. Extensions are included; bring a photo of what you like.',
  401: 'Sukuma, spinach, tomatoes, onions, carrots and potatoes for a family of four.',
  501: 'Enough for two or three. Grilled when you order, so allow forty minutes.',
  1001: 'Washable, for walls inside. Covers about 40 square metres.',
};

/**
 * Restaurants deliver within a few kilometres, supermarkets to certain areas, and others not at
 * all.
 */
function deliveryOf({ category }: Shop): Pick<Merchant, 'delivers' | 'delivery'> {
  // A copy, so that the `Object.assign` calls below don't change the shared defaults.
  const delivery = { ...DEFAULT_DELIVERY, minOrder: 0 };
  // Category alone decides this, so the online coffee seller in category 3 gets the same terms as
  // the restaurants.
  if ([3, 4].includes(category)) {
    Object.assign(delivery, { radiusKm: 8, feeMode: 'distance', baseFee: 80, perKm: 25 });
    return { delivers: true, delivery: { ...delivery, minOrder: 300 } };
  }
  // Shops that don't deliver still get a full set of terms, with no minimum order.
  if (category !== 6) return { delivers: false, delivery };
  const areas = ['Buruburu', 'Donholm', 'Embakasi', 'Umoja'];
  Object.assign(delivery, { areaMode: 'areas', areas, flatFee: 150, minOrder: 1_000 });
  return { delivers: true, delivery };
}

function hoursOf([week, sunday]: Shop['hours']): Hours {
  // The separator is an en dash. With a plain hyphen the whole text would become the opening time,
  // and closing would fall back to 19:00. A day without times is closed but still holds 08:00 and
  // 19:00.
  const day = (times?: string): OpenDay => {
    const [open = '08:00', close = '19:00'] = times?.split('–') ?? [];
    return { open, close, closed: !times };
  };
  // Calls `day` once for each weekday, so the six days are separate objects and changing one later
  // leaves the others alone.
  const [mon, tue, wed, thu, fri, sat] = [1, 2, 3, 4, 5, 6].map(() => day(week));
  return { mon, tue, wed, thu, fri, sat, sun: day(sunday) } as Hours;
}

/** More listings of the first shop, in every state that a listing can have. */
function moreListings(now: number): Item[] {
  // `details` comes last and so overrides the blank item and the shared texts. The ids start at
  // 111, which leaves 101 to 110 for the first shop's items in `SHOPS`; an eleventh item there
  // would collide.
  const makeItem = (id: number, details: Partial<Item>): Item => ({
    ...blankItem(id, 1, now - 20 * DAY),
    category: 'Food & drinks',
    description: 'Made in our kitchen.',
    ...details,
  });
  // Published one day after the items were created. `as const` keeps the state as the literal that
  // `Item` expects, not a plain string.
  const onSale = { state: 'active', publishedAt: now - 19 * DAY } as const;
  return [
    makeItem(111, {
      ...onSale,
      name: 'Chilli sauce, 250 ml',
      price: 180,
      photos: ['/media/sauce.webp'],
      stock: 3,
      sku: 'CH-250',
    }),
    makeItem(112, {
      ...onSale,
      name: 'Mango pickle',
      price: 220,
      photos: ['/media/pickle.webp'],
      stock: 0,
    }),
    makeItem(113, {
      name: 'Ramadan dinner box',
      price: 900,
      photos: ['/media/dinner.webp'],
      state: 'paused',
      pause: { reason: 'seasonal' },
    }),
    makeItem(114, { name: 'Catering for offices, up to 40 people', type: 'service' }),
    makeItem(115, {
      name: 'Christmas hamper',
      price: 2_500,
      photos: ['/media/basket.webp'],
      state: 'archived',
    }),
  ];
}

/**
 * Builds new arrays and records from the tables on each call. One pass over `SHOPS` makes each
 * merchant together with its gift, items and offers, because they share its id and its
 * verification time.
 */
export function seedMarket(now: number): State['market'] {
  const merchants: Merchant[] = [];
  const items: Item[] = [];
  const offers: Offer[] = [];
  const pool: PoolMove[] = [];
  for (const [index, shop] of SHOPS.entries()) {
    const id = index + 1;
    const [lat, lng] = shop.position;
    const state = shop.state ?? 'approved';
    // A suspended shop was approved once, so it keeps its verification date, gift, active items
    // and live offers. This flag also picks the date below: shop 1 was verified 49 days ago, while
    // shop 13, still waiting, counts from 2 days ago. For shops not let in, the id must stay at 15
    // or less, or the date would lie in the future.
    const wasLetIn = state === 'approved' || state === 'suspended';
    // Shops that aren't approved yet have only just applied.
    const verifiedAt = now - (wasLetIn ? 40 + id * 9 : 15 - id) * DAY;
    // Padding to two digits keeps the numbers equally long up to shop 99: shop 3 ends in 03.
    const phone = `2547110020${String(id).padStart(2, '0')}`;
    // The blank merchant comes first, so each field below replaces its default, and a conditional
    // spread that yields nothing leaves the default in place. Records are dated in order: created
    // three days before `verifiedAt`, submitted one day before it unless the shop is a draft. In
    // the counter code each run of other characters becomes one hyphen, so "Nyota Hair & Beauty"
    // gives `nyota-hair-beauty-counter`.
    merchants.push({
      ...blankMerchant(id, verifiedAt - 3 * DAY),
      ownerId: shop.ownerId ?? 0,
      state,
      name: shop.name,
      categoryId: shop.category,
      city: shop.city,
      address: shop.address,
      lat,
      lng,
      about: shop.about,
      phone,
      // M-Pesa accepts payouts to numbers that end like this.
      ...(shop.ownerId && { payoutPhone: `2547220040${shop.ownerId}` }),
      photos: [`/media/${shop.photo}.webp`],
      hours: hoursOf(shop.hours),
      isOnlineOnly: shop.online ?? false,
      owner: { name: OWNERS[index] ?? '', phone, role: 'owner', idNumber: `2${7_100_300 + id}` },
      documents: {
        registration_doc: samplePaper('business-registration.pdf'),
        kra_doc: samplePaper('kra-pin.pdf'),
      },
      vetting: {
        checks: { business: wasLetIn, owner: wasLetIn, registration: wasLetIn, kra: wasLetIn },
        note: '',
        reasons: state === 'rejected' ? ['KRA PIN certificate missing or unreadable'] : [],
      },
      ...(state !== 'draft' && { submittedAt: verifiedAt - DAY }),
      ...(wasLetIn && { verifiedAt }),
      counterCode: `${shop.name.toLowerCase().replace(/\W+/g, '-')}-counter`,
      pickup: !shop.online,
      ...deliveryOf(shop),
    });
    // Just shops that were let in get the launch gift, dated to the moment of their verification.
    if (wasLetIn) {
      const gift = { kind: 'gift', diamonds: LAUNCH_GIFT } as const;
      pool.push({ id: 9_400 + id, merchantId: id, ...gift, at: verifiedAt });
    }
    for (const [itemIndex, [name, price, photo, discount, diamonds]] of shop.items.entries()) {
      // The second shop's first item gets 201. There is room for 99 items before the ids run into
      // those of the next shop.
      const itemId = id * 100 + itemIndex + 1;
      // Items of a shop that wasn't let in stay drafts without a publishing date. `delivery` is
      // true for each item, even where the shop itself doesn't deliver.
      items.push({
        ...blankItem(itemId, id, verifiedAt),
        state: wasLetIn ? 'active' : 'draft',
        type: SERVICES.includes(shop.category) ? 'service' : 'product',
        name,
        category: LISTING_CATEGORIES[shop.category] ?? 'Other',
        price,
        description: DETAILS[itemId] ?? '',
        photos: [`/media/${photo}.webp`],
        ...(wasLetIn && { publishedAt: verifiedAt }),
        pickup: !shop.online,
        delivery: true,
        // Hardware shops usually show prices without VAT.
        ...(shop.category === 10 && { vatOnTop: true }),
      });
      // The item is already added at this point, so one without a discount and a diamond price is
      // simply sold without an offer. A 0 in either place counts as missing.
      if (!discount || !diamonds) continue;
      // The id is the item's plus 5,000, so item 201 has offer 5201. End dates are spread out by
      // shop: 14 days from now for shop 1, 16 for shop 2. `isTold` keeps `notifyOfNewOffers` from
      // announcing offers that were live from the start, while the draft offer of a waiting shop
      // can still be announced once it goes live. `returns` is set for shops without an owner, and
      // `renewOffers` looks for it.
      offers.push({
        id: itemId + 5_000,
        merchantId: id,
        itemId,
        typed: { type: 'kes', value: discount },
        discount,
        priceThen: price,
        diamonds,
        most: itemIndex === 0 ? 200 : 0,
        redeemed: 0,
        endsAt: now + (12 + id * 2) * DAY,
        state: wasLetIn ? 'live' : 'draft',
        autoPublish: true,
        ...(wasLetIn && { isTold: true }),
        ...(!shop.ownerId && { returns: true }),
      });
    }
  }
  // Added after the loop, so the list isn't in order of id: 111 to 115 follow the items of the
  // last shop.
  items.push(...moreListings(now));
  const reviews = REVIEWS.map(([merchantId, userId, rating, body, days], index): Review => {
    const at = now - days * DAY;
    // An empty reply also leaves out `replyAt`. The reply is dated a day after the review, so a
    // review that has one must be at least a day old, or its answer would lie in the future.
    const reply = index === 0 ? 'Asante sana! See you again soon.' : '';
    return {
      id: 900 + index,
      merchantId,
      userId,
      rating,
      body,
      at,
      reply,
      ...(reply && { replyAt: at + DAY }),
      state: 'published',
    };
  });
  // All four belong to member 11. The ids depend on the order of `SHOPS`: 601 is the birthday cake
  // of shop 6, and 5201 is the offer on the braids of shop 2.
  const saved = [
    { userId: 11, kind: 'merchant' as const, id: 1, at: now - 3 * DAY },
    { userId: 11, kind: 'merchant' as const, id: 8, at: now - 9 * DAY },
    { userId: 11, kind: 'item' as const, id: 601, at: now - 4 * DAY },
    { userId: 11, kind: 'offer' as const, id: 5201, at: now - 2 * DAY },
  ];
  // The categories are copied one by one, so a change to the state can't reach the constant and
  // leak into the next seeding.
  return {
    categories: CATEGORIES.map((category) => ({ ...category })),
    merchants,
    items,
    offers,
    pool,
    reviews,
    saved,
    changes: [],
    helpers: [],
  };
}

/**
 * How long a renewed offer runs, whatever the length of the first one was.
 */
const OFFER_MS = 30 * DAY;

/**
 * Ends the returning offers whose time is up and puts a new one in place of each, unless the shop
 * has an owner by now. Offers without the `returns` mark aren't touched. The new end counts from
 * now, not from the old end, so a long gap between calls gives one new offer and not a series.
 */
export function renewOffers(world: World): void {
  const { offers, merchants } = world.state.market;
  const now = world.now();
  // An offer without an end date is treated as ending just after now, so it never matches. The
  // result is a separate array, which lets the loop push to `offers` without visiting the new
  // entries.
  const endedOffers = offers.filter(
    ({ returns, state, endsAt = now + 1 }) => returns && state === 'live' && endsAt <= now,
  );
  for (const offer of endedOffers) {
    offer.state = 'ended';
    // The shop may have gained an owner since it was seeded. Its offer still ends, but no new one
    // is made on the owner's behalf.
    if (byId(merchants, offer.merchantId)?.ownerId) continue;
    // The new id is what lets members use the offer again, because `hasUsedOffer` looks up
    // redemptions by offer id. The count of redemptions restarts at 0.
    const id = newId(world);
    // The copy carries over `returns`, so it will be renewed in turn, and `isTold`, so an offer
    // already announced isn't announced again. It is shallow: the old and the new offer share the
    // same `typed` object.
    offers.push({ ...offer, id, state: 'live', redeemed: 0, endsAt: now + OFFER_MS });
  }
}
