import { PUBLIC_WEB_ORIGIN } from '../../platform/settings';
import type { AccountParams } from '../../utils/routes/account';
import { type Frame, type Screens, screen, standard } from './row';

const webPage = () => import('../../screens/account/WebPage');

/** A page of the public web site. */
const page = (title: string, path: string) =>
  [
    ({ back }: Frame) => ({ onBack: back, title, url: `${PUBLIC_WEB_ORIGIN}${path}` }),
    { identity: () => path },
  ] as const;

export const accountScreens: Screens<AccountParams> = {
  profile: screen(() => import('../../screens/account/Profile'), standard),

  settings: screen(() => import('../../screens/account/Settings'), standard),

  'change-password': screen(() => import('../../screens/account/ChangePassword'), standard),

  'change-email': screen(() => import('../../screens/account/ChangeEmail'), standard),

  'linked-accounts': screen(() => import('../../screens/account/LinkedAccounts'), standard),

  'social-profile': screen(() => import('../../screens/account/SocialProfile'), standard),

  'notification-prefs': screen(() => import('../../screens/account/NotificationPrefs'), standard),

  'privacy-prefs': screen(() => import('../../screens/account/PrivacyPrefs'), standard),

  'danger-zone': screen(() => import('../../screens/account/DangerZone'), standard),

  sessions: screen(() => import('../../screens/account/Sessions'), standard),

  'support-tickets': screen(
    () => import('../../screens/account/SupportTickets'),
    () => ({}),
  ),

  about: screen(() => import('../../screens/account/About'), standard),

  faq: screen(webPage, ...page('FAQs', '/faq')),
  support: screen(webPage, ...page('Support', '/support')),
  terms: screen(webPage, ...page('Terms of Service', '/terms')),
  privacy: screen(webPage, ...page('Privacy Policy', '/privacy')),
  'responsible-gaming': screen(webPage, ...page('Responsible Gaming', '/responsible-gaming')),
  contact: screen(webPage, ...page('Contact Us', '/contact')),
  'cookie-policy': screen(webPage, ...page('Cookie Policy', '/cookie-policy')),
  'terms-and-conditions': screen(webPage, ...page('Terms & Conditions', '/terms-and-conditions')),
  'vs-betting': screen(webPage, ...page('vs Betting Apps', '/vs-betting')),
  'vs-aviator': screen(webPage, ...page('vs Aviator', '/vs-aviator')),
};
