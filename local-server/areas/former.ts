import { area } from '@/local-server/kernel/area';
import { digest } from '@/local-server/kernel/secrets';
import type { Account, World } from '@/local-server/kernel/world';

declare module '@/local-server/kernel/world' {
  interface State {
    /**
     * The phone numbers and email addresses of deleted accounts, as digests. Each value is the time
     * when the member's self-exclusion ends, or 0.
     */
    former: Record<string, number>;
  }
}

const keysOf = ({ phone, email }: Account): string[] => [phone, email].filter(Boolean).map(digest);

export function rememberFormer({ state }: World, account: Account): void {
  for (const key of keysOf(account)) state.former[key] = state.exclusions[account.id] ?? 0;
}

/** Returns whether a new account belongs to somebody who has deleted one. */
export const isReturning = ({ state }: World, account: Account): boolean =>
  keysOf(account).some((key) => key in state.former);

/** Applies the self-exclusion of a deleted account to the member's new one. */
export function excludeAgain({ state }: World, account: Account): void {
  const until = Math.max(0, ...keysOf(account).map((key) => state.former[key] ?? 0));
  if (until > 0) state.exclusions[account.id] = until;
}

export default area({ seed: () => ({ former: {} }) });
