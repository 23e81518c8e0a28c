import { StyleSheet } from 'react-native';
import { api } from '../../../api/backend';
import { Button, Card, Row } from '../../../member-frame/kit';
import { Field } from '../../../member-frame/kit/forms/Field';
import { useTyped } from '../../../member-frame/kit/forms/useTyped';
import { useToldAction } from '../../../member-frame/kit/useToldAction';
import { colors } from '../../../theme/colors';
import { LONGEST } from '../../../utils/longest';
import { CardLabel } from './Labelled';

const ACTIONS = [
  {
    label: 'Approve',
    color: colors.btnBg,
    done: 'approved',
    send: (id: number) => api.approveActivity(id),
  },
  {
    label: 'Revise',
    color: colors.orange,
    done: 'sent back for changes',
    send: (id: number, note: string) =>
      api.requestRevision(id, note || 'Please revise and resubmit'),
  },
  {
    label: 'Reject',
    color: colors.red,
    done: 'rejected',
    // Without a reason the server refuses.
    send: (id: number, note: string) => api.rejectActivity(id, undefined, note || undefined),
  },
] as const;

interface ReviewActionsProps {
  activityId: number;
  onDecided: () => void;
}

/** The employer's decision about a piece of work. */
export function ReviewActions({ activityId, onDecided }: ReviewActionsProps) {
  const [{ note }, setTyped] = useTyped(() => ({ note: '' }));
  const deciding = useToldAction(onDecided);
  return (
    <Card>
      <CardLabel label="Review Actions" />
      <Field
        label="Note to the worker"
        unlabelled
        multiline
        placeholder="What needs to change, or why you reject it"
        maxLength={LONGEST.work}
        value={note}
        onChangeText={(typed) => setTyped({ note: typed })}
        style={styles.note}
      />
      <Row style={styles.actions}>
        {ACTIONS.map(({ label, color, done, send }) => (
          <Button
            key={label}
            title={label}
            color={color}
            disabled={deciding.busy}
            onPress={() =>
              void deciding.run(
                () => send(activityId, note.trim()),
                `Activity ${done} successfully`,
              )
            }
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
