/** @jest-environment node */

import { quietWorld } from '@/local-server/testWorld';
import { records } from '@/utils/json';

test('a story shows the same tier of its member as the other pages', () => {
  const { ask, world } = quietWorld();
  const tierOf = () => records(ask(11, '/api/transformation-stories').stories)[0]?.current_tier;
  expect(tierOf()).toBe('Rookie');
  const at = world.now();
  // The first story belongs to member 102. Three invites with a `tasker` step raise the tier, and
  // writing them straight to the state shows that each reply calculates it anew.
  for (const userId of [9_001, 9_002, 9_003]) {
    world.state.earn.invites.push({ by: 102, userId, at, paidAt: at, steps: { tasker: { at } } });
  }
  expect(tierOf()).toBe('Hustler');
});
