import { useRef, useState } from 'react';
import { socialRepository } from '@/member-frame/data/social';
import { showFailure } from '@/member-frame/kit/showFailure';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { pageCache } from '@/services/pageCache';
import { CHECK_CONNECTION, messageOf } from '@/utils/failure';
import type { SavedRef } from './cards';

interface Removal {
  /** The key of the removed card. */
  key: string;
  saves: SavedRef[];
  label: string;
}

const UNDO_MS = 5_000;

const setSaved = (saves: SavedRef[], isSaved: boolean) =>
  Promise.all(saves.map(({ kind, id }) => socialRepository.setSaved(kind, id, isSaved)));

/** Removes saved items. They disappear at once, and the member can undo it for a few seconds. */
export function useRemovals() {
  const [removedKeys, setRemovedKeys] = useState<ReadonlySet<string>>(new Set());
  const [lastRemoval, setLastRemoval] = useState<Removal>();
  const lastRequest = useRef<Promise<unknown>>(undefined);
  useEffectWhen(lastRemoval, () => setLastRemoval(undefined), UNDO_MS);

  const restore = (key: string) =>
    setRemovedKeys((keys) => new Set([...keys].filter((other) => other !== key)));

  async function remove(removal: Removal): Promise<void> {
    const { key, saves } = removal;
    setRemovedKeys((keys) => new Set(keys).add(key));
    setLastRemoval(removal);
    try {
      const request = setSaved(saves, false);
      lastRequest.current = request.catch(() => undefined);
      await request;
      pageCache.clear();
    } catch (error) {
      restore(key);
      // The "Undo" bar may be for another item now.
      setLastRemoval((current) => (current === removal ? undefined : current));
      showFailure('Could not remove', error, CHECK_CONNECTION);
    }
  }

  async function undo(): Promise<void> {
    if (!lastRemoval) return;
    setLastRemoval(undefined);
    // Wait for the removal. Otherwise the server might get it after this change.
    await lastRequest.current;
    try {
      await setSaved(lastRemoval.saves, true);
      pageCache.clear();
      restore(lastRemoval.key);
    } catch (error) {
      const isGone = messageOf(error) === 'not_found';
      const reason = isGone ? 'That is no longer available.' : CHECK_CONNECTION;
      showFailure('Could not restore', error, reason);
    }
  }
  return { removedKeys, lastRemoval, remove, undo, forget: () => setRemovedKeys(new Set()) };
}
