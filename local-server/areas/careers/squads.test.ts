/** @jest-environment node */

import { quietWorld } from '@/local-server/testWorld';
import { records } from '@/utils/json';

const ANNE = 11;

test('joining a squad again after a lost reply works, and counts the member once', () => {
  const { ask } = quietWorld();
  const squad = () => records(ask(ANNE, '/api/job-squads').squads)[0];
  const before = Number(squad()?.member_count);
  const id = String(squad()?.id);
  // The second pass stands for a phone that repeats its request. It must get the same success
  // reply, while the count ends at before + 1, not before + 2.
  for (const _ of [1, 2]) {
    expect(ask(ANNE, '/job-squads/:id/join', {}, { id })).toEqual({ success: true });
  }
  expect(squad()?.member_count).toBe(before + 1);
});
