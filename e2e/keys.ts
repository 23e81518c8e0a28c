import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/** Every screen that can be opened. */
export const KEYS = routeKeys();

/** Whatever a screen is about, one of these names it. */
export const ABOUT = Object.fromEntries(
  [
    ...['id', 'activityId', 'articleId', 'attemptId', 'badgeId', 'certId', 'certificationId'],
    ...['configId', 'contestId', 'conversationId', 'courseId', 'eventId', 'gameId', 'groupId'],
    ...['itemId', 'item_id', 'memberId', 'merchantId', 'missionId', 'offerId', 'orderId'],
    ...['paymentId', 'room_id', 'taskId', 'teamId', 'threadId', 'token', 'userId'],
  ].map((name) => [name, 1]),
);

/** Those whose screens are still to be written. */
export const NOT_BUILT = new Set(
  rows()
    .filter(({ how }) => how === 'notBuilt')
    .map(({ key }) => key),
);

function routeKeys(): string[] {
  return rows().map(({ key }) => key);
}

/** Read as text: the table itself needs a phone or a browser around it. */
function rows(): { key: string; how: string }[] {
  const folder = join(__dirname, '../app/routes');
  const source = readdirSync(folder).map((file) => readFileSync(join(folder, file), 'utf8'));
  const row = /^ {2}'?([\w-]+)'?: (screen|notBuilt|\{ forward)\b/gm;
  return [...source.join('\n').matchAll(row)].map(([, key = '', how = '']) => ({ key, how }));
}
