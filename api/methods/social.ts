import { fixed, type Id, or, post, read } from './row';

/** Feed, discussions, follows, likes and the notifications inbox. */
export const social = {
  getFeed: read<[filter?: string, page?: number]>('/feed/load', or('filter', 'all'), or('page', 1)),
  getTickerEvents: read('/ticker/events', fixed('limit', 10)),
  toggleLike: post<[targetModel: string, targetId: Id]>(
    '/like/toggle',
    'target_model',
    'target_id',
  ),
  getComments: read<[activityId: Id]>('/comment/list', 'activity_id'),
  addComment: post<[activityId: Id, body: string]>('/comment/add', 'activity_id', 'body'),

  getDiscussions: read<[tab?: string, search?: string, page?: number]>(
    '/api/discussions',
    or('tab', 'all'),
    or('search', ''),
    or('page', 1),
  ),

  getThread: read<[threadId: Id]>('/api/discussions/<thread id>'),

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
    or('vote_type', 'up'),
  ),

  toggleFollow: post<[userId: Id]>('/follow/toggle', 'user_id'),
  getFollowStatus: read<[userId: Id]>('/follow/status/<user id>'),

  getFollowers: read<[userId: Id, page?: number]>('/api/followers/<user id>', or('page', 1)),
  getFollowing: read<[userId: Id, page?: number]>('/api/following/<user id>', or('page', 1)),
  getFollowSuggestions: read('/follow/suggestions'),

  getProofWall: read('/api/proof-wall'),

  getNotifications: read<[limit?: number]>('/notifications/dropdown', or('limit', 20)),
  getUnreadCount: read('/notifications/unread-count'),

  markNotificationRead: post<[notificationId: Id]>('/notifications/mark-read', 'notification_id'),

  markAllNotificationsRead: post('/notifications/mark-all-read'),
  deleteNotification: post<[notificationId: Id]>('/notifications/delete', 'notification_id'),
  deleteReadNotifications: post('/notifications/delete-read'),
};
