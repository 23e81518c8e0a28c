import { type Id, ifFilled, ifNotGiven, or, wayIn } from './row';

/** Sign-in by code or by another account, sign-up, credentials and guest play. */
export const signIn = {
  forgotPassword: wayIn<[identifier: string]>('/api/auth/forgot-password', 'identifier'),
  requestEmailVerify: wayIn('/api/auth/request-email-verify'),
  sendOtp: wayIn<[phone: string, purpose?: string]>(
    '/api/otp/send',
    'phone',
    ifNotGiven('purpose', 'signup'),
  ),
  sendOtpToEmail: wayIn<[phone: string, email: string]>('/api/otp/send-email', 'phone', 'email'),
  emailSendCode: wayIn<[email: string, purpose?: string]>(
    '/api/auth/email/send-code',
    'email',
    ifNotGiven('purpose', 'signup'),
  ),
  bazeloStart: wayIn<[native: boolean, returnTo?: string]>(
    '/api/auth/bazelo-start',
    'native',
    ifNotGiven('return_to', ''),
  ),
  setCredentials: wayIn<[email: string, password: string, userId?: Id]>(
    '/api/onboarding/set-credentials',
    'email',
    'password',
    or('user_id', 0),
  ),
  usernameSuggest: wayIn('/api/username/suggest'),
  usernameCheck: wayIn<[username: string]>('/api/username/check', 'username'),
  usernameSet: wayIn<[username: string]>('/api/username/set', 'username'),
  guestInit: wayIn<[ref?: string, fingerprint?: string]>(
    '/api/guest/init',
    ifFilled('ref'),
    ifFilled('device_fp'),
  ),
  guestGetQuestions: wayIn('/guest-challenge/questions'),
  guestCheckAnswer: wayIn<[questionId: Id, answerId: Id]>(
    '/guest-challenge/check',
    'question_id',
    'answer_id',
  ),
  guestSubmit: wayIn<[score: number, totalQuestions: number, seconds: number]>(
    '/guest-challenge/submit',
    'score',
    'total_questions',
    'time_spent',
  ),
};
