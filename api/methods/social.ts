import { fixed, type Id, orDefault, post, readRoute } from './route';

/** Feed, discussions, follows, likes and the notifications inbox. */
export const social = {
  getFeed: readRoute<[filter?: string, page?: number]>(
    '/feed/load',
    orDefault('filter', 'all'),
    orDefault('page', 1),
  ),
  getTickerEvents: readRoute('/ticker/events', fixed('limit', 10)),
  toggleLike: post<[targetModel: string, targetId: Id]>(
    '/like/toggle',
    'target_model',
    'target_id',
  ),
  getComments: readRoute<[activityId: Id]>('/comment/list', 'activity_id'),
  addComment: post<[activityId: Id, body: string]>('/comment/add', 'activity_id', 'body'),

  getDiscussions: readRoute<[tab?: string, search?: string, page?: number]>(
    '/api/discussions',
    orDefault('tab', 'all'),
    orDefault('search', ''),
    orDefault('page', 1),
  ),

  getThread: readRoute<[threadId: Id]>('/api/discussions/<thread id>'),

  createDiscussion: post<[title: string, body: string, categoryId: Id | undefined, tags?: string]>(
    '/discussion/create',
    'title',
    'body',
    'category_id',
    'tags',
  ),

  replyToDiscussion: post<[threadId: Id, body: string]>('/discussion/reply', 'thread_id', 'body'),
  voteDiscussion: post<[threadId: Id | undefined, replyId: Id | undefined, voteType?: string]>(
    '/discussion/vote',
    'thread_id',
    'reply_id',
    orDefault('vote_type', 'up'),
  ),

  toggleFollow: post<[userId: Id]>('/follow/toggle', 'user_id'),
  getFollowStatus: readRoute<[userId: Id]>('/follow/status/<user id>'),

  getFollowers: readRoute<[userId: Id, page?: number]>(
    '/api/followers/<user id>',
    orDefault('page', 1),
  ),
  getFollowing: readRoute<[userId: Id, page?: number]>(
    '/api/following/<user id>',
    orDefault('page', 1),
  ),
  getFollowSuggestions: readRoute('/follow/suggestions'),

  getProofWall: readRoute('/api/proof-wall'),

  getNotifications: readRoute<[limit?: number]>('/notifications/dropdown', orDefault('limit', 20)),
  getUnreadCount: readRoute('/notifications/unread-count'),

  markNotificationRead: post<[notificationId: Id]>('/notifications/mark-read', 'notification_id'),

  markAllNotificationsRead: post('/notifications/mark-all-read'),
  deleteNotification: post<[notificationId: Id]>('/notifications/delete', 'notification_id'),
  deleteReadNotifications: post('/notifications/delete-read'),
};
