import { View } from 'react-native';
import { Icon } from '../../../platform/Icon';
import type { ThreadMessage } from '../../../services/threadMessage';
import { c } from '../../../theme/tokens';

type TicksProps = Pick<
  ThreadMessage,
  'id' | 'read' | 'status' | 'failed' | 'mayFollow' | 'attachment'
>;

/** Shows whether one of the member's own messages was sent, delivered or read. */
export function Ticks({ id, read, status, failed, mayFollow, attachment }: TicksProps) {
  const isRead = read || status === 'read';
  const arrived = isRead || (status && status !== 'sent');
  const unsent = mayFollow === undefined ? 'Not delivered' : 'Not confirmed yet';
  const sent = failed ? unsent : id < 0 ? 'Sending' : 'Sent';
  // A photo takes long to send. Members who thought it was sent would close the app.
  const waits = attachment && id < 0 ? 'time-outline' : 'checkmark';
  const one = failed ? 'alert-circle-outline' : waits;
  const says = isRead ? 'Read' : arrived ? 'Delivered' : sent;
  return (
    <View accessible role="img" aria-label={says}>
      <Icon name={arrived ? 'checkmark-done' : one} size={15} color={isRead ? c.blue : c.muted} />
    </View>
  );
}
