import { useRef, useState } from 'react';
import { socialRepository } from '../../../member-frame/data/social';
import { showFailure } from '../../../member-frame/kit/showFailure';
import { useEffectWhen } from '../../../member-frame/kit/useEffectWhen';
import { pageCache } from '../../../services/pageCache';
import { CHECK_CONNECTION, messageOf } from '../../../utils/failure';
import type { Save } from './cards';

interface Removal {
  /** The key of the removed card. */
  key: string;
  saves: Save[];
  label: string;
}

const UNDO_MS = 5_000;

const setSaved = (saves: Save[], isSaved: boolean) =>
  Promise.all(saves.map(({ kind, id }) => socialRepository.setSaved(kind, id, isSaved)));

/** Removes saved items. They disappear at once, and the member can undo it for a few seconds. */
export function useRemovals() {
  const [removed, setRemoved] = useState<ReadonlySet<string>>(new Set());
  const [last, setLast] = useState<Removal>();
  const lastRequest = useRef<Promise<unknown>>(undefined);
  useEffectWhen(last, () => setLast(undefined), UNDO_MS);

  const bringBack = (key: string) =>
    setRemoved((keys) => new Set([...keys].filter((other) => other !== key)));

  async function remove(removal: Removal): Promise<void> {
    const { key, saves } = removal;
    setRemoved((keys) => new Set(keys).add(key));
    setLast(removal);
    try {
      const request = setSaved(saves, false);
      lastRequest.current = request.catch(() => undefined);
      await request;
      pageCache.clear();
    } catch (error) {
      bringBack(key);
      // The "Undo" bar may be for another item now.
      setLast((current) => (current === removal ? undefined : current));
      showFailure('Could not remove', error, CHECK_CONNECTION);
    }
  }

  async function undo(): Promise<void> {
    if (!last) return;
    setLast(undefined);
    // Wait for the removal. Otherwise the server might get it after this change.
    await lastRequest.current;
    try {
      await setSaved(last.saves, true);
      pageCache.clear();
      bringBack(last.key);
    } catch (error) {
      const isGone = messageOf(error) === 'not_found';
      const why = isGone ? 'That is no longer available.' : CHECK_CONNECTION;
      showFailure('Could not restore', error, why);
    }
  }
  return { removed, last, remove, undo, forget: () => setRemoved(new Set()) };
}
