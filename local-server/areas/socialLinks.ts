import type { Wire } from '../../utils/json';
import { LONGEST } from '../../utils/longest';
import { area } from '../kernel/area';
import { textParam } from '../kernel/params';
import { member, Refusal } from '../kernel/routes';
import type { Account } from '../kernel/world';

/** They stand in the member's profile, beside what else they told about themselves. */
const LINKS = ['tiktok', 'instagram', 'x', 'facebook', 'youtube', 'linkedin'].map(
  (network) => `social_${network}`,
);

/** A handle or a web address: others open it, and any other address could do something to them. */
const isSafe = (entry: string): boolean => /^https?:\/\//i.test(entry) || !/^[\w+.-]+:/.test(entry);

export function linkParam(params: Wire, name: string): string {
  const entry = textParam(params, name, LONGEST.link);
  if (!isSafe(entry)) throw new Refusal('Enter a username, or a link that begins with https://');
  return entry;
}

/** As the member entered them, for all who may open their page. */
export const linksOf = ({ profile }: Account) =>
  Object.fromEntries(LINKS.map((name) => [name, profile[name] ?? '']));

export default area({
  routes: {
    '/api/social-profile': member(({ caller }) => ({
      success: true,
      ...linksOf(caller),
    })),

    '/api/social-profile/save': member(({ caller }, params) => {
      const sent = LINKS.filter((name) => name in params);
      const told = sent.map((name) => [name, linkParam(params, name)]);
      Object.assign(caller.profile, Object.fromEntries(told));
      return { success: true };
    }),
  },
});
