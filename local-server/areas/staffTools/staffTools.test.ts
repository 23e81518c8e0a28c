/** @jest-environment node */
import { readdirSync } from 'node:fs';
import { accountById, members } from '@/local-server/areas/accounts';
import { balanceOf } from '@/local-server/areas/diamonds';
import { playRound } from '@/local-server/areas/rounds';
import { addCash } from '@/local-server/areas/wallet';
import { type Ask, signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { number, record, records, type Wire } from '@/utils/json';

/**
 * The tests below share this server, so what one of them saves or plays is still there for the
 * next.
 */
const { server, staff } = newServer('staff');

test('each tester has their own results, one for each step', async () => {
  const friend = accountById(server.world, 12);
  // Staff routes need a second tester here, so this member becomes staff before the sign-in.
  if (friend) friend.isSystem = true;
  const otherTester = await signInAs(server, 'friend');
  // Step 10101 is the first step of the first chapter in suite 1. Without a file the call sends an
  // empty text.
  const save = (tester: Ask, status: string, file = '') =>
    tester('/api/qa/save', { suite_id: 1, step_id: 10_101, status, screenshot_b64: file });
  const resultsOf = async (tester: Ask) =>
    records((await tester('/api/qa/load-results', { suite_id: 1 })).results);

  // The order matters: staff save a mark with a file, then one with a new file, then one without.
  // The last must replace the mark yet keep the second file.
  expect(await save(staff, 'fail', 'QUJD')).toEqual({ success: true });
  await save(otherTester, 'skip');
  await save(staff, 'pass', 'REVG');
  await save(staff, 'pass');
  expect(await resultsOf(staff)).toEqual([{ step_id: 10_101, status: 'pass', notes: '' }]);
  expect(await resultsOf(otherTester)).toMatchObject([{ status: 'skip' }]);
  // One file is left in the folder, the one that the remaining mark names, so the replaced file
  // was deleted.
  const files = readdirSync(server.world.folder);
  expect(files).toEqual([server.world.state.operator.marks.find(({ file }) => file)?.file]);
  // Steps of suite 2 start at 20101, so this one belongs to another suite and is refused.
  expect(
    await staff('/api/qa/save', { suite_id: 2, step_id: 10_101, status: 'pass' }),
  ).toMatchObject({ success: false });
});

test('a search finds features by name, journey and epic, and nothing without a query', async () => {
  const search = async (query: string) =>
    records((await staff('/api/spec/search', { query })).results).map(({ name }) => name);
  expect(await search('ord-01')).toEqual(['Pay an order by M-Pesa']);
  expect(await search('EVENTS')).toHaveLength(2);
  expect(await search(' ')).toEqual([]);
});

test('the figures count the members, their paid rounds and their diamonds', async () => {
  const { world } = server;
  const accounts = members(world);
  const before = await staff('/admin/ops');
  expect(before.signups).toMatchObject({ total: accounts.length });
  addCash(world, 11, 'deposit', 50, 'Top-up');
  playRound(world, 11, 'kenya', 50, 10);
  const { plays, burn } = record(before) as Record<string, Wire>;
  // Compared with the figures from before, since the world may already have paid rounds. The fee
  // of 50 cents adds 0.5 dollars.
  expect(await staff('/admin/ops')).toMatchObject({
    plays: { total_paid: number(plays?.total_paid) + 1, tier_50: number(plays?.tier_50) + 1 },
    burn: { stakes_in: number(burn?.stakes_in) + 0.5 },
  });
  const total = accounts.reduce((sum, { id }) => sum + balanceOf(world, id).total, 0);
  const { circulation, faucet, sink } = record(await staff('/admin/coins')) as Record<string, Wire>;
  expect(circulation).toMatchObject({ total_balance: total, total_wallets: accounts.length });
  // What came in less what went out must equal the sum of the balances, or a movement was lost or
  // counted twice.
  expect(number(faucet?.lifetime) - number(sink?.lifetime)).toBe(total);
});
