import { type Id, or, post } from './row';

/** Daily rewards and tasks, gift boxes, gift links. */
export const rewards = {
  getDailyRewards: post('/api/daily-rewards'),
  claimDailyReward: post('/api/daily-rewards/claim'),
  getDailyTasks: post('/api/daily-tasks'),
  getGiftBoxProgress: post('/gift-box/progress'),
  getGiftBoxPending: post('/gift-box/pending'),
  openGiftBox: post<[boxId: Id, position: number]>('/gift-box/open/<box id>', 'position'),
  claimGiftBox: post<[boxId: Id]>('/gift-box/claim/<box id>'),
  createGiftLink: post<[note?: string]>('/gift/send', or('note', '')),
  getShareGiftStatus: post('/api/share-gift/status'),
  getGiftLanding: post<[token: string]>('/api/gift/landing', 'token'),
};
