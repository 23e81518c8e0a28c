/*
 * Lets the member pick one of four levels and saves its value as user_segment. Pressing a row
 * replaces the earlier pick, and nothing is sent until Continue calls save, which useSave sets up
 * with onNext.
 */
import { useState } from 'react';
import { Icon, type IconName } from '@/platform/Icon';
import { colors } from '@/theme/colors';
import { Choice } from './steps/Choice';
import { StepPage, type StepProps } from './steps/StepPage';
import { useSave } from './steps/useSave';

/**
 * Rows appear in this order. The first entry is what gets saved and is also the React key, so it
 * must be unique; the title and text are for display and can be reworded without changing the
 * saved data.
 */
const LEVELS: [value: string, icon: IconName, title: string, text: string][] = [
  ['unskilled', 'leaf-outline', 'Just Starting', 'Learning new skills, no work experience yet'],
  ['semi_skilled', 'school-outline', 'Semi-Skilled', 'Student or graduate with some experience'],
  [
    'skilled_open',
    'briefcase-outline',
    'Skilled & Open',
    'Experienced professional, looking for work',
  ],
  [
    'skilled_working',
    'business-outline',
    'Skilled & Working',
    'Experienced professional, currently employed',
  ],
];

export default function OnboardingSkillLevelScreen({ onNext, onBack, onSkip }: StepProps) {
  // '' means that nothing is picked yet. It matches no row and keeps isReady false.
  const [level, setLevel] = useState('');
  const { isSaving, save } = useSave(onNext);
  return (
    <StepPage
      label="Step 5 of 8"
      title="Where are you in your journey?"
      hint="This helps us match you to the right work"
      onBack={onBack}
      onLater={onSkip}
      isSaving={isSaving}
      isReady={level !== ''}
      onContinue={() => save({ user_segment: level })}
    >
      {LEVELS.map(([value, icon, title, text]) => (
        <Choice
          key={value}
          mark={<Icon name={icon} size={24} color={colors.greenVal} />}
          title={title}
          text={text}
          selected={level === value}
          onPress={() => setLevel(value)}
        />
      ))}
    </StepPage>
  );
}
