/*
 * Lists the member's task activities under their totals, beside a column about approval and
 * earnings. The parent owns the filter and receives changes through onChoose. A new status leads
 * to another read, while search words are matched here against the rows already loaded. The totals
 * come from the same response as the rows but outlive it, so they stay visible while another
 * status loads.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { readActivities, type TaskActivity } from '@/member-frame/data/tasks/activities';
import type { TaskEarnings } from '@/member-frame/data/tasks/mine';
import { Button, Card, Progress, SearchField } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { List } from '@/member-frame/kit/List';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { colors, mintType } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { ApprovalClock, Beside, PaidSoFar } from './Side';
import { statusTone } from './status';

/**
 * The status is one of the keys in STATUSES, where 'All' means no restriction; an empty search
 * matches every title.
 */
interface ActivityFilter {
  status: string;
  search: string;
}

/**
 * Calls to onChoose carry just the changed fields, so the parent has to merge them into the
 * filter. Replacing the filter would lose the search whenever a status is picked.
 */
interface ActivitiesTabProps extends Pick<ScreenProps, 'onNavigate'> {
  filter: ActivityFilter;
  onChoose: (changes: Partial<ActivityFilter>) => void;
  earnings: TaskEarnings | undefined;
  footer: ReactNode;
}

/**
 * Keys go to the server as they are, apart from 'All', and labels only get a capital first letter:
 * 'earned' becomes "Earned", and 'All' stays the same.
 */
const STATUSES = ['All', 'earned', 'pending', 'rejected', 'expired'].map((key) => ({
  key,
  label: key.charAt(0).toUpperCase() + key.slice(1),
}));

/**
 * Stands in until the first stats arrive, so the figures and the progress bar can be drawn from
 * zeros.
 */
const NO_STATS = { completed: 0, earned: 0, pending: 0 };

/**
 * Progress is the completed share of completed plus pending: 3 completed and 1 pending give 3 / 4
 * * 100 = 75. Math.max keeps the divisor at 1 or more, so a member with neither gets 0 instead of
 * NaN from 0 / 0. The totals ignore the search, but the activity count below them follows it.
 */
export function ActivitiesTab(props: ActivitiesTabProps) {
  const { filter, onChoose, earnings, onNavigate, footer } = props;
  const { status, search } = filter;
  const { fmtWalletUSD } = useMoney();
  // 'All' is a key of this screen and is sent as undefined. Search is left out of the dependencies
  // on purpose, since typing must not cause a request for every letter.
  const load = useCached(
    'task-activities',
    () => readActivities(status === 'All' ? undefined : status),
    [status],
  );
  const { completed, earned, pending } = useLastDefined(load.data?.stats) ?? NO_STATS;
  // Stays undefined until there is data, which keeps "not loaded" distinct from "nothing matches".
  // Both sides are lowercased, so "Logo" finds "logo design".
  const matches = load.data?.rows.filter(({ title }) =>
    title.toLowerCase().includes(search.toLowerCase()),
  );
  return (
    <Beside
      side={
        <>
          <ApprovalClock
            earnings={earnings}
            note="Submissions auto-approve in 72 hours if the client does not review."
          />
          <PaidSoFar earnings={earnings} onWallet={() => onNavigate('wallet')} />
        </>
      }
    >
      <List
        load={load}
        rows={matches}
        keyOf={({ id }, index) => id || `at ${index}`}
        header={
          <>
            <View style={styles.figures}>
              <Figure label="COMPLETED" value={completed} note="Tasks completed and paid" />
              <Figure
                label="EARNED"
                value={fmtWalletUSD(earned)}
                note="Total task earnings"
                color={colors.greenVal}
              />
              <Figure label="PENDING" value={pending} note="Awaiting review or payment" />
            </View>
            <Progress
              pct={(completed / Math.max(1, completed + pending)) * 100}
              accessibilityLabel="Completed activities"
            />
            <Text style={styles.note}>
              Repeatable micro-activities reset every day at midnight UTC. Assigned paid tasks are
              not part of this count and are never capped.
            </Text>
            <SearchField
              value={search}
              onChange={(words) => onChoose({ search: words })}
              placeholder="Search activities"
            />
            <Text style={styles.count}>
              {pluralize(matches?.length ?? 0, 'activity', 'activities')}
            </Text>
            <Chips
              value={status}
              options={STATUSES}
              onChange={(key) => onChoose({ status: key })}
            />
          </>
        }
        empty={{
          icon: 'document-text-outline',
          title: 'No activities match',
          hint: 'Try another status, or clear the search.',
          action: (
            <Button
              title="Clear filters"
              variant="secondary"
              onPress={() => onChoose({ status: 'All', search: '' })}
            />
          ),
        }}
        footer={footer}
      >
        {(activity) => (
          <ActivityRow
            activity={activity}
            onPress={() => onNavigate('task-detail', { taskId: activity.taskId })}
          />
        )}
      </List>
    </Beside>
  );
}

/**
 * Missing parts of the last line are dropped before joining, so no stray separator remains: a row
 * without a client shows just the date and domain.
 */
function ActivityRow({ activity, onPress }: { activity: TaskActivity; onPress: () => void }) {
  const { fmtWalletUSD } = useMoney();
  const { status, sentOn, client, domain } = activity;
  // Both words count as earned for the green amount, although 'completed' has no chip of its own
  // in STATUSES.
  const isEarned = status === 'earned' || status === 'completed';
  return (
    <Card onPress={onPress}>
      <View style={styles.line}>
        <StatusPill dot={false} tone={statusTone(status)} label={status.toUpperCase()} />
        <Text style={[styles.pay, isEarned && styles.earned]}>{fmtWalletUSD(activity.amount)}</Text>
      </View>
      <Text numberOfLines={1} style={styles.name}>
        {activity.title}
      </Text>
      <Text style={styles.small}>{[sentOn, client, domain].filter(Boolean).join(' · ')}</Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginBottom: 12 },
  note: { ...mintType.small, marginVertical: 10 },
  count: { marginVertical: 10, fontSize: 13, color: colors.text2 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 10 },
  pay: mintType.h3,
  earned: { color: colors.greenVal },
  name: { ...mintType.name, marginTop: 8 },
  small: { ...mintType.small, marginTop: 2 },
});
