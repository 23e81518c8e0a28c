/*
 * Shows a tick box question with its error below. Only `true` counts as ticked, so an unanswered
 * question starts unticked and the first press answers `true`.
 */
import { View } from 'react-native';
import { Check as Tickable } from '@/member-frame/kit/portal';
import type { Question } from '@/screens/merchant/apply/steps/step';
import { Problem } from './Problem';

interface CheckProps extends Question {
  label: string;
}

export function Check({ label, value, onChange, error, ref }: CheckProps) {
  const isOn = value === true;
  return (
    <View ref={ref}>
      <Tickable isOn={isOn} label={label} onPress={() => onChange(!isOn)} />
      <Problem error={error} />
    </View>
  );
}
