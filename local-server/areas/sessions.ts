/*
 * Lists a member's open sessions and lets them end the others. Sessions are stored under the
 * digest of their token, so both the list and the single revocation digest the caller's token to
 * recognise the current one. The list turns each stored user agent into readable names through
 * ordered pattern tables. Revoking deletes the entry from the shared account state, and ending all
 * others at once is left to the accounts area.
 */
import { area } from '@/local-server/kernel/area';
import { kenyanClock } from '@/local-server/kernel/days';
import { idParam } from '@/local-server/kernel/params';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { digest } from '@/local-server/kernel/secrets';
import { endOtherSessions } from './accounts';

type Names = readonly (readonly [pattern: RegExp, name: string])[];

/** Many browsers also name others in their user agent, so the first match is the right one. */
const BROWSERS: Names = [
  [/okhttp|brivano/i, 'Brivano app'],
  [/edg/i, 'Edge'],
  [/opr|opera/i, 'Opera'],
  [/samsungbrowser/i, 'Samsung Internet'],
  [/firefox/i, 'Firefox'],
  [/chrome/i, 'Chrome'],
  [/safari/i, 'Safari'],
];
/**
 * Android agents also name Linux, and those of iPhones say “like Mac OS X”, so the more specific
 * systems have to come first.
 */
const SYSTEMS: Names = [
  [/android|okhttp/i, 'Android'],
  [/iphone|ipad/i, 'iOS'],
  [/windows/i, 'Windows'],
  [/mac os/i, 'macOS'],
  [/linux/i, 'Linux'],
];
/**
 * Android phones have “Mobile” in their agent and tablets usually don't, so Android without it
 * counts as a tablet. An iPad may say “Mobile” too and is therefore tested before it.
 */
const TYPES: Names = [
  [/ipad|tablet/i, 'tablet'],
  [/mobile|iphone|okhttp/i, 'mobile'],
  [/android/i, 'tablet'],
  [/windows|mac os|linux/i, 'desktop'],
];

/**
 * Returns the name of the first pattern that matches, or the fallback, for example if the agent is
 * empty.
 */
const nameIn = (names: Names, agent: string, fallback: string): string =>
  names.find(([pattern]) => pattern.test(agent))?.[1] ?? fallback;

const rpcRoutes: RpcRoutes = {
  '/settings/sessions': member(({ world, caller, token }) => {
    const currentKey = digest(token);
    const now = world.now();
    // Expired sessions may still be stored, so they are filtered out here. The current session is
    // sorted to the top, and the others follow by their last use, newest first.
    const ownSessions = Object.entries(world.state.accounts.sessions)
      .filter(([, { userId, endsAt }]) => userId === caller.id && endsAt >= now)
      .sort(([a, one], [b, other]) =>
        a === currentKey || b === currentKey
          ? Number(b === currentKey) - Number(a === currentKey)
          : other.seenAt - one.seenAt,
      );
    return {
      success: true,
      sessions: ownSessions.map(([key, { id, device, address, startedAt, seenAt }]) => ({
        id,
        browser: nameIn(BROWSERS, device, 'Unknown browser'),
        os_name: nameIn(SYSTEMS, device, 'Unknown system'),
        device_type: nameIn(TYPES, device, 'unknown'),
        ip_address: address || 'unknown',
        login_date: kenyanClock(startedAt),
        last_activity: kenyanClock(seenAt),
        is_current: key === currentKey,
      })),
    };
  }),

  '/settings/sessions/revoke': member(({ world, caller, token }, params) => {
    const { sessions } = world.state.accounts;
    const id = idParam(params, 'session_id');
    if (sessions[digest(token)]?.id === id)
      throw new Refusal('This is the session of this phone. Log out to end it.');
    // It is no error if the session has already ended.
    for (const [key, session] of Object.entries(sessions)) {
      // The owner is compared as well as the id, so the id of somebody else's session changes
      // nothing and gets the same reply as an unknown one.
      if (session.id === id && session.userId === caller.id) delete sessions[key];
    }
    return { success: true };
  }),

  '/settings/sessions/revoke-all': member((call) => ({
    success: true,
    revoked: endOtherSessions(call),
  })),
};

export default area({ rpcRoutes });
