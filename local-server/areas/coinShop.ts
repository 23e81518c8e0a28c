import { area } from '../kernel/area';
import { idParam, textParam } from '../kernel/params';
import { member, Refusal, type RpcRoutes } from '../kernel/routes';
import type { World } from '../kernel/world';
import { payDiamonds } from './diamonds';
import { buyPowerup, POWERUPS } from './powerups';

interface Item {
  id: number;
  name: string;
  icon: string;
  about: string;
  category: 'power_up' | 'cosmetic' | 'course' | 'ebook' | 'gift';
  price: number;
  /** Of a gift. */
  rarity?: 'Common' | 'Rare' | 'Epic' | 'Legendary';
  /** What it adds to; anything else is bought once and kept. */
  powerupId?: number;
}

const SIGNS: Readonly<Record<string, string>> = {
  life: '❤️',
  skip: '⏩',
  freeze: '❄️',
  fifty_fifty: '🎯',
};

type Line = [name: string, icon: string, price: number, about: string];

const items = (first: number, category: Item['category'], lines: Line[]): Item[] =>
  lines.map(([name, icon, price, about], place) => ({
    id: first + place,
    name,
    icon,
    about,
    category,
    price,
  }));

const gifts: [...Line, Item['rarity']][] = [
  ['Rose', '🌹', 10, 'Always the right one.', 'Common'],
  ['Cup of chai', '☕', 12, 'Hot, sweet and milky.', 'Common'],
  ['Teddy bear', '🧸', 40, 'Soft on every side.', 'Rare'],
  ['Lion', '🦁', 120, 'King of the savannah.', 'Epic'],
  ['Golden crown', '👑', 500, 'For the very few.', 'Legendary'],
];

const CATALOGUE: readonly Item[] = [
  ...POWERUPS.map(({ id, code, name, about, price }) => ({
    id: 100 + id,
    name,
    icon: SIGNS[code] ?? '⚡',
    about,
    category: 'power_up' as const,
    price,
    powerupId: id,
  })),
  ...items(201, 'ebook', [
    ['Writing that gets you hired', '📘', 60, 'Profiles, proposals and first messages.'],
    ['Money habits for freelancers', '📗', 45, 'Save, plan and pay your taxes in time.'],
  ]),
  ...items(221, 'course', [
    ['Spreadsheets from zero', '📊', 150, 'Ten short lessons with exercises.'],
  ]),
  ...items(301, 'cosmetic', [
    ['Savannah border', '🌅', 50, 'A warm frame around your picture.'],
    ['Kitenge frame', '🎨', 80, 'Bright colours from the market.'],
    ['Matatu flair', '🚐', 30, 'A little noise beside your name.'],
    ['Night sky', '🌌', 400, 'Stars behind your quiz board.'],
  ]),
  ...gifts.map(([name, icon, price, about, rarity], place) => ({
    ...{ id: 401 + place, name, icon, price, about, rarity },
    category: 'gift' as const,
  })),
];

declare module '../kernel/world' {
  interface State {
    /** What members bought for good in the coin shop. */
    coinShop: { userId: number; itemId: number }[];
  }
}

const ownedBy = (world: World, userId: number): Item[] =>
  CATALOGUE.filter(({ id }) =>
    world.state.coinShop.some((one) => one.userId === userId && one.itemId === id),
  );

function buy(world: World, userId: number, itemId: number): void {
  const item = CATALOGUE.find(({ id }) => id === itemId);
  if (!item) throw new Refusal('This item is no longer on sale.');
  const { name, category, price, powerupId } = item;
  if (powerupId) {
    buyPowerup(world, userId, powerupId);
    return;
  }
  if (ownedBy(world, userId).includes(item)) throw new Refusal(`You own ${name} already.`);
  payDiamonds(world, userId, price, `Shop: ${name}`, {
    withBonus: category === 'cosmetic',
    type: 'redeem_catalog',
  });
  world.state.coinShop.push({ userId, itemId });
}

const shown = ({ id, name, icon, about, category, price }: Item) => ({
  id,
  name,
  icon,
  description: about,
  category,
  price,
  coin_price: price,
});

const routes: RpcRoutes = {
  '/api/coin-shop/items': member((_, params) => {
    const wanted = textParam(params, 'category');
    return CATALOGUE.filter(({ category }) => !wanted || category === wanted).map((item) => ({
      ...shown(item),
      // Whoever asks for gifts gets their rarity in its place.
      ...(wanted === 'gift' && { category: item.rarity }),
    }));
  }),

  '/api/coin-shop/my-items': member(({ world, caller }) => ({
    success: true,
    items: ownedBy(world, caller.id).map(shown),
  })),

  '/coin-shop/redeem': member(({ world, caller }, params) => {
    buy(world, caller.id, idParam(params, 'reward_id'));
    return { success: true };
  }),
};

export default area({ seed: () => ({ coinShop: [{ userId: 11, itemId: 303 }] }), routes });
