import type { StepProps } from './step';

export function Operations(_: StepProps) {
  return null;
}
