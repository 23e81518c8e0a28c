/*
 * Asks for the visitor's gender as one step of the onboarding and saves the choice. The step moves
 * on through useSave, which is given onNext, so the page doesn't call onNext itself.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Choice } from './steps/Choice';
import { StepPage, StepProblem, type StepProps } from './steps/StepPage';
import { useSave } from './steps/useSave';

/**
 * Emoji, title and the value that is saved, in this order.
 */
const OPTIONS = [
  ['👨', 'Male', 'male'],
  ['👩', 'Female', 'female'],
  ['🧑', 'Other / prefer not to say', 'other'],
] as const;

export default function OnboardingGenderScreen({ onNext, onSkip }: StepProps) {
  // The empty string means that nothing is chosen yet. Continue then shows the problem and saves
  // nothing.
  const [gender, setGender] = useState('');
  const [isMissing, setMissing] = useState(false);
  const { isSaving, save } = useSave(onNext);
  return (
    <StepPage
      label="Step 4 of 9"
      progress={25}
      title="How do you identify?"
      hint="Helps us tailor leaderboards & events."
      onSkip={onSkip}
      isSaving={isSaving}
      onContinue={() => (gender ? save({ user_gender: gender }) : setMissing(true))}
    >
      {OPTIONS.map(([emoji, title, value]) => (
        <Choice
          key={value}
          mark={<Text style={styles.sign}>{emoji}</Text>}
          title={title}
          selected={gender === value}
          onPress={() => {
            setGender(value);
            // Clears the message as soon as there is a choice, without waiting for Continue.
            setMissing(false);
          }}
        />
      ))}
      <StepProblem text={isMissing && 'Please select an option'} />
    </StepPage>
  );
}

const styles = StyleSheet.create({ sign: { fontSize: 22 } });
