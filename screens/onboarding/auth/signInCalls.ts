import { api } from '@/api/visitor';
import { toMemberText } from '@/member-frame/kit/errorText';
import { UNREACHABLE } from '@/screens/onboarding/texts';
import { auth } from '@/services/auth';
import { messageOf } from '@/utils/failure';
import { isRecord } from '@/utils/json';
import { nameProblem } from '@/utils/nameProblem';
import { nineDigits } from '@/utils/phone';
import { withSpaces } from '@/utils/pluralize';
import { isCode, type Reply, refusalOf } from '@/utils/reply';

export type Tab = 'signup' | 'login';
export type Method = 'phone' | 'email';
export type FieldName = 'name' | 'phone' | 'code' | 'email' | 'password';
export type Form = Readonly<Record<FieldName, string>>;

export interface Problem {
  text: string;
  /** The field with the problem. Undefined if it isn't about a single field. */
  field?: FieldName;
}

/**
 * The result of a press. After 'accepted' and 'unclear', the session shows whether the member is
 * signed in. 'accepted' means that the code or token is used up and must not be sent again.
 */
export type Outcome =
  'signed-in' | 'accepted' | 'unclear' | 'stopped' | { notice: string } | Problem;

export const EXAMPLE_PHONE = '712 345 678';

const NOT_SENT = 'We could not send the code. Try again.';
const WRONG_CODE = 'That code was not right. Try again.';
const codeProblem = (): Problem => ({ text: 'Enter the 6-digit code we sent you.', field: 'code' });
const passwordProblem = (): Problem => ({
  text: 'Choose a password of at least 8 characters.',
  field: 'password',
});

/** Returns why the server refused, in words: the code "no_account" becomes "No account.". */
export function reasonIn(refusal: string, fallback: string): string {
  const reason = withSpaces(refusal);
  return toMemberText(
    refusal,
    isCode(refusal) ? `${reason.charAt(0).toUpperCase()}${reason.slice(1)}.` : fallback,
  );
}

/** Returns the message for a call that threw. */
export function messageFor(error: unknown, fallback: string): string {
  // JavaScript's own message for a lost connection means nothing to members.
  if (error instanceof TypeError || error instanceof SyntaxError) return UNREACHABLE;
  return reasonIn(messageOf(error), fallback);
}

function throwUnreachable(): never {
  throw new Error(UNREACHABLE);
}

/** Returns why the server refused a sign-in call, or undefined if it didn't. */
export function refusalIn(reply: Reply | null, fallback: string): string | undefined {
  // A reply without a result means that the server failed, not that it agreed.
  if (!isRecord(reply)) return UNREACHABLE;
  const refusal = refusalOf(reply);
  return refusal === undefined ? undefined : reasonIn(refusal, fallback);
}

function nameFieldProblem(name: string): Problem | undefined {
  const text = nameProblem(name);
  return text ? { text, field: 'name' } : undefined;
}

export async function sendSmsCode({ phone, name }: Form, tab: Tab): Promise<Outcome> {
  const digits = nineDigits(phone);
  if (!digits) {
    return { text: `Enter your phone number, for example ${EXAMPLE_PHONE}.`, field: 'phone' };
  }
  if (tab === 'signup' && !name.trim()) {
    return { text: 'Enter your name so merchants know who redeemed.', field: 'name' };
  }
  const problem = tab === 'signup' && nameFieldProblem(name);
  if (problem) return problem;
  const refusal = refusalIn(
    await api.sendOtp(`254${digits}`, tab).catch(throwUnreachable),
    NOT_SENT,
  );
  return refusal ? { text: refusal } : { notice: `We sent a 6-digit code to +254 ${digits}.` };
}

export async function checkSmsCode({ phone, name, code }: Form, tab: Tab): Promise<Outcome> {
  if (code.trim().length < 6) return codeProblem();
  const isNew = tab === 'signup';
  const reply = await api
    .verifyOtp(`254${nineDigits(phone)}`, code.trim(), isNew, isNew ? name.trim() : undefined)
    .catch(throwUnreachable);
  return outcomeOf(reply);
}

function outcomeOf(reply: Reply | null): Outcome {
  const refusal = refusalIn(reply, WRONG_CODE);
  if (refusal) return { text: refusal, field: 'code' };
  return reply?.success === true ? 'accepted' : 'unclear';
}

export async function logIn({ email, password }: Form): Promise<Outcome> {
  if (!email.trim()) return { text: 'Enter your email address.', field: 'email' };
  await auth.login(email.trim(), password);
  return 'signed-in';
}

export async function sendEmailCode({ name, email, password }: Form): Promise<Outcome> {
  if (!email.trim()) return { text: 'Enter your email address.', field: 'email' };
  if (password.length < 8) return passwordProblem();
  const problem = nameFieldProblem(name);
  if (problem) return problem;
  const refusal = refusalIn(await api.emailSendCode(email.trim(), 'signup'), NOT_SENT);
  return refusal ? { text: refusal } : { notice: `We sent a 6-digit code to ${email.trim()}.` };
}

/**
 * The last address for which the server may have created an account, although the reply was lost.
 */
let unsureEmail: string | undefined;

/** Call this after the phone has closed the app, as the code may have been checked before that. */
export function markUnsure({ email }: Pick<Form, 'email'>): void {
  unsureEmail = email.trim();
}

export async function checkEmailCode(form: Form): Promise<Outcome> {
  const code = form.code.trim();
  const email = form.email.trim();
  if (code.length < 6) return codeProblem();
  // The password is missing if the phone has closed the app since the code was sent.
  if (form.password.length < 8) return passwordProblem();
  const wasUnsure = unsureEmail === email;
  unsureEmail = email;
  const reply = await api.emailVerify(email, code, {
    password: form.password,
    name: form.name.trim() || undefined,
    purpose: 'signup',
  });
  const outcome = outcomeOf(reply);
  if (refusalOf(reply) === undefined) return outcome;
  // If the code has already created the account, it is used up, so log in instead.
  if (wasUnsure) return logIn(form).catch(() => outcome);
  unsureEmail = undefined;
  return outcome;
}
