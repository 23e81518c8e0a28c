import { digest, newToken } from '../../kernel/secrets';
import type { Account, World } from '../../kernel/world';
import { accountById, accountByLogin } from '../accounts';

const GRANT_MS = 5 * 60_000;

interface Person {
  name: string;
  email: string;
}

/** The other services, and the accounts that exist there alone, so nobody's password is passed by. */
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

declare module '../../kernel/world' {
  interface State {
    /** By the digest of the token that the browser carries back. */
    grants: Record<string, Person & { provider: Provider; endsAt: number }>;
    /** The outside accounts with which a member signs in. */
    links: { userId: number; provider: Provider; email: string }[];
  }
}

/** What the browser carries back from another service. */
export function grant(world: World, provider: Provider, { name, email }: Person): string {
  const token = newToken();
  const endsAt = world.now() + GRANT_MS;
  world.state.grants[digest(token)] = { provider, name, email, endsAt };
  return token;
}

/** The person whom another service vouched for; a token is good for one question. */
export function granted(world: World, provider: Provider, token: string): Person | undefined {
  const key = digest(token);
  const found = world.state.grants[key];
  if (found?.provider !== provider || found.endsAt < world.now()) return undefined;
  delete world.state.grants[key];
  return found;
}

const linkTo = ({ state }: World, provider: Provider, email: string) =>
  state.links.find((one) => one.provider === provider && one.email === email);

/** The member who signs in with an outside account. */
export function openedBy(world: World, provider: Provider, email: string): Account | undefined {
  const link = linkTo(world, provider, email);
  return link ? accountById(world, link.userId) : accountByLogin(world, email);
}

/** Anybody can give an address that isn't theirs: it opens their account to nobody. */
export const isClaimed = (world: World, provider: Provider, { email }: Person): boolean =>
  !linkTo(world, provider, email) && accountByLogin(world, email)?.emailVerified === false;
