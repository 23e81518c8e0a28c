import { StyleSheet } from 'react-native';
import { api } from '../../../api/backend';
import { Button, Card, Row } from '../../../member-frame/kit';
import { useToldAction } from '../../../member-frame/kit/useToldAction';
import { colors } from '../../../theme/colors';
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
    send: (id: number) => api.requestRevision(id, 'Please revise and resubmit'),
  },
  {
    label: 'Reject',
    color: colors.red,
    done: 'rejected',
    send: (id: number) => api.rejectActivity(id, undefined, 'Rejected by reviewer'),
  },
] as const;

interface ReviewActionsProps {
  activityId: number;
  onDecided: () => void;
}

/** The employer's decision about a piece of work. */
export function ReviewActions({ activityId, onDecided }: ReviewActionsProps) {
  const deciding = useToldAction(onDecided);
  return (
    <Card>
      <CardLabel label="Review Actions" />
      <Row style={styles.actions}>
        {ACTIONS.map(({ label, color, done, send }) => (
          <Button
            key={label}
            title={label}
            color={color}
            disabled={deciding.busy}
            onPress={() =>
              void deciding.run(() => send(activityId), `Activity ${done} successfully`)
            }
            style={styles.action}
          />
        ))}
      </Row>
    </Card>
  );
}

const styles = StyleSheet.create({
  actions: { flexWrap: 'wrap', gap: 8 },
  action: { flexGrow: 1, flexShrink: 1, flexBasis: 78 },
});
