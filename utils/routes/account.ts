/*
 * Maps the route keys of account, support and legal screens to the params they take, for
 * ScreenParams to inherit. Only the support ticket form declares fields, and as they are all
 * optional, Navigate also accepts that key alone.
 */
import type { NoParams } from './params';

export interface AccountParams {
  profile: NoParams;

  settings: NoParams;

  'change-password': NoParams;

  'change-email': NoParams;

  'linked-accounts': NoParams;

  'social-profile': NoParams;

  'notification-prefs': NoParams;

  'privacy-prefs': NoParams;

  'danger-zone': NoParams;

  sessions: NoParams;

  /** With params, opens the form for a new ticket and fills it in. */
  'support-tickets': { title?: string; description?: string; category?: string };

  about: NoParams;

  faq: NoParams;
  support: NoParams;
  terms: NoParams;
  privacy: NoParams;
  'responsible-gaming': NoParams;
  contact: NoParams;
  'cookie-policy': NoParams;
  'terms-and-conditions': NoParams;
  'vs-betting': NoParams;
  'vs-aviator': NoParams;
}
