import { fields, type Id, ifFilled, ifNotGiven, post } from './row';

/** Flash challenges, mega events, learn-and-earn videos, news, tips and stories. */
export const content = {
  getFlashStatus: post('/api/flash/status'),
  getFlashSpots: post<[flashId: Id]>('/api/flash/<flash id>/spots'),
  getFlashLeaderboard: post<[limit?: number]>('/api/flash/leaderboard', ifNotGiven('limit', 20)),
  getMegaEventStatus: post('/api/mega-event/status'),
  getMegaEventLeaderboard: post('/api/mega-event/leaderboard'),
  getEventSkin: post('/api/event-skin/active'),
  getEventSkinLeaderboard: post('/api/event-skin/leaderboard'),
  startLearnVideo: post<[videoId: Id]>('/learn/start', 'video_id'),
  completeLearnVideo: post<[watchId: Id, seconds: number]>(
    '/learn/complete',
    'watch_id',
    'watch_duration',
  ),
  getLearnStats: post<[category?: string]>('/learn/stats', ifFilled('category')),
  getLearnVideoDetail: post<[videoId: Id]>('/learn/video/detail', 'video_id'),
  getNews: post<[filters?: { blog_id?: Id; page?: number; search?: string }]>('/api/news', fields),
  getBlogDetail: post<[postId: Id]>('/api/news/detail', 'post_id'),
  getIndustries: post<[code?: string]>('/api/industries', ifFilled('code')),
  getCreatorTips: post<[options?: { page?: number }]>('/api/creator-tips', fields),
  getTransformationStories: post('/api/transformation-stories'),
};
