import { readFileSync } from 'node:fs';
import { join } from 'node:path';

/** Every screen that can be opened, straight from the type that names them. */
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

function routeKeys(): string[] {
  const source = readFileSync(join(__dirname, '../utils/routes.ts'), 'utf8');
  const [keys = ''] = source.split('export type RouteKey');
  return [...keys.matchAll(/'([\w-]+)'/g)].map(([, key = '']) => key);
}
