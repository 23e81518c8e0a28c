/*
 * Loads a task's to-dos, shows the member's changes at once and saves them in the background. Each
 * change goes through change(), which updates the list, or queues the change if there is no list
 * yet, and then calls save(). The list is held twice: in state for drawing, and in a ref so that
 * async code reads the newest one.
 */
import { useRef, useState } from 'react';
import { readTodos, saveTodos, type TaskTodo } from '@/member-frame/data/tasks/room';
import { type AsyncState, useAsync } from '@/member-frame/kit/useAsync';
import { text } from '@/utils/json';

type Change = (items: readonly TaskTodo[]) => readonly TaskTodo[];

export interface Checklist {
  /** Undefined until they are loaded. */
  items: readonly TaskTodo[] | undefined;
  load: AsyncState<unknown>;
  /** The message if something could not be loaded or saved. */
  problem: string | undefined;
  toggleTodo: (todo: TaskTodo) => void;
  addTodo: (text: string) => void;
}

const LOAD_FAILED = 'Your saved checklist could not be loaded. Pull down to try again.';
const SAVE_FAILED = 'Your last changes are not saved yet. We will save them with your next change.';

/**
 * Holds the member's checklist. The server always stores the whole list, so nothing is saved until
 * the stored one has loaded. Only one save runs at a time.
 */
export function useChecklist(taskId: number, instructions: unknown[]): Checklist {
  const [items, setItems] = useState<readonly TaskTodo[]>();
  const [problem, setProblem] = useState<string>();
  const saveState = useRef({
    changeCount: 0,
    waitingChanges: [] as Change[],
    isSaving: false,
    hasUnsavedChanges: false,
  });
  const latestItems = useRef<readonly TaskTodo[]>(undefined);
  // Shown while the stored list is empty. The first change builds on these, so it saves them too.
  const defaultTodos = instructions.map((line, index) => ({
    id: index + 1,
    text: text(line),
    done: false,
  }));
  const orDefaults = (list: readonly TaskTodo[]) => (list.length > 0 ? list : defaultTodos);

  function showItems(list: readonly TaskTodo[]): void {
    latestItems.current = list;
    setItems(list);
  }

  const load = useAsync(async () => {
    const state = saveState.current;
    const { changeCount } = state;
    try {
      const todos = await readTodos(taskId);
      // The member has changed the list since this request started.
      if (changeCount !== state.changeCount || state.hasUnsavedChanges) return;
      latestItems.current = todos;
      setItems(todos);
      setProblem(undefined);
    } catch {
      // A failed reload stays silent if a list is already on screen.
      if (!latestItems.current) setProblem(LOAD_FAILED);
    }
  }, [taskId]);

  function change(update: Change): void {
    const state = saveState.current;
    state.changeCount += 1;
    state.hasUnsavedChanges = true;
    if (latestItems.current) showItems(update(orDefaults(latestItems.current)));
    else state.waitingChanges.push(update);
    void save();
  }

  async function save(): Promise<void> {
    const state = saveState.current;
    // The running save will pick up this change, because its loop tests hasUnsavedChanges again.
    if (state.isSaving) return;
    state.isSaving = true;
    try {
      while (state.hasUnsavedChanges) {
        if (!latestItems.current) {
          const todos = orDefaults(await readTodos(taskId));
          showItems(state.waitingChanges.reduce((list, update) => update(list), todos));
          state.waitingChanges = [];
        }
        // Cleared before the request, so that a change made while it runs sets it again and causes
        // another round.
        state.hasUnsavedChanges = false;
        await saveTodos(taskId, latestItems.current ?? []);
      }
      setProblem(undefined);
    } catch {
      // Makes the next change retry, and keeps a reload from replacing the unsaved list.
      state.hasUnsavedChanges = true;
      setProblem(SAVE_FAILED);
    } finally {
      state.isSaving = false;
    }
  }

  return {
    items: items && orDefaults(items),
    load,
    problem,
    // Sets the opposite of what the member saw, so a repeated tap on the same drawn row has the
    // same result.
    toggleTodo: ({ id, done }) =>
      change((list) => list.map((todo) => (todo.id === id ? { ...todo, done: !done } : todo))),
    addTodo: (newText) => {
      const todo = { id: Date.now(), text: newText, done: false };
      change((list) => [...list, todo]);
    },
  };
}
