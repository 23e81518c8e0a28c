/*
 * Lists the tasks an employer has posted, with a filter by state, and lets them close an open one.
 * The postings come from listPostings through a cache, and the rows and the filter counts are
 * worked out from that one list on each render. Each card has its own close action, which starts
 * after a confirmation and refreshes the shared list when it is done, so the cards and the counts
 * change together. The action also has a check that calls listPostings again to see whether the
 * posting has closed.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { Button, Card, Row } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { StatusPill, type Tone } from '@/member-frame/kit/StatusPill';
import { useAction } from '@/member-frame/kit/useAction';
import { useCached } from '@/member-frame/kit/useCached';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { lookUp } from '@/utils/lookUp';
import { pluralize } from '@/utils/pluralize';
import { throwIfRefused } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { type EmployerPosting, listPostings } from './postings';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * Has a name of its own because the check after closing uses it too, so a posting counts as closed
 * there by the same states as under this filter.
 */
const CLOSED = { key: 'closed', label: 'Closed', states: ['closed', 'cancelled'] } as const;

/**
 * The filter without states lets every posting through. A draft matches none of the others, so it
 * appears only under “All”.
 */
const FILTERS = [
  { key: 'all', label: 'All' },
  { key: 'open', label: 'Open', states: ['open'] },
  { key: 'full', label: 'Full', states: ['full'] },
  CLOSED,
] as const;

type Filter = (typeof FILTERS)[number];

/**
 * Looking for the key also narrows the type, since the first filter has no states to read. With
 * the filter “Closed”, the state 'cancelled' gives true and 'full' gives false.
 */
const matchesFilter = (filter: Filter, { state }: EmployerPosting): boolean =>
  !('states' in filter) || filter.states.some((one) => one === state);

/**
 * The fallback for the pill on a card. STATES has no entry for 'open', so an open posting gets its
 * label from here, as does any state that the table lacks.
 */
const OPEN = { label: 'Open', tone: 'good' } as const;

const STATES: Readonly<Record<string, { label: string; tone: Tone } | undefined>> = {
  draft: { label: 'Draft', tone: 'off' },
  full: { label: 'Full', tone: colors.blueVal },
  closed: { label: 'Closed', tone: 'bad' },
  cancelled: { label: 'Cancelled', tone: 'bad' },
};

/**
 * What one payout is for, shown after the slash. Pay types without an entry fall back to 'task',
 * so a missing payout reads “—/hr” with 'hourly' and “—/task” with a type that isn't listed.
 */
const PAID_PER: Readonly<Record<string, string | undefined>> = {
  hourly: 'hr',
  per_unit: 'unit',
  retainer: 'wk',
};

/** The tasks that an employer has posted and can close. */
export default function EmployerMyPostingsScreen({ onNavigate, onBack }: Props) {
  const [filterKey, setFilterKey] = useState<Filter['key']>('all');
  const load = useCached('my-postings', listPostings, []);
  const { data: postings } = load;
  const selectedFilter = FILTERS.find((filter) => filter.key === filterKey) ?? FILTERS[0];
  const openForm = () => onNavigate('post-task');
  return (
    <MintPage
      title="My Postings"
      onBack={onBack}
      right={
        <Button title="+" accessibilityLabel="Post a task" onPress={openForm} style={styles.add} />
      }
      scroll={false}
    >
      <List
        load={load}
        rows={postings?.filter((posting) => matchesFilter(selectedFilter, posting))}
        keyOf={({ id }) => id}
        loadingText="Loading your postings..."
        failure={{ text: toMemberText(load.error, 'Could not load postings') }}
        filters={{
          value: filterKey,
          options: FILTERS.map((filter) => {
            // Counts the whole list and not the visible rows, so the numbers don't depend on the
            // selected filter. Three postings that are open, draft and cancelled give “All (3)”,
            // “Open (1)”, “Full (0)” and “Closed (1)”.
            const count = postings?.filter((posting) => matchesFilter(filter, posting)).length;
            // Without a load there is no count, because "(0)" would look as if funded tasks were
            // gone.
            const label = count === undefined ? filter.label : `${filter.label} (${count})`;
            return { key: filter.key, label };
          }),
          onChange: setFilterKey,
        }}
        empty={
          filterKey === 'all'
            ? {
                emoji: '📋',
                title: 'No postings yet',
                hint: 'Post a task to find skilled workers for your project.',
                action: <Button title="Post a Task" onPress={openForm} />,
              }
            : { emoji: '📋', title: `No ${filterKey} postings`, hint: 'Try a different filter.' }
        }
      >
        {(posting) => (
          <PostingCard posting={posting} onNavigate={onNavigate} onClosed={load.refresh} />
        )}
      </List>
    </MintPage>
  );
}

