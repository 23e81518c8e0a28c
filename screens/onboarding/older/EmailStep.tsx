/*
 * Asks for an optional email address during onboarding and saves it before moving on. An empty
 * field skips the request, and a filled one goes through `useAction`, which leads to `onNext` when
 * the action completes.
 */
import { useState } from 'react';
import { api } from '@/api/backend';
import { Field } from '@/member-frame/kit/forms/Field';
import { useAction } from '@/member-frame/kit/useAction';
import { StepPage, type StepProps } from '@/screens/onboarding/steps/StepPage';
import { Refused, requireReply } from '@/utils/reply';

/** Continues after any failure except a refusal. */
export function OnboardingEmailScreen({ onNext }: Pick<StepProps, 'onNext'>) {
  const [typedEmail, setTypedEmail] = useState('');
  // Trimmed once here, so a field with only spaces counts as empty and the request gets no stray
  // spaces.
  const email = typedEmail.trim();
  const { busy, run } = useAction(
    async () => {
      try {
        await api.setCredentials(email, '', 0).then(requireReply);
      } catch (error) {
        // Only a refusal is thrown again, which keeps the user on this step. Any other error, such
        // as a lost connection, ends here and the action completes as if it had worked.
        if (error instanceof Refused) throw error;
      }
    },
    { alert: 'Email', onDone: onNext },
  );
  const submit = () => (email ? void run() : onNext());
  return (
    <StepPage
      label="Step 2 of 9"
      progress={22}
      title="Add your email"
      hint="For account recovery & receipts. Optional."
      onLater={onNext}
      isSaving={busy}
      onContinue={submit}
    >
      <Field
        label="Email address"
        placeholder="amina@example.com"
        value={typedEmail}
        onChangeText={setTypedEmail}
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="email"
        maxLength={200}
        returnKeyType="go"
        onSubmitEditing={submit}
      />
    </StepPage>
  );
}
