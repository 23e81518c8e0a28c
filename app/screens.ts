/*
 * Lists the built screens by name, each with a function that imports its module, and derives from
 * that list the type of all screen names. The list of unbuilt screens is imported as a type, so it
 * adds no code here.
 */
import type { NOT_BUILT } from './notBuilt';

/** Every screen that is built; its module is loaded when it is first shown. */
export const SCREENS = {
  V1MemberHome: () => import('../screens/home/MemberHome'),
  V1Notifications: () => import('../screens/notifications/Notifications'),
  V1Assistant: () => import('../screens/assistant/Assistant'),
  V1AllScreens: () => import('../screens/directory/AllScreens'),
  V1Events: () => import('../screens/onboarding/Events'),
  GuestPlayScreen: () => import('../screens/onboarding/GuestPlay'),
  GuestResultScreen: () => import('../screens/onboarding/GuestResult'),
  WelcomeBackScreen: () => import('../screens/onboarding/WelcomeBack'),
  OnboardingNameScreen: () => import('../screens/onboarding/NameStep'),
  OnboardingGenderScreen: () => import('../screens/onboarding/GenderStep'),
  OnboardingSocialsScreen: () => import('../screens/onboarding/SocialsStep'),
  OnboardingUniversityScreen: () => import('../screens/onboarding/UniversityStep'),
  OnboardingSkillLevelScreen: () => import('../screens/onboarding/SkillLevelStep'),
  OnboardingTopSkillsScreen: () => import('../screens/onboarding/TopSkillsStep'),
  OnboardingLocationScreen: () => import('../screens/onboarding/LocationStep'),
};

/**
 * A name is valid if it is a key of SCREENS or an entry of NOT_BUILT. Moving a finished screen
 * from one to the other leaves this type unchanged.
 */
export type ScreenName = keyof typeof SCREENS | (typeof NOT_BUILT)[number];
