/** @jest-environment node */
import { join } from 'node:path';
import { findAreas } from './kernel/area';
import { signInAs } from './testClient';
import { oneServer } from './testServer';

const routes = findAreas(join(__dirname, 'areas')).flatMap((area) =>
  Object.entries(area.rpcRoutes ?? {}),
);
/**
 * A path under `admin`, `spec` or `qa` counts as a staff path whatever its `access` says. A route
 * there that was left at `member` is therefore called below and fails the test.
 */
const staffPaths = routes.flatMap(([path, { access }]) =>
  access === 'staff' || /\/(admin|spec|qa)\//.test(path) ? path : [],
);

/** Params with which staff could approve a shop, publish its items and cancel an order. */
const VALID_PARAMS = {
  merchant_id: 13,
  item_id: 114,
  order_id: 7004,
  user_id: 12,
  id: 1,
  kind: 'engagement',
  reason: 'x',
  note: 'x',
  reasons: ['x'],
  name: 'x',
  confirm: true,
  action: 'cancel',
  checks: { business: true, owner: true, registration: true, kra: true },
};

const { server } = oneServer();

// `oneServer` registered its own `beforeAll` first, so `server` is filled by now. User 12 is also
// the `user_id` in `VALID_PARAMS`.
beforeAll(() => {
  const [helper] = server.world.state.market.helpers;
  Object.assign(helper ?? {}, { userId: 12, state: 'working' });
});

test.each([
  ['a member', 'member'],
  ['an employer', 'employer'],
  ['the owner of a shop', 'merchant'],
  ['an employee of a shop', 'friend'],
])('every staff tool refuses %s', async (_, login) => {
  const ask = await signInAs(server, login);
  // Taken after signing in, so that only the refused calls can cause a difference.
  const before = JSON.stringify(server.world.state);
  // With an empty list, the loop would check nothing and pass.
  expect(staffPaths.length).toBeGreaterThan(30);
  for (const path of staffPaths) {
    const reply = await ask(path, VALID_PARAMS);
    expect([path, reply.success, reply.error]).toEqual([path, false, 'access_denied']);
  }
  expect(JSON.stringify(server.world.state)).toBe(before);
});
