/*
 * Collects a first and a last name, checks them together and saves them trimmed. submit runs from
 * the button and from the last field's keyboard key, and either puts a message in problem or calls
 * save, not both. Typing in either field removes the message again.
 */
import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import { Field } from '@/member-frame/kit/forms/Field';
import { nameProblem } from '@/utils/nameProblem';
import { StepPage, StepProblem, type StepProps } from './steps/StepPage';
import { useSave } from './steps/useSave';

export default function OnboardingNameScreen({ onNext }: StepProps) {
  const [firstName, setFirstName] = useState('');
  const [lastName, setLastName] = useState('');
  const [problem, setProblem] = useState<string>();
  const secondField = useRef<TextInput>(null);
  const { isSaving, save } = useSave(onNext);

  function submit() {
    // Trimming comes first so that a name made of spaces counts as missing: '  ' becomes '', which
    // is falsy.
    const names = { first_name: firstName.trim(), last_name: lastName.trim() };
    const isMissing = !names.first_name || !names.last_name;
    // nameProblem is asked about the full name, and just when both parts are present. 'Brivano'
    // and 'Kenya' are checked as 'Brivano Kenya'.
    const newProblem = isMissing
      ? 'Please enter both names'
      : nameProblem(`${firstName} ${lastName}`);
    // Also stores undefined when the names pass, which removes an earlier message.
    setProblem(newProblem);
    if (!newProblem) void save(names);
  }

  // Wraps a field's setter so that an edit also drops the message, which was about the previous
  // text.
  const handlerFor = (setText: (newText: string) => void) => (newText: string) => {
    setText(newText);
    setProblem(undefined);
  };

  return (
    <StepPage
      label="Step 1 of 9"
      progress={11}
      title="What's your name?"
      isSaving={isSaving}
      onContinue={submit}
    >
      <Field
        label="First name"
        icon="person-outline"
        placeholder="e.g. Wanjiru"
        value={firstName}
        onChangeText={handlerFor(setFirstName)}
        autoFocus
        autoCapitalize="words"
        autoComplete="given-name"
        maxLength={60}
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => secondField.current?.focus()}
      />
      <Field
        ref={secondField}
        label="Last name"
        icon="people-outline"
        placeholder="e.g. Mwangi"
        value={lastName}
        onChangeText={handlerFor(setLastName)}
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
