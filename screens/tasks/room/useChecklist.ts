import { useRef, useState } from 'react';
import { readTodos, saveTodos, type TaskTodo } from '../../../member-frame/data/tasks/room';
import { type AsyncState, useAsync } from '../../../member-frame/kit/useAsync';
import { text } from '../../../utils/json';

type Change = (items: readonly TaskTodo[]) => readonly TaskTodo[];

export interface Checklist {
  items: readonly TaskTodo[];
  load: AsyncState<unknown>;
  /** The message if something could not be loaded or saved. */
  problem: string | undefined;
  tick: (todo: TaskTodo) => void;
  add: (text: string) => void;
}

const UNREAD = 'Your saved checklist could not be loaded. Pull down to try again.';
const UNSAVED = 'Your last changes are not saved yet. We will save them with your next change.';

/**
 * Holds the member's checklist. The server always stores the whole list, so nothing is saved until
 * the stored one has loaded. Only one save runs at a time.
 */
export function useChecklist(taskId: number, instructions: unknown[]): Checklist {
  const [items, setItems] = useState<readonly TaskTodo[]>();
  const [problem, setProblem] = useState<string>();
  const work = useRef({ changes: 0, waiting: [] as Change[], saving: false, unsaved: false });
  const newest = useRef<readonly TaskTodo[]>(undefined);
  const seeds = instructions.map((line, index) => ({
    id: index + 1,
    text: text(line),
    done: false,
  }));
  const orSeeds = (list: readonly TaskTodo[]) => (list.length > 0 ? list : seeds);

  function show(list: readonly TaskTodo[]): void {
    newest.current = list;
    setItems(list);
  }

  const load = useAsync(async () => {
    const { changes } = work.current;
    try {
      const todos = await readTodos(taskId);
      // The member has changed the list since this request started.
      if (changes !== work.current.changes || work.current.unsaved) return;
      newest.current = todos;
      setItems(todos);
      setProblem(undefined);
    } catch {
      if (!newest.current) setProblem(UNREAD);
    }
  }, [taskId]);

  function change(next: Change): void {
    const state = work.current;
    state.changes += 1;
    state.unsaved = true;
    if (newest.current) show(next(orSeeds(newest.current)));
    else state.waiting.push(next);
    void save();
  }

  async function save(): Promise<void> {
    const state = work.current;
    if (state.saving) return;
    state.saving = true;
    try {
      while (state.unsaved) {
        if (!newest.current) {
          const todos = orSeeds(await readTodos(taskId));
          show(state.waiting.reduce((list, next) => next(list), todos));
          state.waiting = [];
        }
        state.unsaved = false;
        await saveTodos(taskId, newest.current ?? []);
      }
      setProblem(undefined);
    } catch {
      state.unsaved = true;
      setProblem(UNSAVED);
    } finally {
      state.saving = false;
    }
  }

  return {
    items: items ? orSeeds(items) : [],
    load,
    problem,
    tick: ({ id, done }) =>
      change((list) => list.map((todo) => (todo.id === id ? { ...todo, done: !done } : todo))),
    add: (words) => {
      const todo = { id: Date.now(), text: words, done: false };
      change((list) => [...list, todo]);
    },
  };
}
