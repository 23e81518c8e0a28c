import { View } from 'react-native';
import { Icon } from '../../../platform/Icon';
import type { ThreadMessage } from '../../../services/threadMessage';
import { c } from '../../../theme/tokens';

type TicksProps = Pick<ThreadMessage, 'id' | 'read' | 'status' | 'failed'>;

/** How far an own message has come. */
export function Ticks({ id, read, status, failed }: TicksProps) {
  const isRead = read || status === 'read';
  const arrived = isRead || (status && status !== 'sent');
  const sent = failed ? 'Not delivered' : id < 0 ? 'Sending' : 'Sent';
  const says = isRead ? 'Read' : arrived ? 'Delivered' : sent;
  return (
    <View accessible role="img" aria-label={says}>
      <Icon
        name={arrived ? 'checkmark-done' : 'checkmark'}
        size={15}
        color={isRead ? c.blue : c.muted}
      />
    </View>
  );
}
