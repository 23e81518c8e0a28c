/** @jest-environment node */

import { quietWorld } from '@/local-server/testWorld';
import { records } from '@/utils/json';

const ANNE = 11;
const FRIEND = 12;

let server: ReturnType<typeof quietWorld>;
beforeEach(() => {
  server = quietWorld();
});

/**
 * Asks for 100, the most that the dropdown returns, so that its shorter default can't cut the
 * comparison below.
 */
const oldInbox = (userId = ANNE) =>
  records(server.ask(userId, '/notifications/dropdown', { limit: 100 }).notifications);

test('both inboxes show the same notifications, and only their owner changes them', () => {
  const dueNotice = oldInbox().find(({ title }) => /sent you \d+ diamonds/.test(String(title)));
  const newInbox = () => records(server.ask(ANNE, '/api/v1/community/notifications').notifications);
  expect(oldInbox().map(({ id }) => id)).toEqual(newInbox().map(({ id }) => id));
  expect(dueNotice).toMatchObject({ is_action: true, is_read: false, due_label: '6 days left' });

  // `dueNotice` keeps the reply as it was at first. Later checks compare against it to show what
  // changed.
  const params = { notification_id: dueNotice?.id };
  expect(server.ask(FRIEND, '/notifications/mark-read', params).error).toBe('not_found');
  // Deleting somebody else's notification isn't refused like marking it; it just removes nothing,
  // so the next line checks the owner's inbox.
  server.ask(FRIEND, '/notifications/delete', params);
  expect(oldInbox()).toContainEqual(dueNotice);

  const { transfers } = server.ask(ANNE, '/api/v1/diamonds/transfers');
  server.ask(ANNE, '/api/v1/diamonds/claim', { transfer_id: records(transfers)[0]?.id });
  // Claiming the transfer ends the deadline but keeps the notification, still unread.
  expect(oldInbox()).toContainEqual({ ...dueNotice, is_action: false, due_label: '' });

  server.ask(ANNE, '/notifications/mark-read', params);
  expect(newInbox().find(({ id }) => id === dueNotice?.id)).toMatchObject({ read: true });
  server.ask(ANNE, '/notifications/delete-read');
  // Checks both inboxes, since they read the same stored entries.
  expect([
    ...oldInbox().map((row) => row.is_read),
    ...newInbox().map((row) => row.read),
  ]).not.toContain(true);
});
