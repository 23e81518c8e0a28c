import { type Id, ifFilled, ifNotGiven, orDefault, quickPost, readRoute } from './route';

/** Sign-in by code or by another account, sign-up, credentials and guest play. */
export const signIn = {
  forgotPassword: quickPost<[identifier: string]>('/api/auth/forgot-password', 'identifier'),
  requestEmailVerify: quickPost('/api/auth/request-email-verify'),
  sendOtp: quickPost<[phone: string, purpose?: string]>(
    '/api/otp/send',
    'phone',
    ifNotGiven('purpose', 'signup'),
  ),
  sendOtpToEmail: quickPost<[phone: string, email: string]>(
    '/api/otp/send-email',
    'phone',
    'email',
  ),
  emailSendCode: quickPost<[email: string, purpose?: string]>(
    '/api/auth/email/send-code',
    'email',
    ifNotGiven('purpose', 'signup'),
  ),
  bazeloStart: quickPost<[native: boolean, returnTo?: string]>(
    '/api/auth/bazelo-start',
    'native',
    ifNotGiven('return_to', ''),
  ),
  setCredentials: quickPost<[email: string, password: string, userId?: Id]>(
    '/api/onboarding/set-credentials',
    'email',
    'password',
    orDefault('user_id', 0),
  ),
  usernameSuggest: readRoute('/api/username/suggest'),
  usernameCheck: readRoute<[username: string]>('/api/username/check', 'username'),
  usernameSet: quickPost<[username: string]>('/api/username/set', 'username'),
  guestInit: quickPost<[ref?: string, fingerprint?: string]>(
    '/api/guest/init',
    ifFilled('ref'),
    ifFilled('device_fp'),
  ),
  guestGetQuestions: readRoute('/guest-challenge/questions'),
  guestCheckAnswer: readRoute<[questionId: Id, answerId: Id]>(
    '/guest-challenge/check',
    'question_id',
    'answer_id',
  ),
  guestSubmit: quickPost<[score: number, totalQuestions: number, seconds: number]>(
    '/guest-challenge/submit',
    'score',
    'total_questions',
    'time_spent',
  ),
};
