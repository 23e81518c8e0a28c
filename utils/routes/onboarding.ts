import type { None } from './params';

export interface OnboardingParams {
  'community-upcoming-events': None;
  'guest-play': None;
  'guest-challenge': { ref?: string };
  'guest-result': { score: number; total: number; coins: number };
  'welcome-back': None;
  'onboarding-name': None;
  'onboarding-gender-main': None;
  'onboarding-socials-main': None;
  'onboarding-university-main': None;
  'onboarding-skill-level': None;
  'onboarding-top-skills': None;
  'onboarding-location': None;
}
