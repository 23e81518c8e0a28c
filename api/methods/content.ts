import { fields, type Id, ifFilled, ifNotGiven, post, quickPost, readRoute } from './route';

/** Flash challenges, mega events, learn-and-earn videos, news, tips and stories. */
export const content = {
  getFlashStatus: readRoute('/api/flash/status'),

  getFlashSpots: readRoute<[flashId: Id]>('/api/flash/<flash id>/spots'),
  getFlashLeaderboard: readRoute<[limit?: number]>(
    '/api/flash/leaderboard',
    ifNotGiven('limit', 20),
  ),

  getMegaEventStatus: readRoute('/api/mega-event/status'),
  getMegaEventLeaderboard: readRoute('/api/mega-event/leaderboard'),

  getEventSkin: readRoute('/api/event-skin/active'),
  getEventSkinLeaderboard: readRoute('/api/event-skin/leaderboard'),

  startLearnVideo: quickPost<[videoId: Id]>('/learn/start', 'video_id'),
  completeLearnVideo: post<[watchId: Id, seconds: number]>(
    '/learn/complete',
    'watch_id',
    'watch_duration',
  ),

  getLearnStats: readRoute<[category?: Id]>('/learn/stats', ifFilled('category')),

  getLearnVideoDetail: readRoute<[videoId: Id]>('/learn/video/detail', 'video_id'),

  getNews: readRoute<[filters?: { blog_id?: Id; page?: number; search?: string }]>(
    '/api/news',
    fields,
  ),

  getBlogDetail: readRoute<[postId: Id]>('/api/news/detail', 'post_id'),

  getIndustries: readRoute<[code?: string]>('/api/industries', ifFilled('code')),

  getCreatorTips: readRoute<[options?: { page?: number }]>('/api/creator-tips', fields),

  getTransformationStories: readRoute('/api/transformation-stories'),
};
