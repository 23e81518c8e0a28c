/*
 * Checks that the feed accepts both reply shapes, and that pay and fees don't depend on which
 * field name carries them.
 */
import { api } from '@/api/backend';
import { readFeed } from './market';
import { feeOf, payOn } from './pay';

test.each([
  ['only a list', [{ id: 7, name: 'Captions' }], 1],
  ['a list with its total', { tasks: [{ id: 7, name: 'Captions' }], total: 12 }, 12],
])('reads open tasks from %s', async (_, reply, total) => {
  jest.spyOn(api, 'getTasks').mockResolvedValue(reply as never);
  expect(await readFeed('', '')).toMatchObject({ tasks: [{ name: 'Captions' }], total });
});

test.each(['payout', 'task_payout', 'reward', 'reward_usd', 'budget_per_unit'])(
  'pay that comes only as "%s" is the same on every page',
  (name) => {
    const amounts = Object.values(payOn).map((read) => read({ [name]: 0.1 }));
    expect(new Set(amounts)).toEqual(new Set([0.1]));
  },
);

// In the third row, the 0 under the preferred name is passed over for the 50. With no name at all
// the fee is 20, and a paid day beats any cost.
test.each([
  [{ diamond_entry: 50 }, 50],
  [{ entry_fee: 50 }, 50],
  [{ coin_cost: 50, application_cost: 0 }, 50],
  [{}, 20],
  [{ application_cost: 2, day_paid: true }, 0],
])('applying for a task with %j costs %d diamonds', (task, fee) => expect(feeOf(task)).toBe(fee));
