/*
 * Loads one peer task by the id in the route and shows its text, its facts and, for the poster,
 * the applications. The rights worked out from the task decide which buttons and forms can appear.
 * The actions object carries the open form and the busy flag, and is shared by the footer bar and
 * both message forms. Until there is a task, the same page frame shows a loading, error or
 * not-found state instead.
 */
import { StyleSheet, Text } from 'react-native';
import { Button, Card, EmptyState, ErrorState, Heading, LoadingState } from '@/member-frame/kit';
import { LinkedText } from '@/member-frame/kit/LinkedText';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { colors, mintType } from '@/theme/colors';
import { formatCount } from '@/utils/currency';
import { longDate } from '@/utils/dates';
import { withoutGaps } from '@/utils/gaps';
import { toNumericId } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import type { ScreenProps } from '@/utils/routes';
import { ActionBar } from './detail/ActionBar';
import { MessageForm } from './detail/MessageForm';
import { usePeerActions } from './detail/usePeerActions';
import {
  type Application,
  escrowLook,
  type PeerTask,
  readPeerTask,
  rightsFor,
  stateLook,
} from './peerTask';

type Props = Pick<ScreenProps, 'params' | 'onBack'>;

/**
 * Shows a task that one member has posted for others, with the actions that the viewer can take.
 */
export default function CommunityTaskDetailScreen({ params, onBack }: Props) {
  // A route parameter that yields no usable id is falsy; the loader then returns null without a
  // request, and the page ends at "Task not found".
  const taskId = toNumericId(params.taskId);
  const load = useAsync(async () => (taskId ? readPeerTask(taskId) : null), [taskId], {
    staysShown: true,
  });
  const { data, loading, error } = load;
  // Gets the load as well as the id, and is called before the early return below so that the hooks
  // keep their order on each render.
  const actions = usePeerActions(taskId, load);
  // Exactly one state shows when nothing has failed: loading, or not found once loading is over.
  // An error while data is present doesn't lead in here, so the task stays on screen.
  if (loading || !data) {
    return (
      <MintPage title="Task Detail" onBack={onBack}>
        {loading && <LoadingState />}
        {error && <ErrorState code={error} onRetry={load.reload} />}
        {!loading && !error && (
          <EmptyState
            icon="alert-circle-outline"
            title="Task not found"
            action={<Button title="Go Back" onPress={onBack} />}
          />
        )}
      </MintPage>
    );
  }
  const { task, applications } = data;
  // The bar is dropped when no right is true, and also while the apply form is open for someone
  // who may apply. With the dispute form open it can stay, since approving or cancelling may still
  // be possible; the bar then leaves out its own Dispute button.
  const rights = rightsFor(task);
  // While the member is applying, the form has its own button.
  const hasBar = Object.values(rights).some(Boolean) && !(rights.canApply && actions.form);
  // Both forms are always rendered and opened through isOpen. As actions.form holds one value, at
  // most one is open. The right is tested again beside it, so a form closes if a reload takes that
  // right away.
  return (
    <MintPage
      title="Task Detail"
      onBack={onBack}
      right={<StatusPill {...stateLook(task.state)} />}
      refresh={pullToRefresh(load)}
      footer={hasBar && <ActionBar rights={rights} actions={actions} />}
    >
      <Card>
        <Heading style={styles.name}>{task.name}</Heading>
        <LinkedText selectable text={task.description} style={styles.text} />
      </Card>
      <Facts task={task} />
      {task.isPoster && applications.length > 0 && <Applications rows={applications} />}
      <MessageForm
        isOpen={actions.form === 'apply' && rights.canApply}
        title="Apply to help"
        placeholder="Why are you a good fit? (optional)"
        submitLabel="Submit Application"
        maxLength={MAX_LENGTHS.offer}
        busy={actions.busy}
        onCancel={actions.closeForm}
        onSubmit={actions.apply}
      />
      <MessageForm
        isOpen={actions.form === 'dispute' && rights.canDispute}
        title="Open a dispute"
        placeholder="Describe the issue..."
        submitLabel="Submit Dispute"
        maxLength={MAX_LENGTHS.work}
        color={colors.orange}
        busy={actions.busy}
        onCancel={actions.closeForm}
        onSubmit={actions.dispute}
      />
    </MintPage>
  );
}

/**
 * Lists the fixed facts of a task. The viewer's own name is replaced by "You", for the poster and
 * the helper alike.
 */
function Facts({ task }: { task: PeerTask }) {
  // An empty helperName or deadline means there is none, and its row is left out. A deadline that
  // longDate can't turn into a date is shown as the text it came as.
  const { coins, type, isPoster, posterName, isHelper, helperName, deadline } = task;
  // Supplies both the wording and the colour of the Escrow row, so the two can't drift apart.
  const escrow = escrowLook(task.escrow);
  return (
    <Card>
      <ValueRow
        label="Reward"
        value={`${formatCount(coins)} coins`}
        strong
        color={colors.goldVal}
      />
      <ValueRow label="Type" value={type || 'other'} />
      <ValueRow label="Posted by" value={isPoster ? 'You' : posterName} />
      {helperName !== '' && <ValueRow label="Helper" value={isHelper ? 'You' : helperName} />}
      {deadline !== '' && <ValueRow label="Deadline" value={longDate(deadline) || deadline} />}
      <ValueRow label="Escrow" value={escrow.text} color={escrow.color} />
    </Card>
  );
}

/**
 * The caller renders this only for the poster and only with at least one row, so the heading never
 * reads "APPLICATIONS (0)". The message is optional when applying, which is why an empty one is
 * skipped.
 */
function Applications({ rows }: { rows: readonly Application[] }) {
  return (
    <>
      <Heading style={styles.label}>{`APPLICATIONS (${rows.length})`}</Heading>
      {rows.map(({ id, name, message, date }) => (
        <Card key={id}>
          <Text style={styles.applicant}>{name}</Text>
          {message !== '' && <Text style={styles.text}>{withoutGaps(message)}</Text>}
          <Text style={styles.date}>{longDate(date) || date}</Text>
        </Card>
      ))}
    </>
  );
}

/**
 * The text style serves the task's description and the applicants' messages, so a change here
 * affects both.
 */
const styles = StyleSheet.create({
  name: { marginBottom: 8, fontSize: 19, lineHeight: 25, fontWeight: '800', color: colors.text1 },
  text: { fontSize: 15, lineHeight: 22, color: colors.text2 },
  label: { marginTop: 4, marginBottom: 8, fontSize: 12, fontWeight: '700', color: colors.text3 },
  applicant: mintType.label,
  date: { marginTop: 4, fontSize: 12, color: colors.text3 },
});
