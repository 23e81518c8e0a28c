import { View } from 'react-native';
import { Icon } from '../../../platform/Icon';
import { c } from '../../../theme/tokens';

/** How far an own message has come. */
export function Ticks({ read, status }: { read: boolean; status?: string }) {
  const isRead = read || status === 'read';
  const arrived = isRead || (status && status !== 'sent');
  const says = isRead ? 'Read' : arrived ? 'Delivered' : 'Sent';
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
