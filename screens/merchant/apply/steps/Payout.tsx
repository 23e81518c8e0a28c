import type { StepProps } from './step';

export function Payout(_: StepProps) {
  return null;
}
