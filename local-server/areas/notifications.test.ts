/** @jest-environment node */
import { records } from '../../utils/json';
import { quietWorld } from '../testWorld';

const ANNE = 11;
const FRIEND = 12;

let server: ReturnType<typeof quietWorld>;
beforeEach(() => {
  server = quietWorld();
});

const older = (userId = ANNE) =>
  records(server.ask(userId, '/notifications/dropdown', { limit: 100 }).notifications);

test('both inboxes show the same notifications, and only their owner changes them', () => {
  const due = older().find(({ title }) => /sent you \d+ diamonds/.test(String(title)));
  const current = () => records(server.ask(ANNE, '/api/v1/community/notifications').notifications);
  expect(older().map(({ id }) => id)).toEqual(current().map(({ id }) => id));
  expect(due).toMatchObject({ is_action: true, is_read: false, due_label: '6 days left' });

  const params = { notification_id: due?.id };
  expect(server.ask(FRIEND, '/notifications/mark-read', params).error).toBe('not_found');
  server.ask(FRIEND, '/notifications/delete', params);
  expect(older()).toContainEqual(due);

  const { transfers } = server.ask(ANNE, '/api/v1/diamonds/transfers');
  server.ask(ANNE, '/api/v1/diamonds/claim', { transfer_id: records(transfers)[0]?.id });
  expect(older()).toContainEqual({ ...due, is_action: false, due_label: '' });

  server.ask(ANNE, '/notifications/mark-read', params);
  expect(current().find(({ id }) => id === due?.id)).toMatchObject({ read: true });
  server.ask(ANNE, '/notifications/delete-read');
  expect([...older().map((row) => row.is_read), ...current().map((row) => row.read)]).not.toContain(
    true,
  );
});
