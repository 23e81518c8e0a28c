import type { StepProps } from './step';

export function Review(_: StepProps) {
  return null;
}
