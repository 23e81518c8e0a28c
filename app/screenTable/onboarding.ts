/*
 * Ties the guest pages and the profile questions to their screens. The question screens don't know
 * their neighbours: `stepOptions` gives each one callbacks, and the table thereby sets the order,
 * from name, gender, socials and university through skill level and top skills to location, then
 * home. To move a step, change the targets of the steps around it as well.
 */
import type { RouteTarget, ScreenProps } from '@/utils/routes';
import type { OnboardingParams } from '@/utils/routes/onboarding';
import { type Screens, screen } from './row';

/** A step of the profile questions. Its back button opens the last step as a new page. */
const stepOptions = (next: RouteTarget, previous?: RouteTarget) => ({
  // Next and skip lead to the same page, so the table makes no difference between an answered and
  // a skipped question. Without `previous`, as for the name and gender steps, `onBack` is
  // undefined.
  props: ({ onNavigate }: ScreenProps) => ({
    onNext: () => onNavigate(next),
    onSkip: () => onNavigate(next),
    onBack: previous && (() => onNavigate(previous)),
  }),
});

/**
 * Renames the param `ref` to the prop `referralCode`, and passes its value on as it is.
 */
const guestOptions = { props: ({ params }: ScreenProps) => ({ referralCode: params.ref }) };

/**
 * One function for both guest keys, so they share a screen and its state.
 */
const guestPlayScreen = () => import('@/screens/onboarding/GuestPlay');

export const onboardingScreens: Screens<OnboardingParams> = {
  'community-upcoming-events': screen(() => import('@/screens/onboarding/Events')),
  'guest-play': screen(guestPlayScreen, guestOptions),
  'guest-challenge': screen(guestPlayScreen, guestOptions),
  'guest-result': screen(() => import('@/screens/onboarding/GuestResult'), {
    // Passes on just these three params, unconverted. One that is missing arrives as undefined.
    props: ({ params: { score, total, coins } }) => ({ score, total, coins }),
  }),
  'welcome-back': screen(() => import('@/screens/onboarding/WelcomeBack')),
  'onboarding-name': screen(
    () => import('@/screens/onboarding/NameStep'),
    stepOptions('onboarding-gender-main'),
  ),
  'onboarding-gender-main': screen(
    () => import('@/screens/onboarding/GenderStep'),
    stepOptions('onboarding-socials-main'),
  ),
  'onboarding-socials-main': screen(
    () => import('@/screens/onboarding/SocialsStep'),
    stepOptions('onboarding-university-main', 'onboarding-gender-main'),
  ),
  'onboarding-university-main': screen(
    () => import('@/screens/onboarding/UniversityStep'),
    stepOptions('onboarding-skill-level', 'onboarding-socials-main'),
  ),
  'onboarding-skill-level': screen(
    () => import('@/screens/onboarding/SkillLevelStep'),
    stepOptions('onboarding-top-skills', 'onboarding-university-main'),
  ),
  'onboarding-top-skills': screen(
    () => import('@/screens/onboarding/TopSkillsStep'),
    stepOptions('onboarding-location', 'onboarding-skill-level'),
  ),
  'onboarding-location': screen(
    () => import('@/screens/onboarding/LocationStep'),
    stepOptions('home', 'onboarding-top-skills'),
  ),
};
