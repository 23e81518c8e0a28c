import { type Id, or, post, read } from './row';

/** Daily rewards and tasks, gift boxes, gift links. */
export const rewards = {
  getDailyRewards: read('/api/daily-rewards'),
  claimDailyReward: post('/api/daily-rewards/claim'),

  getDailyTasks: read('/api/daily-tasks'),

  getGiftBoxProgress: read('/gift-box/progress'),

  getGiftBoxPending: read('/gift-box/pending'),

  openGiftBox: post<[boxId: Id, position: number]>('/gift-box/open/<box id>', 'position'),
  claimGiftBox: post<[boxId: Id]>('/gift-box/claim/<box id>'),

  createGiftLink: post<[note?: string]>('/gift/send', or('note', '')),
  getShareGiftStatus: read('/api/share-gift/status'),
  getGiftLanding: read<[token: string]>('/api/gift/landing', 'token'),
};
