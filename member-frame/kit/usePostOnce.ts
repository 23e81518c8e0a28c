import { useLasting } from './useLasting';

const unsure = (what: string) =>
  `We lost the connection and can’t tell yet whether your ${what} was posted. Try again in a moment: it won’t be posted twice.`;

interface Posted {
  id: number;
  name: string;
}

/**
 * Posts what a form holds. `kind` says what, and `what` in the member's words; `list` gives all that
 * the member posted. Hands back what was posted: after a lost answer that can be the one before.
 */
export function usePostOnce<Draft extends { name: string }>(
  kind: string,
  send: (draft: Draft) => Promise<unknown>,
  list: () => Promise<readonly Posted[]>,
  what = 'task',
): (draft: Draft) => Promise<Draft> {
  const posting = useLasting<Draft, Draft, Posted>({
    kind: `post ${kind}`,
    send: async (draft) => {
      await send(draft);
      return draft;
    },
    list,
    find: (draft, fresh) => (fresh.some(({ name }) => name === draft.name) ? draft : undefined),
    unsure: unsure(what),
  });
  return posting.send;
}
