/*
 * Lets the member search, filter and page through the task market. The parent owns the choices:
 * search, page and tier go to the server, and filterTasks then applies the choices to the page
 * that came back. The filtered rows feed the list and the count above it, while the unfiltered
 * page feeds the tier overview at the side. Every control reports back through onChoose, which
 * closes the loop by changing the choices.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { readMatches } from '@/member-frame/data/tasks/market';
import type { TaskEarnings } from '@/member-frame/data/tasks/mine';
import { Button, Card } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { ListRow } from '@/member-frame/kit/ListRow';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { LiveRegionText } from '@/platform/LiveRegion';
import { useSavedTasks } from '@/screens/tasks/useSavedTasks';
import { colors } from '@/theme/colors';
import type { ScreenProps } from '@/utils/routes';
import { type Choices, filterTasks, NO_CHOICES } from './filters';
import { PageNumbers } from './PageNumbers';
import { Search, SortChips } from './Search';
import { ApprovalClock, Beside, PaidSoFar, TierAccess } from './Side';
import { TaskCard } from './TaskCard';

/**
 * The earnings are undefined until the parent has them. As onChoose gets partial changes, the
 * parent must merge them with the choices it holds.
 */
interface FindTabProps extends Pick<ScreenProps, 'onNavigate'> {
  choices: Choices;
  onChoose: (changes: Partial<Choices>) => void;
  earnings: TaskEarnings | undefined;
  footer: ReactNode;
}

const NO_MATCHES = {
  title: 'No open tasks match those filters',
  hint: 'Widen the tier or clear the search. New tasks are posted daily.',
};

/** The server sends one page at a time, and some filters only apply to that page. */
const NO_MATCHES_ON_PAGE = {
  title: 'No open tasks match those filters on this page',
  hint: 'Try another page, or clear the filters.',
};

/**
 * The empty text depends on the page count: with 3 pages, matches may still exist elsewhere, so it
 * suggests another page, while with 1 page it suggests wider filters. Page buttons sit in the
 * list's footer so that they can be reached even when no row matches.
 */
export function FindTab(props: FindTabProps) {
  const { choices, earnings, onChoose, onNavigate, footer } = props;
  const { search, tier, sort, page } = choices;
  // The dependencies are exactly the choices sent to the server. A choice added to readMatches
  // must be listed here too, or changing it would keep showing the old result. Format, location
  // and sort are absent because they work on the loaded page.
  const load = useCached('task-market', () => readMatches(search, page, tier), [
    search,
    page,
    tier,
  ]);
  // Keeps showing the last page while another one loads.
  const lastPage = useLastDefined(load.data);
  // Saved state is looked up per task when a card is drawn, so it is kept apart from the loaded
  // page.
  const savedTasks = useSavedTasks();

  // Undefined until a first page has arrived, which also hides the count. With 20 tasks on the
  // page, 4 of them matching and a total of 57, the count reads "Showing 4 of 57 tasks"; without a
  // total, it falls back to the number of matches.
  const matches = lastPage && filterTasks(lastPage.tasks, choices);
  // One page is assumed until the server has answered, and PageNumbers draws nothing for that.
  const pageCount = lastPage?.pageCount ?? 1;
  // Shared by the search box and the task cards, so both open a task the same way.
  const openTask = (taskId: number) => onNavigate('task-detail', { taskId });

  return (
    <Beside
      side={
        <>
          <ApprovalClock
            earnings={earnings}
            fallback="No pending"
            note="Submissions auto-approve in 72 hours if the client does not review."
          />
          <TierAccess tasks={lastPage?.tasks ?? []} onTest={() => onNavigate('badges')} />
          <PaidSoFar earnings={earnings} onWallet={() => onNavigate('wallet')} />
        </>
      }
    >
      <List
        load={load}
        rows={matches}
        steady={!choices.turned}
        keyOf={({ id }) => id}
        header={
          <>
            <Search
              choices={choices}
              onChoose={onChoose}
              onTask={openTask}
              onSubmit={load.refresh}
            />
            {lastPage?.isColdStart && (
              <Card tone="good" style={styles.cold}>
                <ListRow
                  emoji="🎯"
                  title="Let us match you to the right work"
                  text="Tell us your skill level, top skills & location - 2 min"
                  onPress={() => onNavigate('onboarding-skill-level')}
                />
              </Card>
            )}
            {matches && (
              <LiveRegionText style={styles.count}>
                {`Showing ${matches.length} of ${lastPage?.total ?? matches.length} tasks`}
              </LiveRegionText>
            )}
            <SortChips value={sort} onChange={(next) => onChoose({ sort: next })} />
          </>
        }
        empty={{
          icon: 'search-outline',
          ...(pageCount > 1 ? NO_MATCHES_ON_PAGE : NO_MATCHES),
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
            <PageNumbers
              page={page}
              pageCount={pageCount}
              isTurned={choices.turned}
              onPage={(next) => onChoose({ page: next, turned: true })}
            />
            {footer}
          </>
        }
      >
        {(task) => (
          <TaskCard
            task={task}
            isSaved={savedTasks.isSaved(task)}
            onSave={() => savedTasks.toggleSaved(task)}
            onPress={() => openTask(task.id)}
          />
        )}
      </List>
    </Beside>
  );
}

const styles = StyleSheet.create({
  cold: { marginTop: 12, marginBottom: 0, paddingVertical: 2 },
  count: { marginTop: 14, marginBottom: -2, fontSize: 14, color: colors.text2 },
});
