import { type ReactNode, useEffect, useState } from 'react';
import { Button, Screen } from '../../../member-frame/kit';
import { Mint } from '../../../member-frame/kit/palette';
import { startSession } from '../../../services/auth';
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
  const [phone, setPhone] = useState('254712345678');
  useEffect(() => void startSession(), []);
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
  const to = (next: Step) => () => setStep(next);
  const close = () => setStep(undefined);
  const onVerify = (number: string) => {
    setPhone(number);
    setStep('Code');
  };
  const screens: Record<Step, ReactNode> = {
    Welcome: <WelcomeScreen onNext={to('Value: play')} onSignIn={to('Log in')} />,
    'Value: play': <ValuePlayScreen onNext={to('Value: challenge')} onBack={to('Welcome')} />,
    'Value: challenge': <ValueChallengeScreen onNext={to('Value: earn')} onSkip={to('Log in')} />,
    'Value: earn': <ValueEarnScreen onNext={to('Phone number')} onSkip={to('Log in')} />,
    'Sign up': <SignupScreen onLogin={to('Log in')} />,
    'Log in': <LoginScreen onSignup={to('Sign up')} onForgotPassword={to('Forgot password')} />,
    'Forgot password': <ForgotPasswordScreen onBack={to('Log in')} onLogin={to('Log in')} />,
    'Phone number': <OTPPhoneScreen onVerify={onVerify} onBack={close} onLogin={to('Log in')} />,
    Code: <OTPVerifyScreen phone={phone} onVerified={to('Email')} onBack={to('Phone number')} />,
    Email: <OnboardingEmailScreen onNext={to('Referral')} />,
    Referral: (
      <OnboardingReferralScreen
        onNext={to('Notifications')}
        onBack={to('Email')}
        onSkip={to('Notifications')}
      />
    ),
    Notifications: (
      <OnboardingNotificationsScreen onNext={to('Interests')} onSkip={to('Interests')} />
    ),
    Interests: <PickInterestsScreen onNext={to('Review')} onSkip={to('Review')} />,
    Review: <OnboardingReviewScreen onNext={to('All set')} onBack={close} onNavigate={close} />,
    'All set': <AllSetScreen onNext={close} />,
  };
  return screens[step];
}
