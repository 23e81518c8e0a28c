/*
 * Issues chat tokens and turns them back into accounts. Both directions share
 * `world.state.chat.tokens`, which is keyed by the digest of a token, and each entry also names
 * its session by digest, so that the end of a session ends the token too.
 */
import { accountById } from '@/local-server/areas/accounts';
import { digest, newToken } from '@/local-server/kernel/secrets';
import type { Account, World } from '@/local-server/kernel/world';

const TOKEN_SECONDS = 24 * 3600;

/**
 * Returns a token for the chat service. It is valid for a day, but never longer than the member's
 * session.
 */
export function mintToken(world: World, account: Account, sessionToken: string) {
  const { tokens } = world.state.chat;
  const now = world.now();
  for (const [key, entry] of Object.entries(tokens)) if (entry.endsAt < now) delete tokens[key];
  const token = newToken();
  const endsAt = now + TOKEN_SECONDS * 1000;
  tokens[digest(token)] = { userId: account.id, session: digest(sessionToken), endsAt };
  return { chat_token: token, user_id: account.id, expires_in: TOKEN_SECONDS };
}

export function chatCaller(world: World, token: string): Account | undefined {
  const entry = world.state.chat.tokens[digest(token)];
  const now = world.now();
  if (!entry || entry.endsAt < now) return undefined;
  // The token's own `endsAt` is not shortened to fit the session, so the session has to be checked
  // here.
  const session = world.state.accounts.sessions[entry.session];
  if (!session || session.endsAt < now) return undefined;
  return accountById(world, entry.userId);
}
