import { accountById, accountByLogin } from '@/local-server/areas/accounts';
import { digest, newToken } from '@/local-server/kernel/secrets';
import type { Account, World } from '@/local-server/kernel/world';

const GRANT_MS = 5 * 60_000;

interface Person {
  name: string;
  email: string;
}

/**
 * The other services. Their accounts exist only here, so that nobody has to type a real password.
 */
export const PROVIDERS = {
  google: {
    id: 1,
    name: 'Google',
    consent: '/o/oauth2/auth',
    people: [
      { name: 'Zawadi Njoroge', email: 'zawadi@example.com' },
      { name: 'Kevin Kiplagat', email: 'kevin@example.com' },
    ],
  },
  bazelo: {
    id: 2,
    name: 'Bazelo',
    consent: '/bazelo/authorize',
    people: [{ name: 'Baraka Fresh Produce', email: 'baraka@example.com' }],
  },
} satisfies Record<string, { id: number; name: string; consent: string; people: Person[] }>;

export type Provider = keyof typeof PROVIDERS;

declare module '@/local-server/kernel/world' {
  interface State {
    /** Keyed by the digest of the token that the browser brings back. */
    grants: Record<string, Person & { provider: Provider; endsAt: number }>;
    /** The outside accounts with which members sign in. */
    links: { userId: number; provider: Provider; email: string }[];
  }
}

/** Returns a token that the browser brings back from another service. */
export function createGrant(world: World, provider: Provider, { name, email }: Person): string {
  const token = newToken();
  const endsAt = world.now() + GRANT_MS;
  world.state.grants[digest(token)] = { provider, name, email, endsAt };
  return token;
}

/** Returns the person for whom another service made this token. It only works once. */
export function spendGrant(world: World, provider: Provider, token: string): Person | undefined {
  const key = digest(token);
  const person = world.state.grants[key];
  if (person?.provider !== provider || person.endsAt < world.now()) return undefined;
  delete world.state.grants[key];
  return person;
}

const findLink = ({ state }: World, provider: Provider, email: string) =>
  state.links.find((one) => one.provider === provider && one.email === email);

/** Returns the member who signs in with an outside account. */
export function accountFor(world: World, provider: Provider, email: string): Account | undefined {
  const link = findLink(world, provider, email);
  return link ? accountById(world, link.userId) : accountByLogin(world, email);
}

/**
 * Returns whether an account has this address without having confirmed it. Anyone can enter
 * somebody else's address, so the real owner must not end up in that account.
 */
export const isUnconfirmed = (world: World, provider: Provider, { email }: Person): boolean =>
  !findLink(world, provider, email) && accountByLogin(world, email)?.emailVerified === false;
