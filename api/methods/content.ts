import { fields, type Id, ifFilled, ifNotGiven, post, read } from './row';

/** Flash challenges, mega events, learn-and-earn videos, news, tips and stories. */
export const content = {
  getFlashStatus: read('/api/flash/status'),

  getFlashSpots: read<[flashId: Id]>('/api/flash/<flash id>/spots'),
  getFlashLeaderboard: read<[limit?: number]>('/api/flash/leaderboard', ifNotGiven('limit', 20)),

  getMegaEventStatus: read('/api/mega-event/status'),
  getMegaEventLeaderboard: read('/api/mega-event/leaderboard'),

  getEventSkin: read('/api/event-skin/active'),
  getEventSkinLeaderboard: read('/api/event-skin/leaderboard'),

  startLearnVideo: post<[videoId: Id]>('/learn/start', 'video_id'),
  completeLearnVideo: post<[watchId: Id, seconds: number]>(
    '/learn/complete',
    'watch_id',
    'watch_duration',
  ),

  getLearnStats: read<[category?: Id]>('/learn/stats', ifFilled('category')),

  getLearnVideoDetail: read<[videoId: Id]>('/learn/video/detail', 'video_id'),

  getNews: read<[filters?: { blog_id?: Id; page?: number; search?: string }]>('/api/news', fields),

  getBlogDetail: read<[postId: Id]>('/api/news/detail', 'post_id'),

  getIndustries: read<[code?: string]>('/api/industries', ifFilled('code')),

  getCreatorTips: read<[options?: { page?: number }]>('/api/creator-tips', fields),

  getTransformationStories: read('/api/transformation-stories'),
};
