/*
 * Shows open tasks as a searchable list with tier and sort chips. Typed text stays local until it
 * is submitted or a tier chip is pressed, and then becomes part of the applied filter, whose
 * change makes the cached read run with new arguments. The result goes through sortTasks on its
 * way to the list, so another sort order needs no request. Opening a task is left to the parent
 * through onOpen.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { type FeedTask, readFeed } from '@/member-frame/data/tasks/market';
import { Button, Chip, SearchField } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { Strip } from '@/member-frame/kit/Strip';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { useSavedTasks } from '@/screens/tasks/useSavedTasks';
import { space, type } from '@/theme/tokens';
import { FeedCard } from './FeedCard';

/**
 * The keys become chips in the order written here and also form the Sort type. A key added here
 * needs its own case in sortTasks, which treats anything but 'feed' and 'pay_high' as lowest pay
 * first.
 */
const SORTS = {
  feed: 'Relevant',
  pay_high: 'Pay: high first',
  pay_low: 'Pay: low first',
} as const;

type Sort = keyof typeof SORTS;

/**
 * An empty tier means "All" and an empty search means no search; isFiltered relies on both being
 * empty strings.
 */
const NO_FILTER = { tier: '', search: '' };

/** Lists open tasks. The server searches and filters, and the app only sorts. */
export function FeedTab({ onOpen }: { onOpen: (taskId: number) => void }) {
  // Can differ from the applied query while the member is still typing.
  const [searchText, setSearchText] = useState('');
  /** What the list was loaded for. */
  const [{ tier, search: query }, setFilter] = useState(NO_FILTER);
  const [sort, setSort] = useState<Sort>('feed');
  const load = useCached('find-work', () => readFeed(tier, query), [tier, query]);
  const savedTasks = useSavedTasks();
  // Remembers the last tiers received, so the chips stay in place while load.data is undefined
  // during another load.
  const tiers = useLastDefined(load.data?.tiers) ?? [];
  const { tasks = [], total = 0 } = load.data ?? {};

  // Submitting the same words again leaves the filter's values as they were, so the read has to be
  // repeated explicitly. New words go into the filter, and the changed dependency does the rest.
  const searchFor = (newQuery: string) => {
    if (newQuery === query) load.reload();
    else setFilter({ tier, search: newQuery });
  };
  // Pressing the selected tier returns to "All". The text in the field is applied too, even if it
  // was never submitted.
  const chooseTier = (key: string) =>
    setFilter({ tier: key === tier ? '' : key, search: searchText });
  // Both states must be reset: clearing the filter alone would leave the old words in the field.
  const clearFilters = () => {
    setSearchText('');
    setFilter(NO_FILTER);
  };
  const isFiltered = query !== '' || tier !== '';
  return (
    <List
      load={load}
      rows={load.data && sortTasks(tasks, sort)}
      keyOf={({ id }) => id}
      header={
        <>
          <SearchField
            value={searchText}
            onChange={(newText) => {
              setSearchText(newText);
              // Emptying the field ends an applied search at once, without a submit. The check on
              // query avoids a pointless reload when nothing was applied.
              if (newText === '' && query !== '') searchFor('');
            }}
            placeholder="Search tasks"
            onSubmit={() => searchFor(searchText)}
          />
          <Strip gap={0} gutter={0} style={styles.strip}>
            <Chip label="All" selected={tier === ''} onPress={() => chooseTier('')} />
            {tiers.map(({ key, count }) => (
              <Chip
                key={key}
                label={`${key} · ${count}`}
                selected={key === tier}
                onPress={() => chooseTier(key)}
              />
            ))}
          </Strip>
          <Strip gap={0} gutter={0} style={styles.strip}>
            {(Object.keys(SORTS) as Sort[]).map((key) => (
              <Chip
                key={key}
                label={SORTS[key]}
                selected={key === sort}
                onPress={() => setSort(key)}
              />
            ))}
          </Strip>
          {sort !== 'feed' && (
            <Text style={type.small}>
              {`Sorting the ${tasks.length} tasks loaded, not all ${total}.`}
            </Text>
          )}
          {load.data && !load.loading && (
            <Text style={[type.small, styles.count]}>
              {`${total} open ${total === 1 ? 'task' : 'tasks'}`}
              {tier && ` in ${tier}`}
              {query && ` matching “${query}”`}
            </Text>
          )}
        </>
      }
      empty={{
        icon: 'briefcase-outline',
        title: 'Nothing matches',
        hint: isFiltered
          ? 'No open task matches that. Clear the search and filters to see everything.'
          : 'There are no open tasks right now.',
        action: isFiltered && (
          <Button title="Clear search and filters" variant="secondary" onPress={clearFilters} />
        ),
      }}
    >
      {(task) => (
        <FeedCard
          task={task}
          isSaved={savedTasks.isSaved(task)}
          onSave={() => savedTasks.toggleSaved(task)}
          onPress={() => onOpen(task.id)}
        />
      )}
    </List>
  );
}

function sortTasks(tasks: readonly FeedTask[], sort: Sort): readonly FeedTask[] {
  if (sort === 'feed') return tasks;
  const direction = sort === 'pay_high' ? -1 : 1;
  // Sorts a copy, because sort works in place and would reorder the loaded data that 'feed' has to
  // return untouched. With pay 10 and 30, 'pay_high' gives -1 * (10 - 30) = 20, which puts 30
  // first.
  return [...tasks].sort((a, b) => direction * (a.pay - b.pay));
}

const styles = StyleSheet.create({
  strip: { marginTop: space.sm },
  count: { marginTop: space.xs, marginBottom: space.sm },
});
