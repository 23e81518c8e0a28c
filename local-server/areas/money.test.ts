/** @jest-environment node */
import type { World } from '@/local-server/kernel/world';
import { balance, moveMoney, movesOf, type Purse } from './money';

/**
 * Index 0 has to stay the outside purse, since the check for negative balances skips it. All five
 * are in dollars, so no move fails on its currency.
 */
const PURSES: Purse[] = ['outside usd', 'fees usd', 'cash task 11', 'cash deposit 15', 'escrow 7'];

const newWorld = () => ({ state: { money: [], lastId: 0 }, now: () => 5 }) as unknown as World;

test('thousands of moves neither create nor lose a cent, and no purse goes below zero', () => {
  const world = newWorld();
  // A fixed start gives the same moves on every run. The products stay far below 2 ** 53, so the
  // arithmetic is exact.
  let seed = 7;
  const roll = (max: number) => {
    seed = (seed * 48_271) % 2_147_483_647;
    return seed % max;
  };
  for (let step = 0; step < 5_000; step += 1) {
    const index = roll(5);
    // The offset is 1 to 4, so the two purses always differ: index 3 with a roll of 2 gives (3 + 1
    // + 2) % 5 = 1.
    const [from, to] = [PURSES[index], PURSES[(index + 1 + roll(4)) % 5]] as [Purse, Purse];
    try {
      moveMoney(world, from, to, roll(900), 'step');
    } catch (refusal) {
      expect(refusal).toMatchObject({ code: 'insufficient_balance' });
    }
    // A purchase that fails restores a copy of the state.
    if (step % 1_000 === 0) world.state = structuredClone(world.state);
  }
  const balances = PURSES.map((purse) => balance(world, purse));
  expect(balances.reduce((total, one) => total + one, 0)).toBe(0);
  expect(Math.min(...balances.slice(1))).toBeGreaterThanOrEqual(0);
  for (const [index, purse] of PURSES.entries()) {
    const moved = movesOf(world, purse).reduce((total, { amount }) => total + amount, 0);
    expect(moved + 0).toBe(balances[index]);
  }
});

test.each<[Purse, Purse, number]>([
  ['outside usd', 'shop 4', 10],
  ['outside usd', 'cash deposit 15', 1.5],
  ['outside usd', 'cash deposit 15', -1],
  ['cash deposit 15', 'escrow 7', 1],
])('moving money from "%s" to "%s" is refused for %d', (from, to, amount) => {
  // In order, the cases break the rules on currency, whole units, sign and balance. The last fails
  // because a new world's purses are empty.
  const world = newWorld();
  expect(() => moveMoney(world, from, to, amount, '')).toThrow();
  expect(world.state.money).toEqual([]);
});
