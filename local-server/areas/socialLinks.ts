import { area } from '@/local-server/kernel/area';
import { textParam } from '@/local-server/kernel/params';
import { member, Refusal } from '@/local-server/kernel/routes';
import type { Account } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';

/** The profile fields with links to the member's social networks. */
const LINK_FIELDS = ['tiktok', 'instagram', 'x', 'facebook', 'youtube', 'linkedin'].map(
  (network) => `social_${network}`,
);

/**
 * Returns whether an entry is a username or a web address. Other members open it, so other kinds of
 * address, such as "javascript:", are not safe.
 */
const isSafe = (entry: string): boolean => /^https?:\/\//i.test(entry) || !/^[\w+.-]+:/.test(entry);

export function linkParam(params: Wire, name: string): string {
  const entry = textParam(params, name, MAX_LENGTHS.link);
  if (!isSafe(entry)) throw new Refusal('Enter a username, or a link that begins with https://');
  return entry;
}

/** Returns the links as the member entered them. */
export const linksOf = ({ profile }: Account) =>
  Object.fromEntries(LINK_FIELDS.map((name) => [name, profile[name] ?? '']));

export default area({
  rpcRoutes: {
    '/api/social-profile': member(({ caller }) => ({
      success: true,
      ...linksOf(caller),
    })),

    '/api/social-profile/save': member(({ caller }, params) => {
      const names = LINK_FIELDS.filter((name) => name in params);
      const links = names.map((name) => [name, linkParam(params, name)]);
      Object.assign(caller.profile, Object.fromEntries(links));
      return { success: true };
    }),
  },
});
