/*
 * Loads the activities that are under review through a cached request and shows them as cards. One
 * reply supplies both the rows and the count in the subtitle, so the two describe the same moment.
 * Loading, failure and an empty result are left to List, while a card just formats one activity.
 */
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { type TaskActivity, toTaskActivity } from '@/member-frame/data/tasks/activities';
import { rowsOf } from '@/member-frame/data/unwrap';
import { Card, Row } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { List } from '@/member-frame/kit/List';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useCached } from '@/member-frame/kit/useCached';
import { colors, mintType } from '@/theme/colors';
import { shortDateWithYear } from '@/utils/dates';
import { number, record } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { serverTime } from '@/utils/time';

type Props = Pick<ScreenProps, 'onBack'>;

/**
 * Limits the rows that are asked for, not the count. If total_pending is 73, the subtitle says 73
 * above at most 50 requested cards.
 */
const MAX_ROWS = 50;

/** Lists the member's work that is waiting for review. */
export default function UnderReviewScreen({ onBack }: Props) {
  const load = useCached('under-review', async () => {
    const params = { state: 'under_review', limit: MAX_ROWS };
    const reply = await api.read('/api/tasks/activities', params);
    const activities = rowsOf(reply, 'activities').map(toTaskActivity);
    // Without a usable total_pending, the count falls back to the loaded rows, which can't tell of
    // work beyond the limit.
    return { activities, waitingCount: number(record(reply).total_pending, activities.length) };
  }, []);
  return (
    <MintPage
      title="Under Review"
      subtitle={load.data && waitingLine(load.data.waitingCount)}
      backLabel="‹ Back"
      onBack={onBack}
      scroll={false}
    >
      <List
        load={load}
        rows={load.data?.activities}
        keyOf={({ id }) => id}
        failure={{ text: toMemberText(load.error) }}
        empty={{ icon: 'hourglass-outline', title: 'Nothing under review right now.' }}
      >
        {(activity) => <WaitingCard activity={activity} />}
      </List>
    </MintPage>
  );
}

/**
 * 1 gives "1 submission is waiting on a reviewer." and 2 gives "2 submissions are waiting on a
 * reviewer."
 */
function waitingLine(count: number): string {
  if (count === 0) return 'Nothing waiting on a reviewer.';
  return `${count} ${count === 1 ? 'submission is' : 'submissions are'} waiting on a reviewer.`;
}

/**
 * A state other than 'verifying' is labelled PENDING, even one that this page doesn't know. An
 * empty platform gives way to the category, and then to a dash.
 */
function WaitingCard({ activity }: { activity: TaskActivity }) {
  const { state, platform, category } = activity;
  // The server's time is converted before it is formatted. If no date text comes out, the row
  // shows a dash.
  const submittedAt = serverTime(activity.submittedAt);
  return (
    <Card>
      <Row style={styles.head}>
        <Text numberOfLines={1} style={styles.name}>
          {activity.taskName || 'Task'}
        </Text>
        {state === 'verifying' ? (
          <StatusPill tone={colors.blueVal} label="VERIFYING" dot={false} />
        ) : (
          <StatusPill tone="warn" label="PENDING" dot={false} />
        )}
      </Row>
      <ValueRow label="Submitted" value={shortDateWithYear(submittedAt) || '—'} />
      <ValueRow label="Platform" value={platform || category || '—'} />
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { gap: 10, marginBottom: 6 },
  name: { ...mintType.name, flex: 1 },
});
