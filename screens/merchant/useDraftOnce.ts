import { useRef } from 'react';
import { mayBeDone } from '../../utils/failure';

interface Steps<Draft, Saved> {
  /** Without an id it makes a new one. */
  save: (id: number | undefined, draft: Draft) => Promise<Saved>;
  /** The id of what was made from this draft, if it was. */
  find: (draft: Draft) => Promise<number | undefined>;
}

/**
 * Saves something that members don't see yet. The first save makes a draft on the server: when its
 * answer was lost, the next one looks for that draft and goes on with it.
 */
export function useDraftOnce<Draft, Saved extends { id: number }>(
  knownId: number | undefined,
  { save, find }: Steps<Draft, Saved>,
) {
  const id = useRef(knownId);
  const lost = useRef<Draft>(undefined);

  return async (draft: Draft): Promise<Saved> => {
    id.current ??= lost.current && (await find(lost.current));
    const isNew = id.current === undefined;
    try {
      const saved = await save(id.current, draft);
      id.current = saved.id;
      return saved;
    } catch (error) {
      if (isNew && mayBeDone(error)) lost.current = draft;
      throw error;
    }
  };
}
