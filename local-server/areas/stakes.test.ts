/** @jest-environment node */
import { CRASH_STAKES, worthAfter } from '../../utils/crashLadder';
import { DAY } from '../kernel/days';
import { dice, quietWorld } from '../testWorld';
import { balance, movesOf, type Purse } from './money';
import { addCash, POTS, purseOf } from './wallet';

const MEMBERS = [11, 12, 102, 104];

test('however members play, repeat and leave, each game takes one stake and each squad pays out its pot', () => {
  const { world, ask, pass } = quietWorld();
  const roll = dice(11);
  const one = <T>(of: readonly T[]): T => of[roll(of.length)] as T;
  const { crash, squadPools } = world.state;
  for (const id of MEMBERS) addCash(world, id, 'deposit', 50_000, 'Test');

  const squad = (id: number, path: string) =>
    ask(id, path, {}, { id: `${one(squadPools.slice(-4)).id}` });
  const inGame = (id: number, what: string, more = {}) => {
    const game = crash.findLast(({ userId }) => userId === id);
    // Sometimes it is another member's game.
    const asked = roll(9) ? game : one(crash);
    return ask(id, `/api/crash/${what}`, { game_id: asked?.id, ...more });
  };
  const steps: ((id: number) => unknown)[] = [
    (id) => ask(id, '/api/crash/start', { stake_usd: one(CRASH_STAKES) }),
    (id) => {
      const { place = 1, asked = [] } = crash.findLast(({ userId }) => userId === id) ?? {};
      const given = roll(9) ? asked[place - 1]?.right : 1 + roll(4);
      return inGame(id, 'answer', { answer_id: place * 10 + (given ?? 1) });
    },
    (id) => inGame(id, 'push'),
    (id) => roll(3) || inGame(id, 'cashout'),
    (id) => ask(id, '/squad/create/submit', { entry_fee: one([0.5, 2, 20]), required_members: 3 }),
    (id) => ask(id, '/squad/join/:code/submit', {}, { code: one(squadPools.slice(-4)).code }),
    (id) => squad(id, '/squad/:id/start'),
    (id) => roll(3) || squad(id, '/api/pool/cancel/:id'),
  ];
  ask(MEMBERS[0] as number, '/squad/create/submit', { entry_fee: 1, required_members: 3 });
  for (let step = 0; step < 3_000; step += 1) {
    const [id, act] = [one(MEMBERS), one(steps)];
    for (let time = 0; time <= roll(2); time += 1) act(id);
    pass(roll(9) ? roll(2_000) : roll(90_000));
  }
  for (const { id } of squadPools) {
    for (const member of MEMBERS) ask(member, '/squad/:id/start', {}, { id: `${id}` });
  }
  pass(DAY);
  ask(MEMBERS[0] as number, '/api/squads');

  const played = crash.filter(({ userId }) => MEMBERS.includes(userId));
  expect(played.filter(({ phase }) => phase === 'banked').length).toBeGreaterThan(20);
  for (const id of MEMBERS) {
    const own = played.filter(({ userId }) => userId === id);
    const moved = (why: string) =>
      POTS.flatMap((pot) => movesOf(world, purseOf(id, pot)))
        .filter((move) => move.why === why)
        .reduce((sum, { amount }) => sum + amount, 0);
    expect(moved('Quiz entry: Crash quiz')).toBe(-own.reduce((sum, { stake }) => sum + stake, 0));
    const banked = own.filter(({ phase }) => phase === 'banked');
    const worth = banked.reduce((sum, { place, stake }) => sum + worthAfter(place, stake), 0);
    expect(moved('Crash quiz winnings')).toBe(worth);
  }
  expect(squadPools.length).toBeGreaterThan(20);
  const pots = squadPools.map(({ id }): Purse => `pot ${id}`);
  expect(pots.filter((pot) => balance(world, pot) !== 0)).toEqual([]);
});
