/*
 * Checks that the sample world still has enough to offer as its clock moves on.
 */
import { record, records } from '@/utils/json';
import { DAY } from './kernel/days';
import { quietWorld } from './testWorld';

const MEMBER = 11;

test('months after the first start there are still tasks, events and offers', async () => {
  const { ask, askAndWait, pass } = quietWorld();
  for (const days of [0, 40, 60]) {
    // The steps add up, so the checks run on days 0, 40 and 100 after the start.
    pass(days * DAY);
    const { tier_counts } = ask(MEMBER, '/api/tasks/list');
    expect(Object.values(record(tier_counts)).every((count) => Number(count) > 0)).toBe(true);
    const { data } = await askAndWait(MEMBER, '/api/v1/community/events', { scope: 'upcoming' });
    expect(records(record(data).events).length).toBeGreaterThan(3);
    const { offers } = ask(MEMBER, '/api/v1/community/public/featured');
    expect(records(offers).length).toBeGreaterThan(5);
  }
});
