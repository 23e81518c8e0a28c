/*
 * Provides the example records of the earn area: handles, claims and one video, dated back from
 * the `now` passed in. The claims and the video start out as 'submitted', with nothing paid.
 * `pastDecisions` then passes the first claim and the first video to the same decision functions
 * the area uses, so the video's payment and notification come from `decideVideo` instead of being
 * written here by hand.
 */
import type { Past } from '@/local-server/kernel/area';
import { DAY, HOUR } from '@/local-server/kernel/days';
import { type Claim, decideClaim } from './claims';
import type { Platform } from './platforms';
import { decideVideo, RULES, type Video } from './videos';

export const seedHandles = (): { userId: number; platform: Platform; handle: string }[] => [
  { userId: 12, platform: 'tiktok', handle: 'brian.kisumu' },
  { userId: 103, platform: 'instagram', handle: 'kev_mutua' },
  { userId: 106, platform: 'facebook', handle: 'mary.atieno.kisumu' },
];

export const seedClaims = (now: number): Claim[] => {
  const newClaim = (
    id: number,
    userId: number,
    platform: Platform,
    postUrl: string,
    hoursAgo: number,
  ): Claim => ({
    id,
    userId,
    platform,
    postUrl,
    screenshot: '/media/phone.webp',
    state: 'submitted',
    amount: 0,
    reason: '',
    at: now - hoursAgo * HOUR,
  });
  return [
    newClaim(4_801, 12, 'tiktok', 'https://www.tiktok.com/@brivano/video/7301245', 75),
    newClaim(4_802, 103, 'instagram', 'https://www.instagram.com/p/Cq2brivano', 28),
    newClaim(4_803, 106, 'facebook', 'https://www.facebook.com/brivano/posts/10160', 5),
    newClaim(4_804, 12, 'tiktok', 'https://www.tiktok.com/@brivano/video/7304410', 2),
  ];
};

export const seedVideos = (now: number): Video[] => [
  {
    id: 4_851,
    clipId: 2,
    title: 'Nairobi in a minute',
    userId: 12,
    platform: 'tiktok',
    postUrl: 'https://www.tiktok.com/@brian.kisumu/video/7310021',
    checked: RULES,
    state: 'submitted',
    viewsState: 'none',
    screenshot: '',
    reason: '',
    payments: [],
    at: now - 3 * DAY,
  },
];

/**
 * Both entries find their record by position, so another claim or video placed first in the seeds
 * would be decided instead.
 */
export const pastDecisions: Past[] = [
  [2, (world) => decideClaim(world, world.state.earn.claims[0] as Claim, 'approve', '')],
  [
    1,
    (world) => {
      const [video] = world.state.earn.videos as [Video];
      decideVideo(world, video, 'approve', '');
      // Must follow the approval: `videoActions` offers 'approve' only while `state` is
      // 'submitted', and views count only once it is 'approved'. The video ends with one payment
      // of 50 and its views awaiting a decision.
      Object.assign(video, { viewsState: 'submitted', screenshot: '/media/phone.webp' });
    },
  ],
];
