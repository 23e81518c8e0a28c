import { Button } from '../../../member-frame/kit';
import { colors } from '../../../theme/colors';
import { counted } from '../../../utils/currency';
import type { Lost } from './useApplying';

interface ApplyBarProps {
  fee: number;
  diamonds: number;
  lost: Lost | undefined;
  busy: boolean;
  onApply: () => void;
  onEarn: () => void;
}

const GOLD = colors.goldVal;

const titles = (fee: number) => ({
  new: `Apply — ${counted(fee)} diamonds`,
  application: 'Try again — you pay once',
  answers: 'Send my answers again',
});

/** Says what applying costs, or that the member has to earn it first. */
export function ApplyBar({ fee, diamonds, lost, busy, onApply, onEarn }: ApplyBarProps) {
  if (diamonds < fee && !lost && !busy) {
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
      title={busy ? 'Applying...' : titles(fee)[lost ?? 'new']}
      busy={busy}
      onPress={onApply}
    />
  );
}
