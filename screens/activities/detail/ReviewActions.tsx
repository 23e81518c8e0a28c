/*
 * Gives the reviewer of an activity a note field and three decision buttons. Each press goes
 * through decide, which picks the matching function of useDeciding and hands it the trimmed note
 * where one is used. Approving and rejecting go through the hook's ask functions, while a revision
 * runs directly. When the hook reports that it's done, the outcome is announced and onDecided
 * tells the parent.
 */
import { StyleSheet } from 'react-native';
import { type Decision, useDeciding } from '@/member-frame/cards/task/useDeciding';
import type { TaskActivity } from '@/member-frame/data/tasks/activities';
import { Button, Card, Row } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { CardLabel } from './LabelledCard';

/**
 * The const assertion keeps each decision a literal type, so that it fits the parameter of decide.
 * The labels double as React keys and must stay distinct.
 */
const ACTIONS = [
  { label: 'Approve', color: colors.btnBg, decision: 'approve' },
  { label: 'Revise', color: colors.orange, decision: 'revise' },
  { label: 'Reject', color: colors.red, decision: 'reject' },
] as const;

interface ReviewActionsProps {
  activity: TaskActivity;
  onDecided: () => void;
}

/** Lets the employer approve, return or reject the work. */
export function ReviewActions({ activity, onDecided }: ReviewActionsProps) {
  // The draft's name contains the activity's id, so that a note typed for one activity doesn't
  // turn up on another.
  const [{ note }, change, forget] = useFormDraft(
    `note on activity ${activity.id}`,
    () => ({ note: '' }),
    'sent',
  );
  const deciding = useDeciding(activity, {
    alert: 'Error',
    failure: 'Action failed',
    // Clear the note, because the worker may submit again.
    forget,
    onDone: ({ outcome }) => {
      bvAlert('Done', `Activity ${outcome} successfully`);
      onDecided();
    },
  });
  // An approval leaves the note out. For the other two, a note of only spaces trims to an empty
  // string and gives way to the default text, so a reason goes along either way.
  function decide(decision: Decision): void {
    if (decision === 'approve') deciding.askToApprove();
    else if (decision === 'reject') deciding.askToReject(note.trim() || 'Rejected by reviewer');
    else deciding.run(decision, note.trim() || 'Please revise and resubmit');
  }
  return (
    <Card>
      <CardLabel label="Review Actions" />
      <Field
        label="Note to the worker"
        unlabelled
        multiline
        placeholder="What needs to change, or why you are rejecting it"
        maxLength={MAX_LENGTHS.work}
        value={note}
        onChangeText={(typed) => change({ note: typed })}
        style={styles.note}
      />
      <Row style={styles.actions}>
        {ACTIONS.map(({ label, color, decision }) => (
          <Button
            key={label}
            title={label}
            color={color}
            disabled={deciding.busy}
            onPress={() => decide(decision)}
            style={styles.action}
          />
        ))}
      </Row>
    </Card>
  );
}

const styles = StyleSheet.create({
  note: { marginTop: 0, marginBottom: 12 },
  actions: { flexWrap: 'wrap', gap: 8 },
  action: { flexGrow: 1, flexShrink: 1, flexBasis: 78 },
});
