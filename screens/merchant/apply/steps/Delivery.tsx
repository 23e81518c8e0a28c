import type { StepProps } from './step';

export function Delivery(_: StepProps) {
  return null;
}