interface PostingCardProps extends Pick<Props, 'onNavigate'> {
  posting: EmployerPosting;
  /**
   * Has to bring the list up to date, because the card keeps no state of the posting and goes on
   * showing the one it was given.
   */
  onClosed: () => void;
}

function PostingCard({ posting, onNavigate, onClosed }: PostingCardProps) {
  const { id, name, state, category, tier, applicants, spots, payout, payType } = posting;
  const { fmtWalletUSD } = useMoney();
  // Each card calls the hook for itself, so busy concerns only its own button. The id in the
  // action's name keeps the closings of two postings apart. A refusal has to become an error here,
  // or it would pass for a closed posting.
  const closing = useAction(
    (taskId: number) => api.cancelTaskWithRefund(taskId).then(throwIfRefused),
    {
      alert: 'Error',
      failure: 'Failed to close posting',
      once: {
        name: `closing task ${id}`,
        describe: () => [
          `your posting “${name}”`,
          'closed',
          'You get back the money that was not spent.',
        ],
        // Finds out from the list how the closing ended. A posting that isn't listed gives
        // undefined, because its absence proves neither outcome. 'closed' and 'cancelled' give
        // success, and any other state, such as 'open', gives NOTHING_DONE.
        check: async (taskId) => {
          const latest = (await listPostings()).find((one) => one.id === taskId);
          if (!latest) return undefined;
          return matchesFilter(CLOSED, latest) ? { success: true } : NOTHING_DONE;
        },
      },
      onDone: onClosed,
    },
  );
  // A payout of 0 is still shown as an amount; only a missing one becomes a dash.
  const payText = payout === undefined ? '—' : fmtWalletUSD(payout);
  // The request goes out only from the “Close” button of this alert, because a posting can't be
  // reopened. The promise is dropped with void, as the options of useAction above deal with the
  // outcome.
  const askToClose = () =>
    bvAlert(
      'Close posting?',
      `This will close "${name}" and stop new applications. Members who are waiting for a place won’t get one. You get back the money that was not spent, but you can’t reopen the posting.`,
      [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Close', style: 'destructive', onPress: () => void closing.run(id) },
      ],
    );
  // Only the inner card opens the task. The buttons are outside it, so that pressing one doesn't
  // open the task as well. The review screen gets the name and not the id, because it compares
  // names to put this task's work first.
  return (
    <Card>
      <Card
        onPress={() => onNavigate('task-detail', { taskId: id })}
        accessibilityLabel={`Open ${name}`}
        style={styles.body}
      >
        <Row style={styles.head}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <StatusPill {...(lookUp(STATES, state) ?? OPEN)} dot={false} />
        </Row>
        <Row style={styles.wrapped}>
          {[category, tier].filter(Boolean).map((tag) => (
            <StatusPill key={tag} label={tag} dot={false} />
          ))}
        </Row>
        <Row style={styles.wrapped}>
          <Text style={styles.fact}>{`${applicants} applied`}</Text>
          <Text style={styles.fact}>{pluralize(spots, 'spot')}</Text>
          <Text style={styles.pay}>{`${payText}/${lookUp(PAID_PER, payType) ?? 'task'}`}</Text>
        </Row>
      </Card>
      <Row style={styles.actions}>
        <Button
          title="View applicants"
          variant="secondary"
          onPress={() => onNavigate('review-submissions', { taskName: name })}
          style={styles.action}
        />
        {state === 'open' && (
          <Button
            title="Close"
            accessibilityLabel={`Close ${name}`}
            variant="danger"
            busy={closing.busy}
            onPress={askToClose}
          />
        )}
      </Row>
    </Card>
  );
}

/**
 * The inner card gives up its padding, border and corners so that the two cards look like one.
 * With flex 1 and minWidth 0, a long name shrinks and wraps beside the pill instead of pushing it
 * out of the row.
 */
const styles = StyleSheet.create({
  add: { width: 46 },
  body: { gap: 10, marginBottom: 12, padding: 0, borderWidth: 0, borderRadius: 0 },
  head: { alignItems: 'flex-start', gap: 10 },
  name: {
    flex: 1,
    minWidth: 0,
    fontSize: 16,
    lineHeight: 22,
    fontWeight: '700',
    color: colors.text1,
  },
  wrapped: { flexWrap: 'wrap', columnGap: 12, rowGap: 6 },
  fact: { fontSize: 14, color: colors.text2 },
  pay: { fontSize: 15, fontWeight: '800', color: colors.greenVal },
  actions: { gap: 8 },
  action: { flex: 1 },
});
