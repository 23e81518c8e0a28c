import type { None, Unnamed } from './params';

export interface AccountParams {
  profile: Unnamed;

  settings: Unnamed;

  'change-password': None;

  'change-email': Unnamed;

  'linked-accounts': Unnamed;

  'social-profile': Unnamed;

  'notification-prefs': Unnamed;

  'privacy-prefs': Unnamed;

  'danger-zone': Unnamed;

  sessions: Unnamed;

  referral: None;

  'support-tickets': None;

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

export type AccountKey = keyof AccountParams;
