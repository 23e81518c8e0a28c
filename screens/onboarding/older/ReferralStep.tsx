/*
 * Asks how the member heard of the app and saves the one source picked. A tap only changes local
 * state; the request goes out on Continue, through `useSave`, which is given `onNext`.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Choice } from '@/screens/onboarding/steps/Choice';
import { StepPage, type StepProps } from '@/screens/onboarding/steps/StepPage';
import { useSave } from '@/screens/onboarding/steps/useSave';

/**
 * The third item is what gets sent as `referral_source`, and it also serves as the React key, so
 * it must be unique. Titles can change without touching the saved data.
 */
const SOURCES = [
  ['👥', 'A friend', 'friend'],
  ['🎵', 'TikTok / Instagram', 'social_media'],
  ['💬', 'WhatsApp group', 'whatsapp'],
  ['🎓', 'Campus ambassador', 'agent'],
  ['🔍', 'Google search', 'search'],
  ['📢', 'Advertisement', 'ad'],
  ['🏫', 'University / school', 'university'],
  ['💡', 'Other', 'other'],
] as const;

export function OnboardingReferralScreen({ onNext, onBack, onSkip }: StepProps) {
  const [source, setSource] = useState('');
  // With no source picked, `save` gets undefined and not an object with a blank source.
  const { isSaving, save } = useSave(onNext);
  return (
    <StepPage
      label="Step 7 of 9"
      progress={75}
      title="How did you find us?"
      hint="Help us understand our community."
      onBack={onBack}
      onSkip={onSkip}
      isSaving={isSaving}
      onContinue={() => save(source ? { referral_source: source } : undefined)}
    >
      {SOURCES.map(([emoji, title, value]) => (
        <Choice
          key={value}
          mark={<Text style={styles.sign}>{emoji}</Text>}
          title={title}
          selected={source === value}
          onPress={() => setSource(value)}
        />
      ))}
    </StepPage>
  );
}

const styles = StyleSheet.create({ sign: { fontSize: 22 } });
