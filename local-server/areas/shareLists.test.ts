/** @jest-environment node */

import { startLocalServer } from '@/local-server/start';
import { signInAs } from '@/local-server/testClient';
import { record, records } from '@/utils/json';

test('each list has something to recommend, and can be searched', async () => {
  const server = await startLocalServer({ port: 0, print: () => {} });
  const ask = await signInAs(server, 'member');
  // Each entry holds a route, the key of its rows in the reply, and any extra parameters.
  const lists: [string, string, object?][] = [
    ['share/merchants', 'merchants'],
    ['merchant-items', 'items', { kind: 'product' }],
    ['merchant-items', 'items', { kind: 'service' }],
    ['tasks', 'tasks'],
    ['quizzes', 'quizzes', { scope: 'mine' }],
    ['my-badges', 'badges'],
    ['socials', 'socials'],
    ['bazelo-app', 'apps'],
    ['membership-plans', 'plans'],
    ['jobs', 'jobs'],
  ];
  for (const [route, key, params] of lists) {
    const search = async (q: string) => {
      const reply = await ask(`/api/v1/community/${route}`, { ...params, q });
      return records(record(reply.data)[key]);
    };
    const [firstRow] = await search('');
    // Some rows have a title instead of a name. If a list is empty, this becomes “undefined”, and
    // the check below fails.
    const name = String(firstRow?.name ?? firstRow?.title);
    // The route is part of the comparison so that a failure shows which list it was. The upper
    // case proves that the search ignores case.
    expect([route, await search(name.toUpperCase())]).toEqual([
      route,
      expect.arrayContaining([firstRow]),
    ]);
    expect([route, await search('no such thing')]).toEqual([route, []]);
  }
  await server.stop();
});
