/** @jest-environment node */
import { quietWorld } from '../testWorld';

test('a member has one gift link, which counts who opens it', () => {
  const server = quietWorld();
  const [anne, ben] = [11, 12];
  const make = (note: string) => server.ask(anne, '/gift/send', { note });
  const open = (userId: number, token = '') => server.ask(userId, '/api/gift/landing', { token });
  expect(server.ask(anne, '/api/share-gift/status')).toEqual({ success: false });

  const { url } = make('Try this');
  expect(make('Another note')).toMatchObject({ url, note: 'Try this', opened: false });
  const token = String(url).split('/').at(-1);
  open(anne, token);
  expect(open(ben, token)).toMatchObject({ note: 'Try this', gift_amount: 50 });
  expect(server.ask(anne, '/api/share-gift/status')).toMatchObject({ url, times_opened: 1 });
  expect(open(ben, 'other').error).toMatch(/not found/);
});
