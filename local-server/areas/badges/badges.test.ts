/** @jest-environment node */

import { addDiamonds, balanceOf } from '@/local-server/areas/diamonds';
import { quietWorld } from '@/local-server/testWorld';

const ANNE = 11;

test('members cannot pay for more attempts than a badge allows', () => {
  const { world, ask } = quietWorld();
  // Four purchases at 50 each cost 200, so the last refusal can't come from a lack of diamonds.
  addDiamonds(world, ANNE, 1_000, 'Quiz marathon');
  const buy = () => ask(ANNE, '/api/badge/purchase', { badge_id: 7 });
  for (const _ of [1, 2, 3]) {
    expect(buy()).toEqual({ success: true });
    const { attempt_id } = ask(ANNE, '/api/assessment/start', { badge_id: 7 });
    // Submitting no answers fails the assessment, and only a failed badge can be bought again.
    ask(ANNE, '/api/assessment/submit', { attempt_id, answers: [] });
  }
  const before = balanceOf(world, ANNE);
  expect(buy()).toEqual({ error: 'This badge allows 3 attempts.' });
  expect(balanceOf(world, ANNE)).toEqual(before);
});
