import { originOf } from '../../../utils/url';
import { Refusal } from '../../kernel/routes';

export const PLATFORMS = {
  tiktok: ['TikTok', 'tiktok.com'],
  instagram: ['Instagram', 'instagram.com'],
  facebook: ['Facebook', 'facebook.com'],
  x: ['X', 'x.com'],
  youtube: ['YouTube', 'youtube.com'],
} as const;

export type Platform = keyof typeof PLATFORMS;
export const PLATFORM_KEYS = Object.keys(PLATFORMS) as Platform[];

export function platformOf(postUrl: string): Platform {
  const host = originOf(postUrl)?.replace(/^https?:\/\//, '') ?? '';
  const found = PLATFORM_KEYS.find((key) => {
    const domain = PLATFORMS[key][1];
    return host === domain || host.endsWith(`.${domain}`);
  });
  if (!found) throw new Refusal('invalid_params', 'Paste the link of a Brivano post.');
  return found;
}
