import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { readMatches } from '../../../member-frame/data/tasks/market';
import type { TaskEarnings } from '../../../member-frame/data/tasks/mine';
import { Button, Card, Chip, SearchField } from '../../../member-frame/kit';
import { List } from '../../../member-frame/kit/List';
import { ListRow } from '../../../member-frame/kit/ListRow';
import { useKept } from '../../../member-frame/kit/useKept';
import { colors } from '../../../theme/colors';
import type { ScreenProps } from '../../../utils/routes';
import { useSavedTasks } from '../useSavedTasks';
import { FilterPanel } from './FilterPanel';
import { type Choices, NO_CHOICES, SORTS, shownOf } from './filters';
import { PageNumbers } from './PageNumbers';
import { ApprovalClock, Beside, PaidSoFar, TierAccess } from './Side';
import { Suggestions } from './Suggestions';
import { TaskCard } from './TaskCard';

interface FindTabProps extends Pick<ScreenProps, 'onNavigate'> {
  choices: Choices;
  onChoose: (some: Partial<Choices>) => void;
  earnings: TaskEarnings | undefined;
  footer: ReactNode;
}

export function FindTab(props: FindTabProps) {
  const { choices, earnings, onChoose, onNavigate, footer } = props;
  const { search, tier, format, location, sort, page } = choices;
  const load = useKept('task-market', () => readMatches(search, page, tier), [search, page, tier]);
  // The last page stays in sight while another search is on its way.
  const [last, setLast] = useState(load.data);
  if (load.data && load.data !== last) setLast(load.data);
  const saved = useSavedTasks();
  const [isFiltering, filter] = useState(false);
  const [suggesting, suggest] = useState(false);

  const shown = last && shownOf(last.tasks, choices);
  const pages = last?.pages ?? 1;
  const count = [format, location].filter(Boolean).length;
  const open = (taskId: number) => onNavigate('task-detail', { taskId });
  const searchFor = (words: string) => onChoose({ search: words, page: 1, turned: false });

  return (
    <Beside
      side={
        <>
          <ApprovalClock
            earnings={earnings}
            none="No pending"
            note="Submissions auto-approve in 72 hours if the client does not review."
          />
          <TierAccess tasks={last?.tasks ?? []} onTest={() => onNavigate('badges')} />
          <PaidSoFar earnings={earnings} onWallet={() => onNavigate('wallet')} />
        </>
      }
    >
      <List
        load={load}
        rows={shown}
        steady={!choices.turned}
        keyOf={({ id }) => id}
        header={
          <>
            <SearchField
              value={search}
              onChange={(words) => {
                suggest(true);
                searchFor(words);
              }}
              placeholder="Search open tasks by skill, domain or keyword"
              onSubmit={() => {
                suggest(false);
                load.refresh();
              }}
              onBlur={() => setTimeout(() => suggest(false), 200)}
            />
            {suggesting && (
              <Suggestions
                typed={search}
                onChoose={({ type, id, name }) => {
                  suggest(false);
                  if (type === 'skill' || type === 'task_type') searchFor(name);
                  else open(id);
                }}
              />
            )}
            <Button
              title={isFiltering ? 'Hide filters' : count > 0 ? `Filters (${count})` : 'Filters'}
              icon="options-outline"
              variant="secondary"
              onPress={() => filter(!isFiltering)}
              style={styles.filters}
            />
            {isFiltering && <FilterPanel choices={choices} onChoose={onChoose} />}
            {last?.isColdStart && (
              <Card tone="good" style={styles.cold}>
                <ListRow
                  emoji="🎯"
                  title="Let us match you to the right work"
                  text="Tell us your skill level, top skills & location - 2 min"
                  onPress={() => onNavigate('onboarding-skill-level')}
                />
              </Card>
            )}
            {shown && (
              <Text style={styles.count}>
                {`Showing ${shown.length} of ${last?.total ?? shown.length} tasks`}
              </Text>
            )}
            <View style={styles.sorts}>
              {SORTS.map(({ key, label }) => (
                <Chip
                  key={key}
                  label={label}
                  selected={key === sort}
                  onPress={() => onChoose({ sort: key })}
                />
              ))}
            </View>
          </>
        }
        empty={{
          icon: 'search-outline',
          title: 'No open tasks match those filters',
          hint: 'Widen the tier or clear the search. New tasks are posted daily.',
          action: (
            <Button
              title="Clear filters"
              variant="secondary"
              onPress={() => onChoose(NO_CHOICES)}
            />
          ),
        }}
        footer={
          <>
            {shown && shown.length > 0 && (
              <PageNumbers
                page={page}
                pages={pages}
                onPage={(next) => onChoose({ page: next, turned: true })}
              />
            )}
            {footer}
          </>
        }
      >
        {(task) => (
          <TaskCard
            task={task}
            saved={saved.isSaved(task)}
            onSave={() => saved.toggle(task)}
            onPress={() => open(task.id)}
          />
        )}
      </List>
    </Beside>
  );
}

const styles = StyleSheet.create({
  filters: { alignSelf: 'flex-start', marginTop: 10, minHeight: 42 },
  cold: { marginTop: 12, marginBottom: 0, paddingVertical: 2 },
  count: { marginTop: 14, marginBottom: -2, fontSize: 14, color: colors.text2 },
  sorts: { flexDirection: 'row', flexWrap: 'wrap', marginTop: 10, marginBottom: 4 },
});
