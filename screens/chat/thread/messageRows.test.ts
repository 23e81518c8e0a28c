/*
 * Checks the day headings, names and photos that `toMessageRows` works out from neighbouring
 * messages in a group.
 */
import { toBubble } from '@/services/chat/threadMessage';
import { toMessageRows } from './messageRows';

const ME = 11;
const now = Date.now();
const DAY = 86_400_000;

const message = (id: number, senderId: number, daysAgo: number) =>
  toBubble({ id, senderId, createdAt: new Date(now - daysAgo * DAY).toISOString() }, ME, 0);

test('shows each day once, and a name above and a photo below messages from one sender', () => {
  const unsent = { ...message(-1, ME, 1), mine: true };
  const messages = [
    message(1, 12, 1),
    message(2, 12, 1),
    message(3, 14, 1),
    message(4, ME, 0),
    message(5, 12, 0),
    // Written yesterday, but still last because it wasn't sent.
    unsent,
  ];
  // Turned back to oldest first, so the expected rows follow the order of `messages`.
  const rows = toMessageRows(messages, true)
    .reverse()
    .map(({ day, showName, showAvatar }) => [day, showName, showAvatar]);
  // The unsent message gets no heading because its time isn't later than the latest one before it,
  // from today.
  expect(rows).toEqual([
    ['Yesterday', true, false],
    [undefined, false, true],
    [undefined, true, true],
    ['Today', true, false],
    [undefined, true, true],
    [undefined, true, false],
  ]);
});
