import { type Id, orDefault, post, readRoute } from './route';

/** Daily rewards and tasks, gift boxes, gift links. */
export const rewards = {
  getDailyRewards: readRoute('/api/daily-rewards'),
  claimDailyReward: post('/api/daily-rewards/claim'),

  getDailyTasks: readRoute('/api/daily-tasks'),

  getGiftBoxProgress: readRoute('/gift-box/progress'),

  getGiftBoxPending: readRoute('/gift-box/pending'),

  openGiftBox: post<[boxId: Id, position: number]>('/gift-box/open/<box id>', 'position'),
  claimGiftBox: post<[boxId: Id]>('/gift-box/claim/<box id>'),

  createGiftLink: post<[note?: string]>('/gift/send', orDefault('note', '')),
  getShareGiftStatus: readRoute('/api/share-gift/status'),
  getGiftLanding: readRoute<[token: string]>('/api/gift/landing', 'token'),
};
