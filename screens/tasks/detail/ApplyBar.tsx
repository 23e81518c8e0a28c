import { StyleSheet, Text } from 'react-native';
import { MAY_BE_PAID } from '@/member-frame/data/tasks/quiz';
import { Button } from '@/member-frame/kit';
import { colors } from '@/theme/colors';
import { formatCount } from '@/utils/currency';
import type { Applying } from './useApplying';

interface ApplyBarProps {
  fee: number;
  /** Undefined until they are loaded. */
  diamonds: number | undefined;
  applying: Applying;
  onEarn: () => void;
}

const GOLD = colors.goldVal;

/** Shows the button to apply with its cost, or a button to earn the missing diamonds. */
export function ApplyBar({ fee, diamonds, applying, onEarn }: ApplyBarProps) {
  const { nextStep, mayBePaid, busy, apply } = applying;
  // If they can’t be loaded, the server decides.
  if (diamonds !== undefined && diamonds < fee && nextStep === 'apply' && !mayBePaid && !busy) {
    return (
      <Button
        title={`Earn diamonds to apply (${formatCount(fee)} needed)`}
        color={GOLD}
        onPress={onEarn}
      />
    );
  }
  const applyTitle = fee > 0 ? `Apply — ${formatCount(fee)} diamonds` : 'Apply';
  const titles = { apply: applyTitle, quiz: 'Start the quiz — already paid' };
  return (
    <>
      {mayBePaid && <Text style={styles.note}>{MAY_BE_PAID}</Text>}
      <Button title={busy ? 'Applying...' : titles[nextStep]} busy={busy} onPress={apply} />
    </>
  );
}

const styles = StyleSheet.create({
  note: { marginBottom: 8, fontSize: 13, lineHeight: 18, color: colors.goldVal },
});
