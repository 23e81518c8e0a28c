/*
 * Shows one toggle per notification channel and, when the member continues, sends the push choice
 * to the backend and then registers the device for push messages. The toggles edit one settings
 * object, and the save reads from it. Errors are caught inside the action, so a failed save ends
 * the same way as a good one.
 */
import { useState } from 'react';
import { api } from '@/api/backend';
import { Toggle } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Mint } from '@/member-frame/kit/palette';
import { useAction } from '@/member-frame/kit/useAction';
import { StepPage, type StepProps } from '@/screens/onboarding/steps/StepPage';
import { registerForPushNotifications, sendTokenToBackend } from '@/services/push';
import { colors } from '@/theme/colors';

/**
 * The third item of each entry is the key of that channel in `settings`. A new row needs a key
 * there too, or its toggle has no value to show.
 */
const CHANNELS = [
  ['📲', 'Push notifications', 'push'],
  ['💬', 'SMS alerts', 'sms'],
  ['📧', 'Email digest', 'email'],
] as const;

export function OnboardingNotificationsScreen({ onNext, onSkip }: StepProps) {
  // The backend saves only `push`.
  const [settings, setSettings] = useState({ push: true, sms: true, email: false });
  const { busy, run } = useAction(
    async () => {
      const { push } = settings;
      try {
        await api.saveOnboarding({ push_notifications_enabled: push });
        // Registering comes after the save, so a save that throws skips it. With push off, `token`
        // is just false and registration isn't called at all.
        const token = push && (await registerForPushNotifications());
        if (token) await sendTokenToBackend(token);
      } catch {
        // The member can continue even if this wasn't saved.
      }
    },
    { onDone: onNext },
  );
  return (
    <StepPage
      label="Step 8 of 9"
      progress={87}
      title="Stay in the loop"
      hint="Never miss a pool, prize or challenge."
      onSkip={onSkip}
      buttonText="Finish setup"
      isSaving={busy}
      onContinue={run}
    >
      <Mint>
        {CHANNELS.map(([emoji, title, name]) => (
          <ListRow
            key={name}
            emoji={emoji}
            title={title}
            control={
              <Toggle
                accessibilityLabel={title}
                value={settings[name]}
                color={colors.green}
                onChange={(value) => setSettings((previous) => ({ ...previous, [name]: value }))}
              />
            }
          />
        ))}
      </Mint>
    </StepPage>
  );
}
