/*
 * Maps a social network to its icon, and draws nothing for other names.
 */
import type { Platform } from '@/member-frame/data/earn';
import { Icon, type IconName } from '@/platform/Icon';

/**
 * Typed by Platform, so adding a network there without an icon here fails to compile.
 */
const LOGOS: Readonly<Record<Platform, IconName>> = {
  tiktok: 'logo-tiktok',
  instagram: 'logo-instagram',
  facebook: 'logo-facebook',
  x: 'logo-twitter',
  youtube: 'logo-youtube',
};

/** Hidden for a network that the app doesn't know. */
export function Logo({ platform, color }: { platform: string; color: string }) {
  // Checks own keys only, so an inherited name such as 'toString' is not taken for a network. The
  // cast below relies on this check.
  if (!Object.hasOwn(LOGOS, platform)) return null;
  return <Icon name={LOGOS[platform as Platform]} size={20} color={color} />;
}
