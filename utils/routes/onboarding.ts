/*
 * Types the params of the guest and onboarding screens. Only `guest-result` has required ones:
 * score, total and coins must be passed together.
 */
import type { NoParams } from './params';

export interface OnboardingParams {
  'community-upcoming-events': NoParams;
  'guest-play': NoParams;
  'guest-challenge': { ref?: string };
  'guest-result': { score: number; total: number; coins: number };
  'welcome-back': NoParams;
  'onboarding-name': NoParams;
  'onboarding-gender-main': NoParams;
  'onboarding-socials-main': NoParams;
  'onboarding-university-main': NoParams;
  'onboarding-skill-level': NoParams;
  'onboarding-top-skills': NoParams;
  'onboarding-location': NoParams;
}
