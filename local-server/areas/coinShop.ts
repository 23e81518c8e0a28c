/*
 * Sells power-ups and cosmetics for diamonds and works out how a member's profile looks from the
 * cosmetics they have. A purchase goes from the redeem route to `buyItem`, which hands power-ups
 * over to `buyPowerup` and itself charges for cosmetics and records them. Only cosmetics are
 * stored here, as pairs of member and item in the order they were obtained. That order matters,
 * because `lookOf` lets later items override earlier ones.
 */
import { area } from '@/local-server/kernel/area';
import { byId } from '@/local-server/kernel/ids';
import { idParam, textParam } from '@/local-server/kernel/params';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { payDiamonds } from './diamonds';
import { buyPowerup, POWERUPS } from './powerups';

/** What a cosmetic changes, with the profile's field names. */
interface Look {
  /**
   * Leave out a field that a cosmetic doesn't change. `lookOf` merges these objects, and a key set
   * to undefined would wipe out an older cosmetic's value.
   */
  border?: string;
  flair_icon?: string;
}

/**
 * Power-ups get 100 plus their own id, so power-up 2 is item 102. Stored cosmetics refer to items
 * by id, so an id must keep its meaning.
 */
interface Item {
  id: number;
  name: string;
  icon: string;
  about: string;
  category: 'power_up' | 'cosmetic';
  price: number;
  /** The power-up that it adds to. Other items are bought once and kept. */
  powerupId?: number;
  look?: Look;
}

const ICONS: Readonly<Record<string, string>> = { life: '❤️', skip: '⏩' };

const cosmetic = (
  [id, name, icon, price]: [id: number, name: string, icon: string, price: number],
  description: string,
  look: Look,
): Item => ({ id, name, icon, price, about: description, category: 'cosmetic', look });

/** Has only items that rounds can use or the profile can show. */
const CATALOGUE: readonly Item[] = [
  ...POWERUPS.map(({ id, code, name, about, price }) => ({
    id: 100 + id,
    name,
    icon: ICONS[code] ?? '⚡',
    about,
    category: 'power_up' as const,
    price,
    powerupId: id,
  })),
  cosmetic([301, 'Savannah border', '🌅', 50], 'A warm frame around your profile picture.', {
    border: '#E08A1E',
  }),
  cosmetic([302, 'Kitenge frame', '🎨', 80], 'A bright frame around your profile picture.', {
    border: '#C2185B',
  }),
  cosmetic([303, 'Matatu flair', '🚐', 30], 'A matatu beside your name on your profile.', {
    flair_icon: '🚐',
  }),
];

/** Not for sale: members get it for thirty days in a row. */
const RARE_BORDER = cosmetic([305, 'Rare border', '💎', 0], 'For 30 days in a row.', {
  border: '#2563EB',
});

/**
 * For looking up what members have, including the border that can't be bought. Purchases search
 * `CATALOGUE` instead.
 */
const ALL_ITEMS = [...CATALOGUE, RARE_BORDER];

declare module '@/local-server/kernel/world' {
  interface State {
    /** The cosmetics that members have. */
    coinShop: { userId: number; itemId: number }[];
  }
}

/** Returns a member's cosmetics, oldest first. */
const cosmeticsOf = (world: World, userId: number): Item[] =>
  world.state.coinShop
    .filter((one) => one.userId === userId)
    .flatMap(({ itemId }) => byId(ALL_ITEMS, itemId) ?? []);

/** Returns what the profile shows: the newest cosmetic of each kind. */
export const lookOf = (world: World, userId: number): Look =>
  Object.assign({}, ...cosmeticsOf(world, userId).map(({ look }) => look));

export function giveRareBorder(world: World, userId: number): void {
  // Comparing objects works because `cosmeticsOf` returns the very entries of `ALL_ITEMS`. Calling
  // this again for the same member changes nothing.
  if (cosmeticsOf(world, userId).includes(RARE_BORDER)) return;
  world.state.coinShop.push({ userId, itemId: RARE_BORDER.id });
}

function buyItem(world: World, userId: number, itemId: number): void {
  // Item 305 isn't in the catalogue, so asking for it by id is refused like an unknown item.
  const item = byId(CATALOGUE, itemId);
  if (!item) throw new Refusal('This item is no longer on sale.');
  const { name, price, powerupId } = item;
  // `buyPowerup` takes the payment itself, so going on from here would charge twice.
  if (powerupId) {
    buyPowerup(world, userId, powerupId);
    return;
  }
  if (cosmeticsOf(world, userId).includes(item)) throw new Refusal(`You already own ${name}.`);
  // Payment comes before the record: if it throws, the member gets no item. There is no `await`
  // between the ownership check and the push, so a second request can't slip in between.
  payDiamonds(world, userId, price, `Shop: ${name}`, {
    withBonus: true,
    type: 'redeem_catalog',
  });
  world.state.coinShop.push({ userId, itemId });
}

const itemReply = ({ id, name, icon, about, category, price }: Item) => ({
  id,
  name,
  icon,
  description: about,
  category,
  price,
  coin_price: price,
});

const rpcRoutes: RpcRoutes = {
  '/api/coin-shop/items': member((_, params) => {
    // Without a category the whole catalogue is returned, and an unknown category gives an empty
    // list.
    const filter = textParam(params, 'category');
    return CATALOGUE.filter(({ category }) => !filter || category === filter).map(itemReply);
  }),

  '/api/coin-shop/my-items': member(({ world, caller }) => ({
    success: true,
    items: cosmeticsOf(world, caller.id).map(itemReply),
  })),

  '/coin-shop/redeem': member(({ world, caller }, params) => {
    buyItem(world, caller.id, idParam(params, 'reward_id'));
    return { success: true };
  }),
};

/**
 * Member 11 starts with the Matatu flair, which the tests expect to find as their oldest item.
 */
export default area({ seed: () => ({ coinShop: [{ userId: 11, itemId: 303 }] }), rpcRoutes });
