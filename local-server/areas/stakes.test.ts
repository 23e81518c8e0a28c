/** @jest-environment node */

import { DAY } from '@/local-server/kernel/days';
import { dice, quietWorld } from '@/local-server/testWorld';
import { CRASH_STAKES, payoutAfter } from '@/utils/crashLadder';
import { balance, movesOf, type Purse } from './money';
import { addCash, POTS, purseOf } from './wallet';

const MEMBERS = [11, 12, 102, 104];

test('however members play, repeat and leave, each game takes one stake and each squad pays out its pot', () => {
  const { world, ask, pass } = quietWorld();
  const roll = dice(11);
  const pick = <T>(list: readonly T[]): T => list[roll(list.length)] as T;
  const { crash, squadPools } = world.state;
  for (const id of MEMBERS) addCash(world, id, 'deposit', 50_000, 'Test');

  const callSquad = (id: number, path: string) =>
    ask(id, path, {}, { id: `${pick(squadPools.slice(-4)).id}` });
  const playCrash = (id: number, action: string, more = {}) => {
    const game = crash.findLast(({ userId }) => userId === id);
    // Sometimes it is another member's game.
    const target = roll(9) ? game : pick(crash);
    return ask(id, `/api/crash/${action}`, { game_id: target?.id, ...more });
  };
  // The random moves, whether the game allows them at that moment or not. Those behind roll(3) act
  // just when it gives 0, so cashing out and cancelling stay rarer and games and squads can go on.
  const steps: ((id: number) => unknown)[] = [
    (id) => ask(id, '/api/crash/start', { stake_usd: pick(CRASH_STAKES) }),
    (id) => {
      const { place = 1, asked = [] } = crash.findLast(({ userId }) => userId === id) ?? {};
      // Mostly the right answer, or games would seldom get far; otherwise a guess from 1 to 4.
      const answer = roll(9) ? asked[place - 1]?.right : 1 + roll(4);
      // The id joins place and answer: answer 2 at place 3 is 32.
      return playCrash(id, 'answer', { answer_id: place * 10 + (answer ?? 1) });
    },
    (id) => playCrash(id, 'push'),
    (id) => roll(3) || playCrash(id, 'cashout'),
    (id) => ask(id, '/squad/create/submit', { entry_fee: pick([0.5, 2, 20]), required_members: 3 }),
    (id) => ask(id, '/squad/join/:code/submit', {}, { code: pick(squadPools.slice(-4)).code }),
    (id) => callSquad(id, '/squad/:id/start'),
    (id) => roll(3) || callSquad(id, '/api/pool/cancel/:id'),
  ];
  // The squad moves read a field of a picked squad, so at least one must exist before the loop.
  ask(MEMBERS[0] as number, '/squad/create/submit', { entry_fee: 1, required_members: 3 });
  for (let step = 0; step < 3_000; step += 1) {
    const [id, act] = [pick(MEMBERS), pick(steps)];
    // roll(2) is drawn anew for each comparison: the action runs once, and a second time if the
    // next draw is 1. This is the repeated tap.
    for (let time = 0; time <= roll(2); time += 1) act(id);
    pass(roll(9) ? roll(2_000) : roll(90_000));
  }
  for (const { id } of squadPools) {
    for (const member of MEMBERS) ask(member, '/squad/:id/start', {}, { id: `${id}` });
  }
  // The pots are checked after a day has passed and one more call has come in, not right after the
  // loop.
  pass(DAY);
  ask(MEMBERS[0] as number, '/api/squads');

  const allGames = crash.filter(({ userId }) => MEMBERS.includes(userId));
  // Without enough banked games the sums below could agree at zero and prove nothing.
  expect(allGames.filter(({ phase }) => phase === 'banked').length).toBeGreaterThan(20);
  for (const id of MEMBERS) {
    const games = allGames.filter(({ userId }) => userId === id);
    const sumMoves = (why: string) =>
      POTS.flatMap((pot) => movesOf(world, purseOf(id, pot)))
        .filter((move) => move.why === why)
        .reduce((sum, { amount }) => sum + amount, 0);
    const stakes = games.reduce((sum, { stake }) => sum + stake, 0);
    // One stake for each game, however often the start was repeated; a second charge would make
    // the sum too low.
    expect(sumMoves('Quiz entry: Crash quiz')).toBe(-stakes);
    const banked = games.filter(({ phase }) => phase === 'banked');
    const winnings = banked.reduce((sum, { place, stake }) => sum + payoutAfter(place, stake), 0);
    expect(sumMoves('Crash quiz winnings')).toBe(winnings);
  }
  expect(squadPools.length).toBeGreaterThan(20);
  const pots = squadPools.map(({ id }): Purse => `pot ${id}`);
  // Listing the pots that aren't empty, rather than adding them up, shows which ones failed and
  // keeps a surplus in one from hiding a shortage in another.
  expect(pots.filter((pot) => balance(world, pot) !== 0)).toEqual([]);
});
