/*
 * Sells power-ups for diamonds, counts what each member holds and spends them in the current
 * round. Buying and using meet in `world.state.powerups`: a purchase is paid first and then added
 * to the stock, while a use takes one away and records it in the round itself. The shop and
 * inventory routes only read, joining the fixed catalogue with the member's counts by `code`.
 */
import { area } from '@/local-server/kernel/area';
import { idParam, numberParam, textParam } from '@/local-server/kernel/params';
import { isPlain } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { payDiamonds } from './diamonds';
import { currentRound } from './rounds/attempts';

interface Powerup {
  id: number;
  code: string;
  name: string;
  about: string;
  /** In earned diamonds. */
  price: number;
  /** The message when it is used. */
  message: string;
}

export const POWERUPS: readonly Powerup[] = [
  {
    id: 1,
    code: 'life',
    name: 'Extra life',
    about: 'Adds 1 to your score in a solo round. It earns no diamonds or jackpot.',
    price: 15,
    message: 'Your score went up by 1.',
  },
  {
    id: 2,
    code: 'skip',
    name: 'Skip',
    about: 'Skips a question in a solo round. Your streak continues.',
    price: 10,
    message: 'Question skipped.',
  },
];

/** How many a member has, by code. */
type Stock = Record<string, number>;

declare module '@/local-server/kernel/world' {
  interface State {
    powerups: Record<number, Stock>;
  }
}

/** Adds to a member's stock. A negative `count` takes away. */
export function addPowerups(world: World, userId: number, code: string, count: number): void {
  const stock = world.state.powerups[userId] ?? {};
  // Builds a new object because the seeded members all start from the same `SEEDED` object, and
  // writing into that could change the stock of several members at once. Nothing here stops a
  // count from falling below zero, so callers that take away must check first.
  world.state.powerups[userId] = { ...stock, [code]: (stock[code] ?? 0) + count };
}

const stockOf = (world: World, userId: number): Stock => world.state.powerups[userId] ?? {};

const MAX_COUNT = 10;

export function buyPowerup(world: World, userId: number, id: number, count = 1): Powerup {
  const powerup = POWERUPS.find((one) => one.id === id);
  if (!powerup) throw new Refusal('This power-up was not found.');
  // `Number.isInteger` also refuses fractions and NaN, so the price below is a whole multiple.
  // Three skips cost 10 * 3 = 30 diamonds.
  if (!Number.isInteger(count) || count < 1 || count > MAX_COUNT) {
    throw new Refusal(`Buy between 1 and ${MAX_COUNT}.`);
  }
  // Payment comes before the stock changes, so if it throws, nothing is added.
  payDiamonds(world, userId, powerup.price * count, `Power-up: ${powerup.name}`, {
    type: 'redeem_catalog',
  });
  addPowerups(world, userId, powerup.code, count);
  return powerup;
}

const rpcRoutes: RpcRoutes = {
  '/api/powerups/shop': member(() =>
    POWERUPS.map(({ id, code, name, about, price }) => ({
      id,
      code,
      name,
      description: about,
      price,
    })),
  ),

  '/powerup/buy': member(({ world, caller }, params) => {
    const id = idParam(params, 'powerup_id');
    const { name } = buyPowerup(world, caller.id, id, numberParam(params, 'quantity'));
    return { success: true, message: `${name} added!` };
  }),

  '/api/powerups/inventory': member(({ world, caller }) => {
    const stock = stockOf(world, caller.id);
    // Leaves out codes that were never held as well as those used up, whose count is 0.
    return POWERUPS.filter(({ code }) => stock[code]).map(({ id, code, name }) => ({
      id,
      code,
      name,
      quantity: stock[code],
    }));
  }),

  // The app sends the id of the quiz, not of the attempt.
  '/api/powerups/use': member(({ world, caller }, params) => {
    const powerup = POWERUPS.find(({ code }) => code === textParam(params, 'powerup_code'));
    if (!powerup) throw new Refusal('This power-up was not found.');
    const { code, message } = powerup;
    const round = currentRound(world, caller.id, idParam(params, 'attempt_id'));
    if (!round) throw new Refusal('This round is over.');
    // Holds the question index at which each code was used. Index 0 is a valid entry, hence the
    // comparison with undefined below instead of a truth test.
    const usedPowerups = round.powerups ?? {};
    // Each power-up works once in a round. A repeated call means that the first reply was lost.
    if (isPlain() || usedPowerups[code] === undefined) {
      // This check must precede the -1, because `addPowerups` has no lower limit.
      if (!stockOf(world, caller.id)[code]) throw new Refusal('You have none of these left.');
      addPowerups(world, caller.id, code, -1);
      round.powerups = { ...usedPowerups, [code]: numberParam(params, 'question_index') ?? 0 };
    }
    return { success: true, description: message };
  }),
};

const SEEDED = { life: 2, skip: 3 };

export default area({
  seed: () => ({ powerups: { 11: SEEDED, 12: SEEDED, 14: SEEDED, 15: SEEDED } }),
  rpcRoutes,
});
