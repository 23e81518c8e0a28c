import { useState } from 'react';
import { api } from '../../api/backend';
import { showFailure } from '../../member-frame/kit/showFailure';
import { useOptimisticChanges } from '../../member-frame/kit/useOptimisticChanges';
import { mayBeDone } from '../../utils/failure';
import { firstPresent } from '../../utils/json';
import { throwIfRefused } from '../../utils/reply';

interface Saveable {
  id: number;
  saved: boolean;
}

interface SavedTasks {
  isSaved: (task: Saveable) => boolean;
  toggle: (task: Saveable) => void;
}

/** Saves tasks for later. The server toggles the state, so use the one in its reply. */
export function useSavedTasks(): SavedTasks {
  const [marks, setMarks] = useState<ReadonlyMap<number, boolean>>(new Map());
  const { changing, change } = useOptimisticChanges<boolean>(async (id, willSave) => {
    try {
      const reply = throwIfRefused(await api.saveTask(id));
      const saved = Boolean(firstPresent(reply.saved, willSave));
      setMarks((previous) => new Map(previous).set(Number(id), saved));
    } catch (error) {
      // The server may have toggled it anyway, so use the state from the page's next load.
      if (mayBeDone(error))
        setMarks((previous) => new Map([...previous].filter(([other]) => other !== id)));
      showFailure('Could not save', error, 'That did not reach the server. Try again.');
    }
  });
  const isSaved = ({ id, saved }: Saveable) => changing(id) ?? marks.get(id) ?? saved;
  return { isSaved, toggle: (task) => void change(task.id, !isSaved(task)) };
}
