import { Button } from '../../../member-frame/kit';
import { colors } from '../../../theme/colors';
import { counted } from '../../../utils/currency';
import type { Unfinished } from './useApplying';

interface ApplyBarProps {
  fee: number;
  diamonds: number;
  unfinished: Unfinished | undefined;
  busy: boolean;
  onApply: () => void;
  onEarn: () => void;
}

const GOLD = colors.goldVal;

const titles = (fee: number) => ({
  new: fee > 0 ? `Apply — ${counted(fee)} diamonds` : 'Apply',
  quiz: 'Continue the quiz — already paid',
  application: 'Try again — you pay once',
  answers: 'Send my answers again',
});

/** Says what applying costs, or that the member has to earn it first. */
export function ApplyBar(props: ApplyBarProps) {
  const { fee, diamonds, unfinished, busy, onApply, onEarn } = props;
  if (diamonds < fee && !unfinished && !busy) {
    return (
      <Button
        title={`Earn diamonds to apply (${counted(fee)} needed)`}
        color={GOLD}
        onPress={onEarn}
      />
    );
  }
  return (
    <Button
      title={busy ? 'Applying...' : titles(fee)[unfinished ?? 'new']}
      busy={busy}
      onPress={onApply}
    />
  );
}
