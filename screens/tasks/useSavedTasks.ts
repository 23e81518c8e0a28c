import { useState } from 'react';
import { api } from '@/api/backend';
import { showFailure } from '@/member-frame/kit/showFailure';
import { useOptimisticChanges } from '@/member-frame/kit/useOptimisticChanges';
import { mayBeDone } from '@/utils/failure';
import { firstPresent } from '@/utils/json';
import { throwIfRefused } from '@/utils/reply';

interface Saveable {
  id: number;
  saved: boolean;
}

interface SavedTasks {
  isSaved: (task: Saveable) => boolean;
  toggleSaved: (task: Saveable) => void;
}

/** Saves tasks for later. The server toggles the state, so use the one in its reply. */
export function useSavedTasks(): SavedTasks {
  const [savedById, setSavedById] = useState<ReadonlyMap<number, boolean>>(new Map());
  const { pendingValueOf, change } = useOptimisticChanges<boolean>(async (id, willSave) => {
    try {
      const reply = throwIfRefused(await api.saveTask(id));
      const isNowSaved = Boolean(firstPresent(reply.saved, willSave));
      setSavedById((previous) => new Map(previous).set(Number(id), isNowSaved));
    } catch (error) {
      // The server may have toggled it anyway, so use the state from the page's next load.
      if (mayBeDone(error))
        setSavedById((previous) => new Map([...previous].filter(([savedId]) => savedId !== id)));
      showFailure('Could not save', error, 'That did not reach the server. Try again.');
    }
  });
  const isSaved = ({ id, saved }: Saveable) => pendingValueOf(id) ?? savedById.get(id) ?? saved;
  return { isSaved, toggleSaved: (task) => void change(task.id, !isSaved(task)) };
}
