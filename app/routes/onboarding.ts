/*
 * Connects the guest pages and the profile questions to screens named by strings. The questions
 * form a chain in which each row names the key that follows and, from the third on, the key before
 * it. The screens get callbacks and needn't know their place in the chain.
 */
import type { OnboardingKey, RouteTarget } from '../../utils/routes';
import { type Frame, named, type Routes, screen, standard } from './row';

/**
 * The ref param reaches the screen as referralCode, undefined when absent.
 */
const guest = (frame: Frame) => ({ ...standard(frame), referralCode: frame.params.ref });

/** A step of the profile questions. Its back is a step forward in the history. */
const step =
  (next: RouteTarget, previous?: RouteTarget) =>
  ({ go }: Frame) => ({
    onNext: () => go(next),
    // Skipping leads to the same place as answering. Without a previous key onBack is undefined.
    onSkip: () => go(next),
    onBack: previous && (() => go(previous)),
  });

/**
 * The order lives in these arguments alone, so a new step means changing next in the row before it
 * and previous in the row after it.
 */
export const onboardingRoutes: Routes<OnboardingKey> = {
  'community-upcoming-events': screen('V1Events', standard),
  'guest-play': screen('GuestPlayScreen', guest),
  'guest-challenge': screen('GuestPlayScreen', guest),
  'guest-result': screen('GuestResultScreen', named('score', 'total', 'coins')),
  'welcome-back': screen('WelcomeBackScreen', standard),
  'onboarding-name': screen('OnboardingNameScreen', step('onboarding-gender-main')),
  'onboarding-gender-main': screen('OnboardingGenderScreen', step('onboarding-socials-main')),
  'onboarding-socials-main': screen(
    'OnboardingSocialsScreen',
    step('onboarding-university-main', 'onboarding-gender-main'),
  ),
  'onboarding-university-main': screen(
    'OnboardingUniversityScreen',
    step('onboarding-skill-level', 'onboarding-socials-main'),
  ),
  'onboarding-skill-level': screen(
    'OnboardingSkillLevelScreen',
    step('onboarding-top-skills', 'onboarding-university-main'),
  ),
  'onboarding-top-skills': screen(
    'OnboardingTopSkillsScreen',
    step('onboarding-location', 'onboarding-skill-level'),
  ),
  'onboarding-location': screen('OnboardingLocationScreen', step('home', 'onboarding-top-skills')),
};
