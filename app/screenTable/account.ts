/*
 * Ties the account route keys to lazily imported screens. Pages of the public web site share one
 * screen and differ in title and address, while two further keys open named exports of modules
 * that also serve another key.
 */
import { PUBLIC_WEB_ORIGIN } from '@/platform/settings';
import type { AccountParams } from '@/utils/routes/account';
import { type Screens, screen } from './row';

const webPage = () => import('@/screens/account/WebPage');

/**
 * Kept as a constant because dangerZone reads a second component from the same module.
 */
const settings = () => import('@/screens/account/Settings');

/**
 * DangerZone is a named export, so it is wrapped as default to give the same shape as a plain
 * import().
 */
const dangerZone = async () => ({ default: (await settings()).DangerZone });

const notificationPrefs = () => import('@/screens/account/NotificationPrefs');

/**
 * Same wrapping for PrivacyPrefs, which lives in the module of the notification preferences.
 */
const privacyPrefs = async () => ({ default: (await notificationPrefs()).PrivacyPrefs });

/** A page of the public web site. */
const page = (title: string, path: string) =>
  screen(webPage, {
    // The two texts are joined as they stand, so the path must bring its own leading slash.
    props: () => ({ title, url: `${PUBLIC_WEB_ORIGIN}${path}` }),
    // The loader is the same for all these pages, so the path is what tells '/terms' from
    // '/privacy'.
    identity: () => path,
  });

export const accountScreens: Screens<AccountParams> = {
  profile: screen(() => import('@/screens/account/Profile'), { isWide: true }),
  settings: screen(settings),
  'change-password': screen(() => import('@/screens/account/ChangePassword')),
  'change-email': screen(() => import('@/screens/account/ChangeEmail')),
  'linked-accounts': screen(() => import('@/screens/account/LinkedAccounts')),
  'social-profile': screen(() => import('@/screens/account/SocialProfile')),
  'notification-prefs': screen(notificationPrefs),
  'privacy-prefs': screen(privacyPrefs),
  'danger-zone': screen(dangerZone),
  sessions: screen(() => import('@/screens/account/Sessions')),
  'support-tickets': screen(() => import('@/screens/account/SupportTickets')),
  about: screen(() => import('@/screens/account/About')),
  faq: page('FAQs', '/faq'),
  support: page('Support', '/support'),
  terms: page('Terms of Service', '/terms'),
  privacy: page('Privacy Policy', '/privacy'),
  'responsible-gaming': page('Responsible Gaming', '/responsible-gaming'),
  contact: page('Contact Us', '/contact'),
  'cookie-policy': page('Cookie Policy', '/cookie-policy'),
  'terms-and-conditions': page('Terms & Conditions', '/terms-and-conditions'),
  'vs-betting': page('vs Betting Apps', '/vs-betting'),
  'vs-aviator': page('vs Aviator', '/vs-aviator'),
};
