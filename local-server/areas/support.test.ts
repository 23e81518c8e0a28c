/** @jest-environment node */

import { quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';

test('only the member who opened a ticket can see it, and a closed ticket accepts no reply', () => {
  // Kenya is three hours ahead of UTC, so 22:05 on 5 January is 01:05 on the next day there. The
  // expected date proves the change of day too.
  const { ask } = quietWorld(Date.UTC(2026, 0, 5, 22, 5));
  const path = '/api/support/tickets';
  const form = { title: 'Lost', description: 'KSh 200', category: 'payment', priority: 'high' };
  const { ticket_id: id } = ask(11, `${path}/create`, form);
  expect(ask(11, path).tickets).toContainEqual(
    expect.objectContaining({ id, name: 'Lost', created: '6 Jan, 01:05' }),
  );
  expect(ask(12, path).tickets).toEqual([]);
  expect(ask(11, `${path}/reply`, { ticket_id: id, message: 'Hello?' })).toEqual({ success: true });
  expect(ask(12, `${path}/reply`, { ticket_id: id, message: 'Mine?' })).toHaveProperty('error');
  // This ticket is seeded as closed and belongs to the same member, so the refusal comes from its
  // state and not from its owner.
  expect(ask(11, `${path}/reply`, { ticket_id: 9102, message: 'More' })).toHaveProperty('error');
});

test('support replies after a while, and a ticket without new messages is resolved', () => {
  const { ask, pass } = quietWorld();
  const path = '/api/support/tickets';
  const form = { title: 'Lost', description: 'KSh 200', category: 'payment', priority: 'high' };
  const { ticket_id: id } = ask(11, `${path}/create`, form);
  const progress = () => {
    const { ticket, messages } = ask(11, `${path}/:id`, {}, { id: String(id) });
    return [record(ticket).state, records(messages).length];
  };
  // The description isn't counted as a message.
  expect(progress()).toEqual(['open', 0]);
  // Three minutes is more than the two that support waits.
  pass(3 * 60_000);
  expect(progress()).toEqual(['in_progress', 1]);
  ask(11, `${path}/reply`, { ticket_id: id, message: 'Hello?' });
  pass(3 * 60_000);
  // The three are the first answer, the member's reply and the second answer.
  expect(progress()).toEqual(['in_progress', 3]);
  // Support spoke last, so four days of silence pass the limit of three.
  pass(4 * 24 * 60 * 60_000);
  expect(progress()).toEqual(['resolved', 3]);
  ask(11, `${path}/reply`, { ticket_id: id, message: 'It is back.' });
  // A reply to a resolved ticket opens it again, which makes support answer once more.
  expect(progress()).toEqual(['open', 4]);
  pass(3 * 60_000);
  expect(progress()).toEqual(['in_progress', 5]);
});
