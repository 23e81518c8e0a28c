import { View } from 'react-native';
import { Icon } from '@/platform/Icon';
import type { ThreadMessage } from '@/services/chat/threadMessage';
import { c } from '@/theme/tokens';

type TicksProps = Pick<
  ThreadMessage,
  'id' | 'read' | 'status' | 'failed' | 'mayFollow' | 'attachment'
>;

/** Shows whether one of the member's own messages was sent, delivered or read. */
export function Ticks({ id, read, status, failed, mayFollow, attachment }: TicksProps) {
  const isRead = read || status === 'read';
  const hasArrived = isRead || (status && status !== 'sent');
  const failedLabel = mayFollow === undefined ? 'Not delivered' : 'Not confirmed yet';
  const sentLabel = failed ? failedLabel : id < 0 ? 'Sending' : 'Sent';
  // A photo takes a while to send. Members who thought it was sent would close the app.
  const sentTick = attachment && id < 0 ? 'time-outline' : 'checkmark';
  const tick = failed ? 'alert-circle-outline' : sentTick;
  const label = isRead ? 'Read' : hasArrived ? 'Delivered' : sentLabel;
  return (
    <View accessible role="img" aria-label={label}>
      <Icon
        name={hasArrived ? 'checkmark-done' : tick}
        size={15}
        color={isRead ? c.blue : c.muted}
      />
    </View>
  );
}
