/*
 * Suggests, checks and sets the usernames of members. `checkUsername` holds the rules, and both
 * the check and the set route call it, so setting a name doesn't depend on an earlier check. When
 * a name is taken, the refusal carries a free one from `suggestName`.
 */
import { area } from '@/local-server/kernel/area';
import { requiredText, validName } from '@/local-server/kernel/params';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';

const PATTERN = /^[A-Za-z0-9_]{3,20}$/;

/**
 * Ignores case, so “Asha” and “asha” can't both exist. The caller's own name doesn't count, so
 * they can keep it or change its case.
 */
function isTaken(world: World, username: string, caller: Account): boolean {
  const lowercase = username.toLowerCase();
  return world.state.accounts.accounts.some(
    (account) => account.id !== caller.id && account.username.toLowerCase() === lowercase,
  );
}

/** Returns a free username that is similar to a name or to a taken username. */
function suggestName(world: World, name: string, caller: Account): string {
  // “José Otieno” becomes “jose_otieno”: NFD splits the accent from its letter, and the filter
  // drops it. Cutting at 16 leaves room for a number within the 20 allowed characters, and may
  // leave an underscore at the end, which goes last.
  const stem = name
    .normalize('NFD')
    .replace(/[^A-Za-z0-9_ ]/g, '')
    .trim()
    .replace(/\s+/g, '_')
    .toLowerCase()
    .slice(0, 16)
    .replace(/_+$/, '');
  const start = stem.length < 3 ? 'member' : stem;
  // Tries “asha”, “asha2”, “asha3” and so on until one is free.
  for (let index = 1; ; index += 1) {
    const candidate = index === 1 ? start : `${start}${index}`;
    if (!isTaken(world, candidate, caller)) return candidate;
  }
}

/** Throws if this member can't have a username. */
export function checkUsername(world: World, username: string, caller: Account): void {
  const refuse = (words: string, details = {}) => {
    throw new Refusal(words, words, details);
  };
  if (!PATTERN.test(username)) refuse('Use 3–20 characters: letters, numbers and underscore.');
  validName(username);
  if (isTaken(world, username, caller)) {
    refuse(`@${username} is already taken.`, { suggestion: suggestName(world, username, caller) });
  }
}

const rpcRoutes: RpcRoutes = {
  '/api/username/suggest': member(({ world, caller }) =>
    caller.username
      ? { success: true, already_set: true, username: caller.username }
      : { success: true, already_set: false, username: suggestName(world, caller.name, caller) },
  ),

  '/api/username/check': member(({ world, caller }, params) => {
    checkUsername(world, requiredText(params, 'username', 100), caller);
    return { success: true, available: true };
  }),

  '/api/username/set': member(({ world, caller }, params) => {
    const username = requiredText(params, 'username', 100);
    checkUsername(world, username, caller);
    caller.username = username;
    // This is the last step of the sign-up.
    caller.onboarded = true;
    return { success: true, username: caller.username };
  }),
};

export default area({ rpcRoutes });
