import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import { Field } from '../../member-frame/kit/forms/Field';
import { nameProblem } from '../../utils/nameProblem';
import { StepPage, StepProblem, type StepProps } from './steps/StepPage';
import { useSave } from './steps/useSave';

export default function OnboardingNameScreen({ onNext }: StepProps) {
  const [first, setFirst] = useState('');
  const [last, setLast] = useState('');
  const [problem, setProblem] = useState<string>();
  const second = useRef<TextInput>(null);
  const { saving, save } = useSave(onNext);

  function submit() {
    const names = { first_name: first.trim(), last_name: last.trim() };
    const isMissing = !names.first_name || !names.last_name;
    const newProblem = isMissing ? 'Please enter both names' : nameProblem(`${first} ${last}`);
    setProblem(newProblem);
    if (!newProblem) void save(names);
  }

  const typing = (set: (typed: string) => void) => (typed: string) => {
    set(typed);
    setProblem(undefined);
  };

  return (
    <StepPage
      label="Step 1 of 9"
      progress={11}
      title="What's your name?"
      saving={saving}
      onContinue={submit}
    >
      <Field
        label="First name"
        icon="person-outline"
        placeholder="e.g. Wanjiru"
        value={first}
        onChangeText={typing(setFirst)}
        autoFocus
        autoCapitalize="words"
        autoComplete="given-name"
        maxLength={60}
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => second.current?.focus()}
      />
      <Field
        ref={second}
        label="Last name"
        icon="people-outline"
        placeholder="e.g. Mwangi"
        value={last}
        onChangeText={typing(setLast)}
        autoCapitalize="words"
        autoComplete="family-name"
        maxLength={60}
        returnKeyType="go"
        onSubmitEditing={submit}
      />
      <StepProblem text={problem} />
    </StepPage>
  );
}
