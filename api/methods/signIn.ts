import { type Id, ifFilled, ifNotGiven, or, read, soon } from './row';

/** Sign-in by code or by another account, sign-up, credentials and guest play. */
export const signIn = {
  forgotPassword: soon<[identifier: string]>('/api/auth/forgot-password', 'identifier'),
  requestEmailVerify: soon('/api/auth/request-email-verify'),
  sendOtp: soon<[phone: string, purpose?: string]>(
    '/api/otp/send',
    'phone',
    ifNotGiven('purpose', 'signup'),
  ),
  sendOtpToEmail: soon<[phone: string, email: string]>('/api/otp/send-email', 'phone', 'email'),
  emailSendCode: soon<[email: string, purpose?: string]>(
    '/api/auth/email/send-code',
    'email',
    ifNotGiven('purpose', 'signup'),
  ),
  bazeloStart: soon<[native: boolean, returnTo?: string]>(
    '/api/auth/bazelo-start',
    'native',
    ifNotGiven('return_to', ''),
  ),
  setCredentials: soon<[email: string, password: string, userId?: Id]>(
    '/api/onboarding/set-credentials',
    'email',
    'password',
    or('user_id', 0),
  ),
  usernameSuggest: read('/api/username/suggest'),
  usernameCheck: read<[username: string]>('/api/username/check', 'username'),
  usernameSet: soon<[username: string]>('/api/username/set', 'username'),
  guestInit: soon<[ref?: string, fingerprint?: string]>(
    '/api/guest/init',
    ifFilled('ref'),
    ifFilled('device_fp'),
  ),
  guestGetQuestions: read('/guest-challenge/questions'),
  guestCheckAnswer: read<[questionId: Id, answerId: Id]>(
    '/guest-challenge/check',
    'question_id',
    'answer_id',
  ),
  guestSubmit: soon<[score: number, totalQuestions: number, seconds: number]>(
    '/guest-challenge/submit',
    'score',
    'total_questions',
    'time_spent',
  ),
};
