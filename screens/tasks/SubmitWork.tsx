/*
 * Collects a link, notes and a screenshot for one task and submits them under the participant's
 * id. That id comes from the route or is looked up by the task's id, and the form doesn't appear
 * without it. `useWork` holds what the member enters; `useSubmitWork` gets a trimmed copy, sends
 * it and is given the means to forget the draft. After a submission, an alert is shown and the
 * member's tasks open.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { ProofRow } from '@/member-frame/cards/task/ProofRow';
import { pickScreenshot } from '@/member-frame/cards/task/proofFiles';
import { useSubmitWork } from '@/member-frame/cards/task/useSubmitWork';
import { useWork } from '@/member-frame/cards/task/useWork';
import { readParticipation } from '@/member-frame/data/tasks/mine';
import { payOn } from '@/member-frame/data/tasks/pay';
import { Async, Button, Card } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { firstFilled, firstPresent, number, record, text } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import type { ScreenProps } from '@/utils/routes';
import { NoPlace } from './room/NoPlace';

type Props = Pick<ScreenProps, 'params' | 'onForward' | 'onBack'>;

/**
 * The 72 hours also appear in the notice at the end of the form, so both have to change together.
 */
const SUBMITTED_TEXT =
  'Your work has been submitted for review. The employer will review within 72 hours.';

/** Submits the work for one task. The form keeps it until the server has accepted it. */
export default function SubmitWorkScreen({ params, onForward, onBack }: Props) {
  const { fmtWalletUSD } = useMoney();
  const task = record(params.task);
  // The order matters. In a row of the member's tasks, `id` belongs to the participant and
  // `task_id` to the task, so { id: 31, task_id: 9 } has to give 9. `id` is only the last resort.
  const taskId = number(firstFilled(params.taskId, task.task_id, task.id));
  const failure = 'That screenshot could not be uploaded.';
  // The key contains the task's id, which keeps the work for different tasks apart.
  const work = useWork(`work ${taskId}`, pickScreenshot, failure);
  const { link, notes, proof } = work;
  // A reward in the route takes precedence over the one read from the task. The card shows the
  // amount only if it is above 0.
  const reward = number(firstPresent(params.reward, payOn.myTask(task)));
  const name = text(firstFilled(params.taskName, task.name, task.title), 'this task');
  const paramId = number(params.participantId);
  // The previous page may only know the task. Submitting needs the participant's id: with any
  // other, the work would be lost.
  const participant = useAsync(
    async () => paramId || (await readParticipation(taskId))?.participantId || 0,
    [paramId, taskId],
  );
  // The route's id is used here directly too, so a page that was given one shows its form on the
  // first render and needn't wait for the lookup. 0 means that no id is known.
  const participantId = paramId || participant.data || 0;

  const sending = useSubmitWork({
    taskId,
    work: { link: link.trim(), notes: notes.trim(), file: proof.file?.url },
    // Sends the work it is handed, not the current fields, because the member can go on typing
    // while a request is under way.
    send: (sentWork) =>
      api.submitTaskWork(participantId, sentWork.link, sentWork.notes, sentWork.file),
    alert: 'Error',
    refusal: 'Could not submit',
    forgetDraft: work.forget,
    // Doesn't run if the member changed the link while the request was under way; the page then
    // stays open with the new text.
    onDone: () => {
      bvAlert('Submitted!', SUBMITTED_TEXT);
      onForward('my-tasks');
    },
  });
  // The link is the one required entry. A link of nothing but spaces is trimmed to an empty one,
  // so it brings up the alert and no request is made.
  function submit(): void {
    if (link.trim()) void sending.run();
    else bvAlert('Required', 'Please paste your deliverable link.');
  }

  // Only an explicit `false` counts as not funded; a task without this field is described as being
  // in escrow. The answer changes the words on the page, not what is submitted.
  const isFunded = task.is_escrow_funded !== false;
  // This also holds while the lookup is running, so nothing can be submitted with 0 as the id. If
  // the lookup ends without finding one, NoPlace offers the way to the member's tasks.
  if (!participantId) {
    return (
      <MintPage title="Submit work" onBack={onBack}>
        <Async load={participant}>{() => <NoPlace onTasks={() => onForward('my-tasks')} />}</Async>
      </MintPage>
    );
  }
  // The button is disabled during an upload because the screenshot's address isn't known until it
  // ends, and the work would go out without it.
  return (
    <MintPage
      title="Submit work"
      onBack={onBack}
      footer={
        <Button
          title={sending.busy ? 'Submitting...' : 'Submit for review'}
          busy={sending.busy}
          disabled={proof.isUploading}
          onPress={submit}
        />
      }
    >
      <Card style={styles.task}>
        <View style={styles.words}>
          <Text style={styles.small}>Submitting for</Text>
          <Text style={styles.name}>{name}</Text>
        </View>
        {reward > 0 && (
          <View>
            <Text style={styles.reward}>{fmtWalletUSD(reward)}</Text>
            {isFunded && <Text style={styles.small}>in escrow</Text>}
          </View>
        )}
      </Card>
      <Field
        label="Deliverable link"
        icon="link-outline"
        value={link}
        onChangeText={work.setLink}
        placeholder="Paste Google Drive / Dropbox URL"
        keyboardType="url"
        autoCapitalize="none"
        autoCorrect={false}
      />
      <Text style={styles.label}>Screenshot proof</Text>
      <ProofRow
        proof={proof}
        label="Tap to attach a screenshot"
        removeLabel="Remove the attached screenshot"
      />
      <View style={styles.gap} />
      <Field
        label="Notes for the employer"
        icon="document-text-outline"
        value={notes}
        onChangeText={work.setNotes}
        placeholder="Anything they should know (optional)"
        multiline
        maxLength={MAX_LENGTHS.work}
      />
      <Card tone="warn" style={styles.notice}>
        <Icon name="hourglass-outline" size={20} color={colors.goldVal} />
        <Text style={styles.text}>
          Employer reviews within <Text style={styles.strong}>72h</Text>.{' '}
          {isFunded ? 'Escrow releases' : 'The reward goes'} to your Task Wallet on approval.
        </Text>
      </Card>
    </MintPage>
  );
}

/**
 * `words` takes up the free width, so a long task name wraps and the reward stays at the right
 * edge.
 */
const styles = StyleSheet.create({
  task: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1 },
  small: { fontSize: 12, color: colors.text3 },
  name: { marginTop: 2, fontSize: 16, lineHeight: 21, fontWeight: '700', color: colors.text1 },
  reward: { fontSize: 19, fontWeight: '800', textAlign: 'right', color: colors.greenVal },
  label: { marginTop: 14, marginBottom: 6, fontSize: 14, fontWeight: '700', color: colors.text2 },
  gap: { height: 2 },
  notice: { flexDirection: 'row', gap: 10, marginTop: 16 },
  text: { flex: 1, fontSize: 14, lineHeight: 20, color: colors.text1 },
  strong: { fontWeight: '800' },
});
