import type { None } from './params';

export interface AccountParams {
  profile: None;

  settings: None;

  'change-password': None;

  'change-email': None;

  'linked-accounts': None;

  'social-profile': None;

  'notification-prefs': None;

  'privacy-prefs': None;

  'danger-zone': None;

  sessions: None;

  /** With params, opens the form for a new ticket and fills it in. */
  'support-tickets': { title?: string; description?: string; category?: string };

  about: None;

  faq: None;
  support: None;
  terms: None;
  privacy: None;
  'responsible-gaming': None;
  contact: None;
  'cookie-policy': None;
  'terms-and-conditions': None;
  'vs-betting': None;
  'vs-aviator': None;
}
