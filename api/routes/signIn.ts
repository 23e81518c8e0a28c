import { type Id, ifFilled, ifNotGiven, or, post } from './row';

/** Sign-in by code or by another account, sign-up, credentials and guest play. */
export const signIn = {
  forgotPassword: post<[identifier: string]>('/api/auth/forgot-password', 'identifier'),
  requestEmailVerify: post('/api/auth/request-email-verify'),
  sendOtp: post<[phone: string, purpose?: string]>(
    '/api/otp/send',
    'phone',
    ifNotGiven('purpose', 'signup'),
  ),
  sendOtpToEmail: post<[phone: string, email: string]>('/api/otp/send-email', 'phone', 'email'),
  emailSendCode: post<[email: string, purpose?: string]>(
    '/api/auth/email/send-code',
    'email',
    ifNotGiven('purpose', 'signup'),
  ),
  bazeloStart: post<[native: boolean, returnTo?: string]>(
    '/api/auth/bazelo-start',
    'native',
    ifNotGiven('return_to', ''),
  ),
  bazeloToken: post<[accessToken: string]>('/api/auth/bazelo-token', 'access_token'),
  setCredentials: post<[email: string, password: string, userId?: Id]>(
    '/api/onboarding/set-credentials',
    'email',
    'password',
    or('user_id', 0),
  ),
  usernameSuggest: post('/api/username/suggest'),
  usernameCheck: post<[username: string]>('/api/username/check', 'username'),
  usernameSet: post<[username: string]>('/api/username/set', 'username'),
  guestInit: post<[ref?: string, fingerprint?: string]>(
    '/api/guest/init',
    ifFilled('ref'),
    ifFilled('device_fp'),
  ),
  guestGetQuestions: post('/guest-challenge/questions'),
  guestCheckAnswer: post<[questionId: Id, answerId: Id]>(
    '/guest-challenge/check',
    'question_id',
    'answer_id',
  ),
  guestSubmit: post<[score: number, totalQuestions: number, seconds: number]>(
    '/guest-challenge/submit',
    'score',
    'total_questions',
    'time_spent',
  ),
};
