import { PUBLIC_WEB_ORIGIN } from '../../platform/settings';
import type { AccountKey } from '../../utils/routes';
import { type Frame, type Routes, screen, standard } from './row';

/** A page of the public web site. */
const page =
  (title: string, path: string) =>
  ({ back }: Frame) => ({
    onBack: back,
    title,
    url: `${PUBLIC_WEB_ORIGIN}${path}`,
  });

export const accountRoutes: Routes<AccountKey> = {
  profile: screen('ProfileScreen', standard),
  settings: screen('SettingsScreen', standard),
  'change-password': screen('ChangePasswordScreen', standard),
  'change-email': screen('ChangeEmailScreen', standard),
  'linked-accounts': screen('LinkedAccountsScreen', standard),
  'social-profile': screen('SocialProfileScreen', standard),
  'notification-prefs': screen('NotificationPrefsScreen', standard),
  'privacy-prefs': screen('PrivacyPrefsScreen', standard),
  'danger-zone': screen('DangerZoneScreen', standard),
  sessions: screen('SessionsScreen', standard),
  referral: screen('ReferralScreen', standard),
  'support-tickets': screen('SupportScreen', standard),
  about: screen('AboutScreen', standard),
  faq: screen('WebScreen', page('FAQs', '/faq')),
  support: screen('WebScreen', page('Support', '/support')),
  terms: screen('WebScreen', page('Terms of Service', '/terms')),
  privacy: screen('WebScreen', page('Privacy Policy', '/privacy')),
  'responsible-gaming': screen('WebScreen', page('Responsible Gaming', '/responsible-gaming')),
  contact: screen('WebScreen', page('Contact Us', '/contact')),
  'cookie-policy': screen('WebScreen', page('Cookie Policy', '/cookie-policy')),
  'terms-and-conditions': screen('WebScreen', page('Terms & Conditions', '/terms-and-conditions')),
  'vs-betting': screen('WebScreen', page('vs Betting Apps', '/vs-betting')),
  'vs-aviator': screen('WebScreen', page('vs Aviator', '/vs-aviator')),
};
