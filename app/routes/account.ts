/*
 * Maps the account's route keys to a screen name and to a function that makes the screen's props.
 * Screens of the app get the standard props, while pages of the web site share WebScreen and
 * differ only in the title and address that page() gives them. No screen is imported here, because
 * notBuilt takes just the name.
 */
import { PUBLIC_WEB_ORIGIN } from '../../platform/settings';
import type { AccountKey } from '../../utils/routes';
import { type Frame, notBuilt, type Routes, standard } from './row';

/** A page of the public web site. */
const page =
  (title: string, path: string) =>
  ({ back }: Frame) => ({
    onBack: back,
    title,
    url: `${PUBLIC_WEB_ORIGIN}${path}`,
  });

/**
 * The paths are put right after the origin and so must begin with a slash. For faq, page() returns
 * a function that takes the frame and gives the title "FAQs", the origin followed by "/faq", and
 * the frame's own back as onBack.
 */
export const accountRoutes: Routes<AccountKey> = {
  profile: notBuilt('ProfileScreen', standard),
  settings: notBuilt('SettingsScreen', standard),
  'change-password': notBuilt('ChangePasswordScreen', standard),
  'change-email': notBuilt('ChangeEmailScreen', standard),
  'linked-accounts': notBuilt('LinkedAccountsScreen', standard),
  'social-profile': notBuilt('SocialProfileScreen', standard),
  'notification-prefs': notBuilt('NotificationPrefsScreen', standard),
  'privacy-prefs': notBuilt('PrivacyPrefsScreen', standard),
  'danger-zone': notBuilt('DangerZoneScreen', standard),
  sessions: notBuilt('SessionsScreen', standard),
  referral: notBuilt('ReferralScreen', standard),
  'support-tickets': notBuilt('SupportScreen', standard),
  about: notBuilt('AboutScreen', standard),
  faq: notBuilt('WebScreen', page('FAQs', '/faq')),
  support: notBuilt('WebScreen', page('Support', '/support')),
  terms: notBuilt('WebScreen', page('Terms of Service', '/terms')),
  privacy: notBuilt('WebScreen', page('Privacy Policy', '/privacy')),
  'responsible-gaming': notBuilt('WebScreen', page('Responsible Gaming', '/responsible-gaming')),
  contact: notBuilt('WebScreen', page('Contact Us', '/contact')),
  'cookie-policy': notBuilt('WebScreen', page('Cookie Policy', '/cookie-policy')),
  'terms-and-conditions': notBuilt(
    'WebScreen',
    page('Terms & Conditions', '/terms-and-conditions'),
  ),
  'vs-betting': notBuilt('WebScreen', page('vs Betting Apps', '/vs-betting')),
  'vs-aviator': notBuilt('WebScreen', page('vs Aviator', '/vs-aviator')),
};
