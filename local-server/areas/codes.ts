import { area } from '../kernel/area';
import { HOUR } from '../kernel/days';
import { forgetTries, limit } from '../kernel/limits';
import { Refusal } from '../kernel/routes';
import { digest, sixDigits } from '../kernel/secrets';
import type { World } from '../kernel/world';

const LIFE_MS = 10 * 60_000;
const TRIES = 5;
const SENDS = 5;
/** Over all codes of an address, so that nobody gets in by asking for new ones. */
const TRIES_AN_HOUR = 20;

/** What a code was sent for; it opens nothing else. */
type CodePurpose = 'signup' | 'login' | 'delete-account' | `payout of ${number}`;

interface Code {
  digest: string;
  endsAt: number;
  tries: number;
  /** Where it went in place of the address for which it holds. */
  email?: string;
}

declare module '../kernel/world' {
  interface State {
    /** By purpose and address. */
    codes: Record<string, Code>;
  }
}

/** Counts a code for an address, sent or not: who is refused must learn nothing by it. */
export const countCode = (world: World, address: string): void =>
  limit(world, `code for ${address}`, SENDS);

/** Sends six fresh digits to a number ("254…") or an email address; older ones stop working. */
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
  tell(world, email ?? address, `Your Brivano code is ${code}`);
}

/** The same code for a number that gets no SMS, whichever way in it is for. */
export function sendCodeByEmail(world: World, phone: string, email: string): void {
  sendCode(world, 'signup', phone, email);
  const { codes } = world.state;
  const sent = codes[`signup ${phone}`];
  if (sent) codes[`login ${phone}`] = sent;
}

/**
 * A right code is used up by this; a wrong one counts against it. Answers the email address to
 * which it went, if it went to one in place of a phone.
 */
export function spendCode(
  world: World,
  purpose: CodePurpose,
  address: string,
  typed: string,
): string | undefined {
  const { codes } = world.state;
  const key = `${purpose} ${address}`;
  const guesses = `guess at ${address}`;
  limit(world, guesses, TRIES_AN_HOUR, HOUR, 'Too many wrong codes. Try again in an hour.');
  const sent = codes[key];
  if (!sent || sent.endsAt < world.now() || sent.tries >= TRIES) {
    delete codes[key];
    throw new Refusal('That code no longer works. Ask for a new one.');
  }
  if (digest(typed) !== sent.digest) {
    sent.tries += 1;
    throw new Refusal('That code was not right. Try again.');
  }
  forgetTries(world, guesses);
  for (const [known, { digest: same }] of Object.entries(codes)) {
    if (same === sent.digest && known.endsWith(` ${address}`)) delete codes[known];
  }
  return sent.email;
}

/** An SMS or an email, as far as a console goes. */
export function tell(world: World, address: string, words: string): void {
  world.say(
    address.includes('@') ? `Email to ${address}: ${words}` : `SMS to +${address}: ${words}`,
  );
}

export default area({ seed: () => ({ codes: {} }) });
