import { area } from '@/local-server/kernel/area';
import { HOUR } from '@/local-server/kernel/days';
import { forgetTries, limitTries } from '@/local-server/kernel/limits';
import { Refusal } from '@/local-server/kernel/routes';
import { digest, sixDigits } from '@/local-server/kernel/secrets';
import type { World } from '@/local-server/kernel/world';

const LIFE_MS = 10 * 60_000;
const MAX_TRIES = 5;
const MAX_SENDS = 5;
/** For all codes of an address together, so that asking for new codes gives no more tries. */
const MAX_TRIES_AN_HOUR = 20;

/** What a code was sent for. It works for nothing else. */
type CodePurpose = 'signup' | 'login' | 'delete-account' | `payout of ${number}`;

interface Code {
  digest: string;
  endsAt: number;
  tries: number;
  /** Where the code was sent, if it was sent by email instead of SMS. */
  email?: string;
}

declare module '@/local-server/kernel/world' {
  interface State {
    /** By purpose and address. */
    codes: Record<string, Code>;
  }
}

/**
 * Counts a code for an address, and throws after too many. Call it even if no code is sent, so that
 * the limit doesn't show whether an account exists.
 */
export const countCode = (world: World, address: string): void =>
  limitTries(world, `code for ${address}`, MAX_SENDS);

/**
 * Sends a new code to a phone number ("254…") or an email address. Older codes for the same purpose
 * stop working.
 */
export function sendCode(
  world: World,
  purpose: CodePurpose,
  address: string,
  email?: string,
): void {
  countCode(world, address);
  const code = sixDigits();
  world.state.codes[`${purpose} ${address}`] = {
    digest: digest(code),
    endsAt: world.now() + LIFE_MS,
    tries: 0,
    email,
  };
  sendText(world, email ?? address, `Your Brivano code is ${code}`);
}

/**
 * Sends the code for a phone number by email, for members who get no SMS. It works for signing up
 * and for signing in.
 */
export function sendCodeByEmail(world: World, phone: string, email: string): void {
  sendCode(world, 'signup', phone, email);
  const { codes } = world.state;
  const code = codes[`signup ${phone}`];
  if (code) codes[`login ${phone}`] = code;
}

/**
 * Uses up a code. Throws if it is wrong, and counts that as a try. Returns the email address that
 * the code was sent to, if it was sent by email instead of SMS.
 */
export function spendCode(
  world: World,
  purpose: CodePurpose,
  address: string,
  typedCode: string,
): string | undefined {
  const { codes } = world.state;
  const key = `${purpose} ${address}`;
  const guessKey = `guess at ${address}`;
  limitTries(
    world,
    guessKey,
    MAX_TRIES_AN_HOUR,
    HOUR,
    'Too many wrong codes. Try again in an hour.',
  );
  const code = codes[key];
  if (!code || code.endsAt < world.now() || code.tries >= MAX_TRIES) {
    delete codes[key];
    throw new Refusal('That code no longer works. Ask for a new one.');
  }
  if (digest(typedCode) !== code.digest) {
    code.tries += 1;
    throw new Refusal('That code was not right. Try again.');
  }
  forgetTries(world, guessKey);
  for (const [otherKey, { digest: otherDigest }] of Object.entries(codes)) {
    if (otherDigest === code.digest && otherKey.endsWith(` ${address}`)) delete codes[otherKey];
  }
  return code.email;
}

/** Prints an SMS or an email in the console instead of sending it. */
export function sendText(world: World, address: string, message: string): void {
  world.print(
    address.includes('@') ? `Email to ${address}: ${message}` : `SMS to +${address}: ${message}`,
  );
}

export default area({ seed: () => ({ codes: {} }) });
