import { api } from '../../../api/backend';
import { readFeed } from './market';

test.each([
  ['a list of its own', [{ id: 7, name: 'Captions' }], 1],
  ['a list beside its total', { tasks: [{ id: 7, name: 'Captions' }], total: 12 }, 12],
])('open tasks come as %s', async (_, reply, total) => {
  jest.spyOn(api, 'getTasks').mockResolvedValue(reply as never);
  expect(await readFeed('', '')).toMatchObject({ tasks: [{ name: 'Captions' }], total });
});
