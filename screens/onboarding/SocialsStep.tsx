/*
 * Collects optional social handles and saves the ones that were filled in. Each field writes to
 * one handles record under its network's key, and submit turns that record into the object to
 * save.
 */
import { useState } from 'react';
import { Field } from '@/member-frame/kit/forms/Field';
import { StepPage, type StepProps } from './steps/StepPage';
import { useSave } from './steps/useSave';

/**
 * The first entry serves as both the state key and the name of the saved property.
 */
const NETWORKS = [
  ['social_tiktok', '🎵 TikTok handle'],
  ['social_instagram', '📸 Instagram'],
  ['social_x', '𝕏 Twitter / X'],
] as const;

export default function OnboardingSocialsScreen({ onNext, onBack, onSkip }: StepProps) {
  // A network has no entry until its field is edited, hence the '' fallback when it is drawn.
  const [handles, setHandles] = useState<Record<string, string>>({});
  const { isSaving, save } = useSave(onNext);

  function submit() {
    const entries = Object.entries(handles)
      .map(([name, handle]) => [name, handle.trim()] as const)
      .filter(([, handle]) => handle);
    // With no handle left, save gets undefined instead of an empty object.
    void save(entries.length > 0 ? Object.fromEntries(entries) : undefined);
  }

  return (
    <StepPage
      label="Step 5 of 9"
      progress={50}
      title="Connect socials"
      hint="Share your wins & earn referral bonuses."
      onBack={onBack}
      onSkip={onSkip}
      onLater={onNext}
      isSaving={isSaving}
      onContinue={submit}
    >
      {NETWORKS.map(([name, label]) => (
        <Field
          key={name}
          label={label}
          placeholder="@yourhandle"
          value={handles[name] ?? ''}
          onChangeText={(value) => setHandles((previous) => ({ ...previous, [name]: value }))}
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="username"
          maxLength={100}
        />
      ))}
    </StepPage>
  );
}
