/** @jest-environment node */
import { DAY, HOUR } from './kernel/days';
import { quietWorld } from './testWorld';

const ANNE = 11;

// The server has to date each notice by when its event fell due, not by the call that creates it.
test('notifications of what happened between two calls have the right time', () => {
  const { world, ask, pass } = quietWorld();
  const startedAt = world.now();
  const ticket = { title: 'Lost', description: 'Where?', category: 'other', priority: 'low' };
  expect(ask(ANNE, '/api/battles/create', { category_id: 1 }).success).toBe(true);
  expect(ask(ANNE, '/api/support/tickets/create', ticket)).toMatchObject({ success: true });
  pass(20 * DAY);
  // The reply is ignored. This call is here because it makes the server catch up on the 20 days
  // that passed without one.
  ask(ANNE, '/notifications/unread-count');
  const delaysOf = (title: string, dueAfter: number) => {
    const notices = world.state.notifications.list.filter(
      (notice) => notice.userId === ANNE && notice.title === title && notice.at >= startedAt,
    );
    return notices.map(({ at }) => at - startedAt - dueAfter);
  };
  for (const [title, dueAfter] of [
    ['Support has replied', 2 * 60_000],
    // The opponent joined after a minute, and then both players had a day.
    ['You lost your battle', DAY + 60_000],
  ] as const) {
    // Exactly one notice may exist per title. One stamped with the time of the late call would be
    // almost 19 days late for the battle, far over the hour allowed.
    const [lateBy, ...others] = delaysOf(title, dueAfter);
    expect(others).toEqual([]);
    expect(lateBy).toBeGreaterThanOrEqual(0);
    expect(lateBy).toBeLessThan(HOUR);
  }
});
