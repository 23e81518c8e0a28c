/*
 * Turns the viewer's rights on a task into a row of buttons. Applying and disputing only open a
 * form, while approving and cancelling act directly through the actions object. Those two are
 * therefore disabled while an action runs.
 */
import { StyleSheet } from 'react-native';
import { Button, Row } from '@/member-frame/kit';
import type { Rights } from '@/screens/peerTasks/peerTask';
import type { PeerActions } from './usePeerActions';

interface ActionBarProps {
  rights: Rights;
  actions: PeerActions;
}

/** Shows the buttons for a task. A button is hidden while its form is open. */
export function ActionBar({ rights, actions }: ActionBarProps) {
  const { busy, form } = actions;
  // With canApply true and the apply form open, the result is false and the button goes; closing
  // the form brings it back.
  const canApply = rights.canApply && form !== 'apply';
  const canDispute = rights.canDispute && form !== 'dispute';
  const { canApprove, canCancel } = rights;
  // Needed although the screen checks the rights as well: if disputing is the only right and its
  // form is open, no button is left, and an empty row would remain.
  if (!(canApply || canDispute || canApprove || canCancel)) return null;
  return (
    <Row style={styles.bar}>
      {canApply && (
        <Button
          title="Apply to Help"
          icon="hand-left-outline"
          onPress={() => actions.openForm('apply')}
          style={styles.action}
        />
      )}
      {canApprove && (
        <Button
          title={busy ? 'Processing...' : 'Approve & Pay'}
          icon="checkmark-circle-outline"
          disabled={busy}
          onPress={actions.approve}
          style={styles.action}
        />
      )}
      {canDispute && (
        <Button
          title="Dispute"
          icon="flag-outline"
          variant="danger"
          onPress={() => actions.openForm('dispute')}
          style={styles.action}
        />
      )}
      {canCancel && (
        <Button
          title="Cancel Task"
          icon="close-circle-outline"
          variant="danger"
          disabled={busy}
          onPress={actions.cancel}
          style={styles.action}
        />
      )}
    </Row>
  );
}

/**
 * Each button takes an equal share of the width, and stretch gives them the same height even if
 * one title wraps.
 */
const styles = StyleSheet.create({
  bar: { alignItems: 'stretch', gap: 8 },
  action: { flex: 1 },
});
