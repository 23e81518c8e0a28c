/** @jest-environment node */

import type { Ask } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { quietWorld } from '@/local-server/testWorld';
import { record, records, type Wire } from '@/utils/json';
import { balance } from './money';

const MISSION = '/api/v1/community/mission';

const { server, member, friend } = newServer('member', 'friend');

const dataOf = async (reply: Promise<Wire>) => record((await reply).data);

/**
 * Starts a mission as its organiser and returns the id. The last day is the date 24 hours from
 * now, so the mission is still open while the tests give to it.
 */
async function start(): Promise<unknown> {
  const deadline = new Date(Date.now() + 86_400_000).toISOString().slice(0, 10);
  const { id } = await dataOf(
    member(`${MISSION}/create`, {
      title: 'Books for Form One',
      goal_kes: 1_000,
      deadline,
      beneficiary_name: 'Baraka',
      beneficiary_phone: '0712 345 678',
    }),
  );
  return id;
}

/**
 * Gives 255 shillings and polls twice, because the first poll still finds the payment pending and
 * the second one sees how it ended. The phone number decides the outcome: the one ending in 001
 * fails, the other is paid.
 */
async function give(id: unknown, phone: string) {
  const gift = { amount_kes: 255, phone, acknowledged: true };
  const { contributionId } = await dataOf(friend(`${MISSION}/${id}/contribute`, gift));
  const poll = () => dataOf(friend(`${MISSION}/contribution/${contributionId}`));
  return [await poll(), await poll()];
}

it('adds up the paid contributions, and pays them out once, less the fee', async () => {
  const id = await start();
  expect(await give(id, '0712345001')).toMatchObject([
    { state: 'pending', missionRaisedKes: 0 },
    { state: 'failed', missionRaisedKes: 0, failureReason: expect.stringContaining('cancelled') },
  ]);
  const [, paid] = await give(id, '0712345678');
  expect(paid).toMatchObject({ state: 'confirmed', amountKes: 255, missionRaisedKes: 255 });

  // Only the organiser can release the money, and only once. The second try is refused although
  // the payout is still shown as releasing.
  const release = (ask: Ask) => ask(`${MISSION}/${id}/release`, { cancel: false });
  expect(await release(friend)).toMatchObject({ success: false });
  expect(await release(member)).toMatchObject({ data: { state: 'releasing', payoutReceipt: '' } });
  expect(await release(member)).toMatchObject({ success: false });

  // One minute is longer than the eight seconds of a payout, so the mission is now paid and has a
  // receipt. A tenth of 255 is 25.5, rounded up to a fee of 26, which leaves 229.
  server.world.now = () => Date.now() + 60_000;
  expect(await dataOf(member(`${MISSION}/${id}`))).toMatchObject({
    state: 'paid',
    contributors: [{ name: 'Brian Otieno', amountKes: 255 }],
    feeKes: 26,
    payoutKes: 229,
    payoutReceipt: expect.stringMatching(/^R\w+$/),
  });
});

it('counts a contribution once, even if it was paid after the page was closed', async () => {
  const id = await start();
  const gift = { amount_kes: 255, phone: '0712345678', acknowledged: true };
  const { contributionId } = await dataOf(friend(`${MISSION}/${id}/contribute`, gift));
  const raised = async () => (await dataOf(member(`${MISSION}/${id}`))).raisedKes;
  expect(await raised()).toBe(0);
  // Nobody polls the contribution before this point, as if the page had been closed. Reading the
  // mission is enough to count the payment.
  server.world.now = () => Date.now() + 600_000;
  // Reading twice shows that the gift isn't added again, and the late poll below must not add it
  // either.
  expect([await raised(), await raised()]).toEqual([255, 255]);
  const late = await dataOf(friend(`${MISSION}/contribution/${contributionId}`));
  expect(late).toMatchObject({ state: 'confirmed', missionRaisedKes: 255 });
});

it('refuses contributions from members who have not confirmed the rules', async () => {
  const id = await start();
  const gift = { amount_kes: 255, phone: '0712345678' };
  expect(await friend(`${MISSION}/${id}/contribute`, gift)).toMatchObject({ success: false });
  // The three statements appear only while a mission is open, so the refusal has not closed it.
  expect(records((await dataOf(friend(`${MISSION}/${id}`))).statements)).toHaveLength(3);
});

it('lists a mission under “mine” only for its organiser', async () => {
  const id = await start();
  const mine = async (ask: Ask) =>
    records((await dataOf(ask('/api/v1/community/missions'))).missions);
  // The list begins with the newest mission, so the one just started comes first. Without a scope
  // the path lists the caller's own missions.
  expect((await mine(member))[0]).toMatchObject({ id, isOrganiser: true });
  expect((await mine(friend)).some((mission) => mission.id === id)).toBe(false);
});

it('ends automatically after its last day, and notifies its organiser and the contributors', async () => {
  // The clock starts at midnight UTC on 5 January, so the seeded mission, which has five days
  // left, ends with the tenth.
  const { world, ask, askAndWait, pass } = quietWorld(Date.UTC(2026, 0, 5));
  const [member, organiser, giver] = [11, 12, 106];
  const NET = 902;
  const read = async (id: unknown) =>
    record((await askAndWait(member, `${MISSION}/:id`, {}, { id: String(id) })).data);
  // This mission gets no contributions. It ends without a payout and therefore stays closed
  // instead of becoming paid.
  const { data: empty } = await askAndWait(member, `${MISSION}/create`, {
    title: 'Books for Form One',
    goal_kes: 1_000,
    deadline: '2026-01-06',
    beneficiary_name: 'Baraka',
    beneficiary_phone: '0712 345 678',
  });
  // The last day of the seeded mission is the tenth.
  pass(6 * 86_400_000 - 1);
  // The clock stands one millisecond before 11 January, and the last day still counts in full.
  expect(await read(NET)).toMatchObject({ state: 'open' });
  expect(await read(record(empty).id)).toMatchObject({ state: 'closed' });
  // Ten seconds cover both the end of the day and the eight seconds of the payout, which are
  // counted from the end of the mission.
  pass(10_000);
  expect(await read(NET)).toMatchObject({ state: 'paid', feeKes: 300, payoutKes: 2_700 });
  const notices = (userId: number) =>
    records(ask(userId, '/notifications/dropdown').notifications).filter(
      ({ url }) => url === `/community-mission?id=${NET}`,
    );
  const words = expect.stringContaining('KSh 2,700 went to “Collins Ouma”');
  // The organiser and the giver get different titles, but the same words about the outcome.
  for (const id of [organiser, giver]) expect(notices(id)).toMatchObject([{ message: words }]);
  // The fee and the payout together must empty the mission's purse.
  expect(balance(world, `mission ${NET}`)).toBe(0);
});
