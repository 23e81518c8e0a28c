import type { IconName } from '@/platform/Icon';
import { PROFILE_ORIGINS } from '@/platform/settings';
import type { HexColor } from '@/theme/palettes';

const HANDLE = '@username';

export interface Network {
  label: string;
  icon: IconName;
  color: HexColor;
  placeholder: string;
  /** The address to which a handle is added. */
  base: string;
  /** Another domain of the network, which is still in many links. */
  otherSite?: string;
}

/** In the order in which the page shows them. */
export const NETWORKS = {
  social_tiktok: {
    label: 'TikTok',
    icon: 'logo-tiktok',
    color: '#010101',
    placeholder: HANDLE,
    base: `${PROFILE_ORIGINS.tiktok}/@`,
  },
  social_instagram: {
    label: 'Instagram',
    icon: 'logo-instagram',
    color: '#E1306C',
    placeholder: HANDLE,
    base: `${PROFILE_ORIGINS.instagram}/`,
  },
  social_x: {
    label: 'X (Twitter)',
    icon: 'logo-twitter',
    color: '#0F1419',
    placeholder: HANDLE,
    base: `${PROFILE_ORIGINS.x}/`,
    otherSite: 'twitter.com',
  },
  social_facebook: {
    label: 'Facebook',
    icon: 'logo-facebook',
    color: '#1877F2',
    placeholder: 'Profile URL',
    base: `${PROFILE_ORIGINS.facebook}/`,
    otherSite: 'fb.com',
  },
  social_youtube: {
    label: 'YouTube',
    icon: 'logo-youtube',
    color: '#FF0000',
    placeholder: 'Channel URL',
    base: `${PROFILE_ORIGINS.youtube}/`,
  },
  social_linkedin: {
    label: 'LinkedIn',
    icon: 'logo-linkedin',
    color: '#0A66C2',
    placeholder: 'Profile URL',
    base: `${PROFILE_ORIGINS.linkedin}/in/`,
  },
} satisfies Record<string, Network>;

export type NetworkKey = keyof typeof NETWORKS;
export const NETWORK_KEYS = Object.keys(NETWORKS) as NetworkKey[];

/** Returns the address of a profile. `entry` is a handle or a link. */
export function profileUrl(entry: string, base: string): string | undefined {
  const value = entry.trim();
  if (value === '') return undefined;
  if (/^https?:\/\//i.test(value)) return value;
  // A dot before a slash, as in "www.facebook.com/amina", means that it is an address.
  return /^[\w-]+(\.[\w-]+)+\//.test(value) ? `https://${value}` : base + value.replace(/^@/, '');
}
