/*
 * Draws one row with an icon and a text. `isLocked` swaps the green check mark for a muted padlock
 * and softens the text, and leaving it out means that the thing is allowed.
 */
import { StyleSheet, Text } from 'react-native';
import { Row } from '@/member-frame/kit';
import { Icon } from '@/platform/Icon';
import { c, type } from '@/theme/tokens';

/** One thing that the shop's staff can or can't do. */
export const Permission = ({ text, isLocked }: { text: string; isLocked?: boolean }) => (
  <Row style={styles.row}>
    <Icon
      name={isLocked ? 'lock-closed-outline' : 'checkmark-circle'}
      size={20}
      color={isLocked ? c.muted : c.green}
    />
    <Text style={[styles.text, isLocked && styles.locked]}>{text}</Text>
  </Row>
);

const styles = StyleSheet.create({
  row: { gap: 10, paddingVertical: 6 },
  text: { ...type.body, flex: 1 },
  locked: { color: c.textSoft },
});
