/*
 * Wraps a list in a screen with a back button: the screen itself doesn't scroll, so the list does,
 * and each row is keyed by its numeric `id`.
 */
import type { ReactNode } from 'react';
import { Screen } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import type { AsyncState } from '@/member-frame/kit/useAsync';

interface QueuePageProps<Row> {
  load: AsyncState<unknown>;
  /**
   * Passed apart from `load`, whose data has no known type here, so callers pick the rows out
   * themselves.
   */
  rows: readonly Row[] | undefined;
  onBack: () => void;
  head: ReactNode;
  /** Shown if the queue is empty. */
  empty: string;
  children: (row: Row) => ReactNode;
}

/** A queue of entries that staff have to decide. */
export function QueuePage<Row extends { id: number }>(props: QueuePageProps<Row>) {
  const { load, rows, onBack, head, empty, children } = props;
  return (
    <Screen scroll={false} onBack={onBack}>
      <List
        load={load}
        rows={rows}
        keyOf={({ id }) => id}
        header={head}
        empty={{ icon: 'checkmark-done-outline', title: empty }}
      >
        {children}
      </List>
    </Screen>
  );
}
