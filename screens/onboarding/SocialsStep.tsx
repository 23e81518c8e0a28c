import { useState } from 'react';
import { Field } from '../../member-frame/kit/forms/Field';
import { StepPage, type StepProps } from './steps/StepPage';
import { useSave } from './steps/useSave';

const NETWORKS = [
  ['social_tiktok', '🎵 TikTok handle'],
  ['social_instagram', '📸 Instagram'],
  ['social_x', '𝕏 Twitter / X'],
] as const;

export default function OnboardingSocialsScreen({ onNext, onBack, onSkip }: StepProps) {
  const [handles, setHandles] = useState<Record<string, string>>({});
  const { saving, save } = useSave(onNext);

  function submit() {
    const filled = Object.entries(handles)
      .map(([name, handle]) => [name, handle.trim()] as const)
      .filter(([, handle]) => handle);
    void save(filled.length > 0 ? Object.fromEntries(filled) : undefined);
  }

  return (
    <StepPage
      label="Step 5 of 9"
      progress={50}
      title="Connect socials"
      line="Share your wins & earn referral bonuses."
      onBack={onBack}
      onSkip={onSkip}
      onLater={onNext}
      saving={saving}
      onContinue={submit}
    >
      {NETWORKS.map(([name, label]) => (
        <Field
          key={name}
          label={label}
          placeholder="@yourhandle"
          value={handles[name] ?? ''}
          onChangeText={(typed) => setHandles((previous) => ({ ...previous, [name]: typed }))}
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="username"
          maxLength={100}
        />
      ))}
    </StepPage>
  );
}
