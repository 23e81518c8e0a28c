/*
 * Lists the terms of a task room as label and value rows in a card, with the reward formatted by
 * `useMoney`.
 */
import { StyleSheet, Text } from 'react-native';
import type { TaskRoom } from '@/member-frame/data/tasks/room';
import { Card } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { colors } from '@/theme/colors';
import { useMoney } from '@/utils/currency';

/**
 * Purely a view of `room`. The escrow row is left out entirely unless the task is funded, rather
 * than showing a negative value, and an empty category reads "General".
 */
export function Contract({ room }: { room: TaskRoom }) {
  const { fmtWalletUSD } = useMoney();
  return (
    <Card>
      <Text style={styles.small}>CONTRACT SUMMARY</Text>
      <ValueRow label="Task type" value={room.tierLabel} />
      <ValueRow label="Reward" value={fmtWalletUSD(room.reward)} />
      <ValueRow label="Turnaround" value={room.turnaround} />
      {room.isFunded && <ValueRow label="Escrow" value="Funded by employer" />}
      <ValueRow label="Category" value={room.category || 'General'} />
    </Card>
  );
}

const styles = StyleSheet.create({
  small: { marginBottom: 4, fontSize: 12, fontWeight: '700', color: colors.text3 },
});
