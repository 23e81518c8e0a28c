import { View } from 'react-native';
import { Check as Tickable } from '../../../../member-frame/kit/portal';
import type { Question } from '../steps/step';
import { Problem } from './Problem';

interface CheckProps extends Question {
  label: string;
}

export function Check({ label, value, onChange, error, ref }: CheckProps) {
  const on = value === true;
  return (
    <View ref={ref}>
      <Tickable on={on} label={label} onPress={() => onChange(!on)} />
      <Problem error={error} />
    </View>
  );
}
