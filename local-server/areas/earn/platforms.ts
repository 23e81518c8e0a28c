import { Refusal } from '@/local-server/kernel/routes';
import { leadsTo } from '@/utils/url';

/**
 * The name of each platform, and the domains of its posts. Phones share some posts with a short
 * domain.
 */
export const PLATFORMS = {
  tiktok: ['TikTok', 'tiktok.com'],
  instagram: ['Instagram', 'instagram.com'],
  facebook: ['Facebook', 'facebook.com', 'fb.watch'],
  x: ['X', 'x.com', 'twitter.com'],
  youtube: ['YouTube', 'youtube.com', 'youtu.be'],
} as const;

export type Platform = keyof typeof PLATFORMS;
export const PLATFORM_KEYS = Object.keys(PLATFORMS) as Platform[];

export function platformOf(postUrl: string): Platform {
  const platform = PLATFORM_KEYS.find((key) => {
    const [, ...domains] = PLATFORMS[key];
    return domains.some((domain) => leadsTo(domain, postUrl));
  });
  if (!platform || !URL.canParse(postUrl)) {
    throw new Refusal('invalid_params', 'Paste the link of a Brivano post.');
  }
  return platform;
}

/** The query params that identify a post. The others only say who shared it. */
const POST_PARAMS = ['v', 'id', 'fbid', 'story_fbid'];

function postKeyOf(url: string): string {
  const { pathname, searchParams } = new URL(url);
  const values = POST_PARAMS.map((name) => searchParams.get(name) ?? '');
  return [platformOf(url), pathname.replace(/\/+$/, ''), ...values].join(' ');
}

/** Returns whether a link leads to a post on one of the platforms. */
export function isPost(url: string): boolean {
  try {
    return Boolean(platformOf(url));
  } catch {
    return false;
  }
}

/** Returns whether two links lead to the same post. They may differ in params that don't matter. */
export const isSamePost = (url: string, otherUrl: string): boolean =>
  url === otherUrl || (isPost(url) && isPost(otherUrl) && postKeyOf(url) === postKeyOf(otherUrl));
