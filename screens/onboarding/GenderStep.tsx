import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Choice } from './steps/Choice';
import { StepPage, StepProblem, type StepProps } from './steps/StepPage';
import { useSave } from './steps/useSave';

const OPTIONS = [
  ['👨', 'Male', 'male'],
  ['👩', 'Female', 'female'],
  ['🧑', 'Other / prefer not to say', 'other'],
] as const;

export default function OnboardingGenderScreen({ onNext, onSkip }: StepProps) {
  const [gender, setGender] = useState('');
  const [problem, setProblem] = useState(false);
  const { saving, save } = useSave(onNext);
  return (
    <StepPage
      label="Step 4 of 9"
      progress={25}
      title="How do you identify?"
      line="Helps us tailor leaderboards & events."
      onSkip={onSkip}
      saving={saving}
      onContinue={() => (gender ? save({ user_gender: gender }) : setProblem(true))}
    >
      {OPTIONS.map(([sign, title, value]) => (
        <Choice
          key={value}
          mark={<Text style={styles.sign}>{sign}</Text>}
          title={title}
          chosen={gender === value}
          onPress={() => {
            setGender(value);
            setProblem(false);
          }}
        />
      ))}
      <StepProblem text={problem && 'Please select an option'} />
    </StepPage>
  );
}

const styles = StyleSheet.create({ sign: { fontSize: 22 } });
