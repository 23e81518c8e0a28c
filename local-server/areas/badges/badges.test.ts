/** @jest-environment node */
import { quietWorld } from '../../testWorld';
import { addDiamonds } from '../diamonds';

const ANNE = 11;

test('who has failed as often as a badge allows is offered no other attempt', () => {
  const { world, ask } = quietWorld();
  addDiamonds(world, ANNE, 1_000, 'Quiz marathon');
  const states = [1, 2, 3].map(() => {
    expect(ask(ANNE, '/api/badge/purchase', { badge_id: 7 })).toEqual({ success: true });
    const { attempt_id } = ask(ANNE, '/api/assessment/start', { badge_id: 7 });
    ask(ANNE, '/api/assessment/submit', { attempt_id, answers: [] });
    return ask(ANNE, '/api/badges/:id', {}, { id: '7' }).user_badge;
  });
  expect(states).toEqual(['failed', 'failed', 'attempts_used'].map((state) => ({ state })));
  expect(ask(ANNE, '/api/badge/purchase', { badge_id: 7 })).toHaveProperty('error');
});
