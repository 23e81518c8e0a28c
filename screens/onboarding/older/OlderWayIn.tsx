/*
 * Lists the sign-in pages by name and shows the one that was tapped, with its callbacks wired to
 * the pages that follow. One `step` state drives everything: undefined shows the list, and a name
 * shows that page. The main path runs from the welcome cards through phone number, code, email,
 * referral, notifications, interests and review to the last page, which closes back to the list.
 * The phone number is held here because two pages share it.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { Button, Screen } from '@/member-frame/kit';
import { Mint } from '@/member-frame/kit/palette';
import { startSession } from '@/services/auth';
import { AllSetScreen } from './AllSet';
import { ValueChallengeScreen, ValueEarnScreen, ValuePlayScreen, WelcomeScreen } from './Cards';
import { OnboardingEmailScreen } from './EmailStep';
import { ForgotPasswordScreen } from './ForgotPassword';
import { PickInterestsScreen } from './InterestsStep';
import { LoginScreen } from './Login';
import { OnboardingNotificationsScreen } from './NotificationsStep';
import { OTPPhoneScreen } from './PhoneNumber';
import { OnboardingReferralScreen } from './ReferralStep';
import { OnboardingReviewScreen } from './Review';
import { SignupScreen } from './Signup';
import { OTPVerifyScreen } from './VerifyCode';

/**
 * Built from the list below, so a name added there becomes a valid step. Using `STEPS` before its
 * declaration works because a type has no part in the running code.
 */
type Step = (typeof STEPS)[number];

const STEPS = [
  'Welcome',
  'Value: play',
  'Value: challenge',
  'Value: earn',
  'Sign up',
  'Log in',
  'Forgot password',
  'Phone number',
  'Code',
  'Email',
  'Referral',
  'Notifications',
  'Interests',
  'Review',
  'All set',
] as const;

/** The older sign-in pages, for developers. No other page opens them. */
export default function OlderWayIn() {
  const [step, setStep] = useState<Step>();
  // The starting number serves when Code is opened straight from the list, before any number has
  // been typed.
  const [phone, setPhone] = useState('254712345678');
  // `void` makes the effect return undefined, since React would take a returned value for a
  // cleanup function.
  useEffect(() => void startSession(), []);
  // This early return must stay below the hooks, which React needs to run in the same order on
  // each render.
  if (!step) {
    return (
      <Mint>
        <Screen title="Older way in" onBack={() => window.history.back()} bodyStyle={{ gap: 10 }}>
          {STEPS.map((name) => (
            <Button key={name} title={name} variant="secondary" onPress={() => setStep(name)} />
          ))}
        </Screen>
      </Mint>
    );
  }
  // Gives back a handler and doesn't move by itself, so it can be called while the pages below are
  // being built.
  const goTo = (next: Step) => () => setStep(next);
  const close = () => setStep(undefined);
  const onVerify = (number: string) => {
    setPhone(number);
    setStep('Code');
  };
  // The Record type makes the compiler ask for a page for each step. Building all the elements
  // here is cheap: only the one returned is mounted, and a page's own state is lost when another
  // takes its place. Review's `onNavigate` is `close`, so its edit buttons lead to the list
  // whatever key they pass.
  const screens: Record<Step, ReactNode> = {
    Welcome: <WelcomeScreen onNext={goTo('Value: play')} onSignIn={goTo('Log in')} />,
    'Value: play': <ValuePlayScreen onNext={goTo('Value: challenge')} onBack={goTo('Welcome')} />,
    'Value: challenge': (
      <ValueChallengeScreen onNext={goTo('Value: earn')} onSkip={goTo('Log in')} />
    ),
    'Value: earn': <ValueEarnScreen onNext={goTo('Phone number')} onSkip={goTo('Log in')} />,
    'Sign up': <SignupScreen onLogin={goTo('Log in')} />,
    'Log in': <LoginScreen onSignup={goTo('Sign up')} onForgotPassword={goTo('Forgot password')} />,
    'Forgot password': <ForgotPasswordScreen onBack={goTo('Log in')} onLogin={goTo('Log in')} />,
    'Phone number': <OTPPhoneScreen onVerify={onVerify} onBack={close} onLogin={goTo('Log in')} />,
    Code: (
      <OTPVerifyScreen phone={phone} onVerified={goTo('Email')} onBack={goTo('Phone number')} />
    ),
    Email: <OnboardingEmailScreen onNext={goTo('Referral')} />,
    Referral: (
      <OnboardingReferralScreen
        onNext={goTo('Notifications')}
        onBack={goTo('Email')}
        onSkip={goTo('Notifications')}
      />
    ),
    Notifications: (
      <OnboardingNotificationsScreen onNext={goTo('Interests')} onSkip={goTo('Interests')} />
    ),
    Interests: <PickInterestsScreen onNext={goTo('Review')} onSkip={goTo('Review')} />,
    Review: <OnboardingReviewScreen onNext={goTo('All set')} onBack={close} onNavigate={close} />,
    'All set': <AllSetScreen onNext={close} />,
  };
  return screens[step];
}
