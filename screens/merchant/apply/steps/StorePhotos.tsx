import type { StepProps } from './step';

export function StorePhotos(_: StepProps) {
  return null;
}
