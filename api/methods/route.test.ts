import {
  fields,
  fixed,
  ifFilled,
  ifNone,
  ifNotGiven,
  mapped,
  methodsOf,
  orDefault,
  post,
  quickPost,
  readRoute,
} from './route';

const call = jest.fn(
  async (_path: string, _params: object, _options?: object): Promise<unknown> => 'answer',
);
const client = { call, read: jest.fn(async () => 'row') };
beforeEach(() => call.mockClear());

test.each([
  [7, '/room/7/door/x/open'],
  ['a/b?c#d', '/room/a%2Fb%3Fc%23d/door/x/open'],
  ['../admin', '/room/..%2Fadmin/door/x/open'],
  ['ä b%', '/room/%C3%A4%20b%25/door/x/open'],
])('%j is one part of a path', async (room, path) => {
  const { open } = methodsOf(
    {
      open: post<[number | string, string, boolean]>('/room/<room id>/door/<door id>/open', 'loud'),
    },
    client,
  );
  expect(await open(room, 'x', true)).toBe('answer');
  expect(call).toHaveBeenCalledWith(path, { loud: true });
});

test.each(['', '.', '..', undefined, null, Number.NaN])(
  '%j is no part of a path, and nothing is sent',
  async (room) => {
    const { enter } = methodsOf({ enter: post<[unknown]>('/room/<id>') }, client);
    await expect(enter(room)).rejects.toThrow('Something went wrong. Please try again.');
    expect(call).not.toHaveBeenCalled();
  },
);

test.each([
  ['orDefault', orDefault('size', 5), [5, 5, 5, 5, 5, 8]],
  ['ifNone', ifNone('size', 5), [5, 5, 0, '', false, 8]],
  ['ifNotGiven', ifNotGiven('size', 5), [5, null, 0, '', false, 8]],
  ['ifFilled', ifFilled('size'), [undefined, undefined, undefined, undefined, undefined, 8]],
  ['a plain name', 'size', [undefined, null, 0, '', false, 8]],
  ['fixed', fixed('size', 5), [5, 5, 5, 5, 5, 5]],
])('%s decides what is sent for an empty argument', async (_, param, sizes) => {
  const { buy } = methodsOf({ buy: post<[unknown]>('/buy', param) }, client);
  for (const argument of [undefined, null, 0, '', false, 8]) await buy(argument);
  expect(call.mock.calls.map(([, params]) => (params as { size?: unknown }).size)).toEqual(sizes);
});

test('a `readRoute` calls `read`, and a `quickPost` gives up soon', async () => {
  const { look } = methodsOf({ look: readRoute<[number]>('/look', 'id') }, client);
  expect(await look(3)).toBe('row');
  expect(client.read).toHaveBeenCalledWith('/look', { id: 3 });
  expect(call).not.toHaveBeenCalled();
  const { enter } = methodsOf({ enter: quickPost<[string]>('/enter', 'code') }, client);
  await enter('7');
  expect(call).toHaveBeenCalledWith('/enter', { code: '7' }, { isQuick: true });
});

test('fixed params take no argument from those after them', async () => {
  const { report } = methodsOf(
    { report: post<[number, string]>('/report', fixed('model', 'user'), 'id', 'reason') },
    client,
  );
  await report(3, 'spam');
  expect(call).toHaveBeenCalledWith('/report', { model: 'user', id: 3, reason: 'spam' });
});

test("the caller's fields win, and the caller's object stays as it was", async () => {
  const { edit, list } = methodsOf(
    { edit: post<[number, object]>('/edit', 'id', fields), list: post<[object?]>('/list', fields) },
    client,
  );
  const changes = { id: 9, title: 'New' };
  await edit(3, changes);
  await list(changes);
  await list();
  expect(call.mock.calls.map(([, params]) => params)).toEqual([changes, changes, {}]);
  for (const [, params] of call.mock.calls) expect(params).not.toBe(changes);
});

test('a shaped object may be left out', async () => {
  const size = mapped<{ wide: number }>(({ wide }) => ({ width: wide || 1 }));
  const { draw } = methodsOf({ draw: post<[{ wide: number }?]>('/draw', size) }, client);
  await draw();
  await draw({ wide: 4 });
  expect(call.mock.calls.map(([, params]) => params)).toEqual([{ width: 1 }, { width: 4 }]);
});
