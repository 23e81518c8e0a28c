/** @jest-environment node */
import { quietWorld } from '../testWorld';

test('a ticket is its member’s alone, and a closed one takes no reply', () => {
  const { ask } = quietWorld();
  const path = '/api/support/tickets';
  const given = { title: 'Lost', description: 'KSh 200', category: 'payment', priority: 'high' };
  const { ticket_id: id } = ask(11, `${path}/create`, given);
  expect(ask(11, path).tickets).toContainEqual(expect.objectContaining({ id, name: 'Lost' }));
  expect(ask(12, path).tickets).toEqual([]);
  expect(ask(11, `${path}/reply`, { ticket_id: id, message: 'Hello?' })).toEqual({ success: true });
  expect(ask(12, `${path}/reply`, { ticket_id: id, message: 'Mine?' })).toHaveProperty('error');
  expect(ask(11, `${path}/reply`, { ticket_id: 9102, message: 'More' })).toHaveProperty('error');
});
